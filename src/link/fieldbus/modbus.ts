import { shallowReactive, watch } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { has } from '@/store/has'
import { IO_INTERVAL } from '../connection/live-values'
import { sharedValue } from '../installation/shared-value'
import { getRobotProxy } from '../sdk/sdk'
import { useWrittenValues } from './written-values'

export interface ModbusState {
  /** 0 or 1, or an unsigned word. */
  value: number
  /** As the controller tells it: 0 is none. Not set where it tells nothing. */
  error?: number
}

const REREADS = 3
const LOG_EVERY = 10 * 60_000 // ms
let nextLog = 0

const values = () => state.data.ioData.modbus_signals
const errors = () => state.data.ioData.modbus_signals_errors

/** The controller's names, in the order of its values. Who changes a signal calls `reload`. */
export const modbusNames = sharedValue(async () => {
  const log = (line: string) => writeLog(`{${line}}`, { module: 'SDK', caller: 'modbusNames' })
  try {
    const names = await getRobotProxy().getRegisterControl().modbusGetSignalNames()
    if (Date.now() < nextLog) return names
    nextLog = Date.now() + LOG_EVERY
    const lists = `signalNames: [${names}], signalValues: [${values()}], signalsErrors: [${errors()}]`
    log(`code: 9411, ${lists}, message: modbusGetSignalNames return value success.`)
    return names
  } catch (error) {
    log(`code: 9412, error: ${error}, message: modbusGetSignalNames return value fail.`)
    throw new Handled('The Modbus names could not be read')
  }
})

/** Keeps `states` true by name, and replaces only those that have changed. Gives the way to stop. */
export function followModbus(states: Map<string, ModbusState>) {
  const life = new AbortController()
  let isSettling = false

  function join() {
    const live = values()
    const places = [...((live && modbusNames.value) ?? []).entries()]
    if (!has.modbusPages) places.reverse() // of a name that is there twice, an older box means the first
    const placeOf = new Map(places.map(([place, name]) => [name, place]))
    for (const name of states.keys()) if (!placeOf.has(name)) states.delete(name)
    for (const [name, place] of placeOf) {
      const [value, error] = [live![place] ?? 0, errors()?.[place]]
      const old = states.get(name)
      if (old?.value !== value || old.error !== error) states.set(name, { value, error })
    }
  }

  /** Right after a signal has come or gone, a place may be that of another name. */
  function isShifted() {
    const [names, live] = [modbusNames.value, values()]
    if (!names || !live) return false
    return names.length !== live.length || (errors() ?? live).length !== live.length
  }

  /** A controller whose lists stay unequal is taken at its word. */
  async function settle() {
    isSettling = true
    for (let turn = 0; turn < REREADS && isShifted(); turn++) {
      await pause(IO_INTERVAL, life.signal)
      if (isShifted()) await modbusNames.reload()
    }
    isSettling = false
    if (!life.signal.aborted) join()
  }

  function update() {
    if (!isShifted()) join()
    else if (!isSettling) settle().catch(() => {}) // it was stopped
  }

  const stops = [
    modbusNames.follow(),
    watch([() => modbusNames.value, values, errors], update, { immediate: true, flush: 'sync' }),
  ]
  return () => {
    life.abort()
    for (const stop of stops) stop()
    states.clear()
  }
}

/** The live Modbus signals, by name, while the component is shown. Call it in `setup`. */
export function useModbus() {
  const states = shallowReactive(new Map<string, ModbusState>())
  useScope().own(() => followModbus(states))
  const written = useWrittenValues({
    topic: 'modbus_signals',
    interval: IO_INTERVAL,
    live: (name: string) => states.get(name)?.value,
  })

  return {
    /** Not set while it isn't known: no link, no values yet, or a name that the controller lacks. */
    stateOf: (name: string) => states.get(name),
    /** The live value, or the one that was just written. */
    shown: written.shown,
    write: (name: string, value: number) =>
      written.write(name, value, () =>
        getRobotProxy().getRegisterControl().modbusSetOutputSignal(name, value),
      ),
  }
}
export type LiveModbus = ReturnType<typeof useModbus>
