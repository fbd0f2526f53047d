import { computed, shallowRef } from 'vue'
import { Unanswered } from '@/link/api/ask-backend'
import { $service } from '@/link/api/service'
import {
  cameras,
  conveyors,
  palletCorrections,
  features,
  payloads,
  signals,
  tcps,
  variables,
} from '@/link/installation/lists'
import { readWaypoint } from '@/link/program/waypoints'
import { programMiscApi } from '@/shared/paths'
import type { ExpressionToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { isUsable } from '@/shared/robot/conveyors'
import { state } from '@/store'
import { isSteering } from '@/store/getters'
import { has } from '@/store/has'
import type { Delta } from '../model/delta'
import { knownIn, missingIn } from '../model/judge'
import { keyOf, LIVE_WITH_NODE, type Sort } from '../model/named'
import { outlineOf } from '../model/outline'
import { ownedBy } from '../model/references'
import type { Known } from '../model/world'
import { speedLimitOf } from '../speed-limits'
import { isTaught } from './named-things'
import { inOrder, type Life } from '../turns'

// What the page has learnt from the box for judging a document. It asks only for what a node depends on.

interface List {
  readonly value: unknown
  read(): Promise<unknown>
  reload(): Promise<unknown>
}

function namesOf<Value>(
  list: List & { value: Value | undefined },
  entries: (value: Value) => { name: string }[],
) {
  const names = computed(() => list.value && new Set(entries(list.value).map(({ name }) => name)))
  return { list, names }
}

const LISTS: Partial<Record<Sort, ReturnType<typeof namesOf>>> = {
  tcp: namesOf(tcps, (all) => all),
  feature: namesOf(features, (all) => all.filter(({ hasDefined }) => hasDefined)),
  camera: namesOf(cameras, (all) =>
    all.filter(({ hasDefined }) => hasDefined).map(({ id }) => ({ name: id })),
  ),
  payload: namesOf(payloads, (all) => all),
  variable: namesOf(variables, (all) => all),
  signal: namesOf(signals, ({ input, output }) => [...input, ...output]),
  conveyor: namesOf(conveyors, (all) =>
    all.filter(isUsable).map(({ id }) => ({ name: String(id) })),
  ),
  correction: namesOf(palletCorrections, (all) => all),
}
export const lists = Object.values(LISTS).map(({ list }) => list)

const taught = new Map<string, boolean>()
/** Waypoints of which the box has another pose than their nodes. It would call them taught. */
const notBrought = new Set<string>()
/** By the tokens as JSON. No verdict: the check failed, which counts as a refusal until it is tried again. */
const verdicts = new Map<string, boolean | undefined>()
/** Variables whose base pose the box has refused. They would measure from another, so they count as missing. */
const withoutBasePose = new Set<string>()
/** By `keyOf`: what Loops, Timers and pallets of this document have brought, and the box may have kept for a paste. */
const brought = new Set<string>()
const learnt = shallowRef(0)
/** Grows when answers that are under way may have become untrue. */
let epoch = 0
let variableChanges = 0

export const known: Known = {
  has(sort, name) {
    if (sort === 'variable' && withoutBasePose.has(name)) return false
    if (sort === 'variable' && variableChanges) return undefined
    const names = LISTS[sort]?.names
    return names ? (names.value as Set<string> | undefined)?.has(name) : true
  },
  isBrought: (thing) => brought.has(keyOf(thing)),
  limitOf: speedLimitOf,
  can: (gate) => has[gate],
  get isSteering() {
    return isSteering.value
  },
  isTaught: (name) => (notBrought.has(name) ? false : taught.get(name)),
  isValid(expression) {
    if (!has.expressionCheck) return true
    const key = JSON.stringify(expression)
    return verdicts.has(key) ? !!verdicts.get(key) : undefined
  },
}

/** Read it where what is shown depends on `known`. */
export const knownSoFar = () => learnt.value

/** No answer: the box is to be asked again. */
export function noteTaught(name: string, answer?: boolean) {
  epoch++
  notBrought.delete(name)
  if (answer === undefined) taught.delete(name)
  else taught.set(name, answer)
}

/** The waypoint counts as untaught until the box takes a pose for it. */
export function noteNotBrought(name: string, { signal }: Life) {
  if (signal.aborted) return // the name may be that of another program's waypoint by now
  epoch++
  notBrought.add(name)
}

export function noteBasePose(name: string, isThere: boolean) {
  if (isThere) withoutBasePose.delete(name)
  else withoutBasePose.add(name)
}

export function noteBrought(nodes: readonly ProgramNode[]) {
  for (const { sort, name } of ownedBy(nodes))
    if (LIVE_WITH_NODE.includes(sort)) brought.add(keyOf({ sort, name }))
}
export const forgetBrought = () => brought.clear()

/** The marks follow a new name, and go with their variable. */
export function followNames({ renamed, removed }: Delta) {
  for (const { sort, from, to } of renamed) {
    if (sort === 'variable' && withoutBasePose.delete(from)) withoutBasePose.add(to)
    if (sort === 'waypoint' && notBrought.delete(from)) notBrought.add(to)
  }
  for (const { sort, name } of removed) {
    if (sort === 'variable') withoutBasePose.delete(name)
    brought.delete(keyOf({ sort, name }))
  }
}

/** An expression may have been refused for a name that has come, or the other way round. */
export function forgetVerdicts() {
  epoch++
  verdicts.clear()
}

/** For another installation, and after a lost link. What the box has refused to take it still lacks. */
export function forgetAnswers() {
  forgetVerdicts()
  taught.clear()
}

/** For another program, or before the box is given all of this one again. */
export function forgetAll() {
  forgetAnswers()
  notBrought.clear()
  withoutBasePose.clear()
}

/** The program's variables are being changed. Their list says nothing until it is read after that. */
export function changingVariables() {
  variableChanges++
  void inOrder(() => variables.reload().finally(() => variableChanges--))
}

/** A large program has hundreds of expressions, and Play waits for them. A browser keeps six requests open. */
const AT_ONCE = 4

/**
 * Asks for the lists that any node depends on, and for the waypoints and expressions of `doubted` and of incomplete
 * nodes. `isAgain`: for the expressions of all others instead, since an older version may have let a wrong one pass.
 * False: the answers were overtaken, and it must be asked again.
 */
export async function learn(
  nodes: readonly ProgramNode[],
  doubted: readonly ProgramNode[],
  isAgain: boolean,
) {
  const wanted = {
    lists: new Set<List>(),
    waypoints: new Set<string>(),
    expressions: new Map<string, ExpressionToken[]>(),
    /** Without an answer these stay what they are. */
    passed: new Map<string, ExpressionToken[]>(),
  }
  const doubtedIds = new Set(doubted.map(({ id }) => id))
  let isDoubted = false
  const asking = knownIn(nodes, {
    can: known.can,
    has(sort, name) {
      const list = LISTS[sort]?.list
      if (list && list.value === undefined) wanted.lists.add(list)
      return known.has(sort, name)
    },
    isTaught(name) {
      const answer = known.isTaught(name)
      if (isDoubted && answer === undefined) wanted.waypoints.add(name)
      return answer
    },
    isValid(expression) {
      const key = (isDoubted || isAgain) && has.expressionCheck && JSON.stringify(expression)
      if (key && verdicts.get(key) === undefined)
        wanted[isDoubted ? 'expressions' : 'passed'].set(key, expression)
      return true
    },
  })
  for (const { node } of outlineOf(nodes).places) {
    isDoubted = !node.hasDefined || doubtedIds.has(node.id)
    if (!isAgain || !isDoubted) missingIn(node, asking)
  }

  const asked = epoch
  async function askInTurn() {
    for (const name of wanted.waypoints) {
      const waypoint = await readWaypoint(name)
      const isForThisArm = waypoint?.position?.length === state.data.robotDof
      if (epoch === asked) taught.set(name, isTaught(waypoint) && isForThisArm)
    }
  }
  const isPassed = async (data: ExpressionToken[], silent = false) => {
    const answer = await $service(programMiscApi.expressionValidation, 'post', { data }, { silent })
    return answer === 1 || answer === true
  }
  async function checkInTurn() {
    for (const [key, data] of wanted.expressions) {
      const verdict = await isPassed(data).catch(() => undefined)
      if (epoch === asked) verdicts.set(key, verdict)
    }
    const passed = wanted.passed.entries()
    async function checkNext() {
      for (const [key, data] of passed) {
        if (epoch !== asked) return
        const verdict = await isPassed(data, true).catch((error: unknown) => {
          if (error instanceof Unanswered) throw error // nor would the others be
        })
        if (epoch === asked && verdict !== undefined) verdicts.set(key, verdict)
      }
    }
    await Promise.allSettled(Array.from({ length: AT_ONCE }, checkNext))
  }
  await Promise.allSettled([
    ...[...wanted.lists].map((list) => list.read()),
    askInTurn(),
    checkInTurn(),
  ])
  learnt.value++
  return epoch === asked
}
