import { toScriptLiteral } from '@/shared/program/lua'
import { unescapeVariableName } from '@/shared/formats/names'
import { programMiscApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { type Connection } from './connection'
import { listenWhileConnected } from './live-values'
import { $service } from '../api/service'

type Variable = (typeof state.data.cacheVariableList)[number]

const BATCH = 100 // ms: a running program may change a variable far more often than anybody can read

const variable = (name: string, value: string): Variable => ({
  name,
  zhName: unescapeVariableName(name),
  value,
})

/** Reads the variables of the program into `data/cacheVariableList`. */
export async function getVariablesList() {
  const values = (await $service(programMiscApi.variablesAll, 'post')) ?? {}
  const variables = Object.entries(values).map(([name, value]) =>
    variable(name, String(value ?? '')),
  )
  dispatch('data/cacheVariableList', variables)
}

/** Reads the variables of a program that was just opened. Should that fail, they come when it runs. */
export function renewVariables() {
  dispatch('data/cacheVariableList', [])
  getVariablesList().catch(() => {})
}

/** Keeps that list current while a program runs. */
export function followVariables(connection: Connection) {
  const changed = new Map<string, Variable>()

  const flush = () => {
    const known = state.data.cacheVariableList.map((entry) => [entry.name, entry] as const)
    dispatch('data/cacheVariableList', [...new Map([...known, ...changed]).values()])
    changed.clear()
  }
  listenWhileConnected(connection, 'ProgramScriptVariableChangeTopic', ([name, type, value]) => {
    if (!changed.size) pause(BATCH, connection.signal).then(flush, () => {})
    const literal = toScriptLiteral(value)
    changed.set(name, variable(name, type === 'string' ? `'${literal}'` : literal))
  })
}
