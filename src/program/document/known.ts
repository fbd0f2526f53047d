import { computed, shallowRef } from 'vue'
import { $service } from '@/link/api/service'
import {
  cameras,
  conveyors,
  palletCorrections,
  features,
  payloads,
  signals,
  tcps,
  tracks,
  variables,
} from '@/link/installation/lists'
import { programMiscApi } from '@/shared/paths'
import type { ExpressionToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { isUsable } from '@/shared/robot/conveyors'
import { Unanswered } from '@/shared/waiting/handled'
import type { Waypoint } from '@/shared/wire/programs'
import { state } from '@/store'
import { isSteering } from '@/store/getters'
import { has } from '@/store/has'
import type { Delta } from '../model/delta'
import { knownIn, missingIn } from '../model/judge'
import { keyOf, LIVE_WITH_NODE, type Reference, type Sort } from '../model/named'
import { outlineOf } from '../model/outline'
import { untaught } from '../model/waypoints'
import type { Known } from '../model/world'
import { speedLimitOf } from '../speed-limits'
import {
  enterWaypoint,
  entryOf,
  hasOtherPose,
  isThere,
  unreadWaypoints,
  withOtherPose,
} from './inventory'
import { isTaught, readTaught } from './named-things'
import { sendInTurn, type Life } from '../turns'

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
  input: namesOf(signals, ({ input }) => input),
  output: namesOf(signals, ({ output }) => output),
  conveyor: namesOf(conveyors, (all) =>
    all.filter(isUsable).map(({ id }) => ({ name: String(id) })),
  ),
  track: namesOf(tracks, (all) => all.map(({ fileName }) => ({ name: fileName }))),
  correction: namesOf(palletCorrections, (all) => all),
}
export const lists = [...new Set(Object.values(LISTS).map(({ list }) => list))]

const taught = new Map<string, boolean>()
/** Names of waypoints for which something is on its way to the box. An answer would be that from before. */
const underWay = new Set<readonly string[]>()
/** By the tokens as JSON. No verdict: the check failed, which counts as a refusal until it is tried again. */
const verdicts = new Map<string, boolean | undefined>()
const learnt = shallowRef(0)
/** Grows when answers that are under way may have become untrue. */
let epoch = 0
let variableChanges = 0

/** A variable of the installation may have the name of a deleted counter. */
const isOfProgram = ({ name }: Reference) =>
  !!variables.value?.some((one) => one.name === name && one.type === 0)

export const known: Known = {
  has(sort, name) {
    if (sort === 'variable' && hasOtherPose({ sort, name })) return false
    if (sort === 'variable' && variableChanges) return undefined
    const names = LISTS[sort]?.names
    return names ? (names.value as Set<string> | undefined)?.has(name) : true
  },
  isBrought(thing) {
    const entry = entryOf(thing)
    const livesWithNode = !!entry && LIVE_WITH_NODE.includes(entry.sort)
    return livesWithNode && (isThere(thing) || isOfProgram(thing))
  },
  limitOf: speedLimitOf,
  can: (gate) => has[gate],
  get isSteering() {
    return isSteering.value
  },
  isTaught: (name) => (hasOtherPose({ sort: 'waypoint', name }) ? false : taught.get(name)),
  isValid(expression) {
    if (!has.expressionCheck) return true
    const key = JSON.stringify(expression)
    return verdicts.has(key) ? !!verdicts.get(key) : undefined
  },
}

/** Read it where what is shown depends on `known`. */
export const knownSoFar = () => learnt.value

/** With as many joints as this arm. */
export const isTaughtHere = (waypoint?: Waypoint | null) =>
  isTaught(waypoint) && waypoint!.position?.length === state.data.robotDof

/** No answer: the box is to be asked again. */
export function noteTaught(name: string, answer?: boolean) {
  epoch++
  noteOwnPose({ sort: 'waypoint', name })
  if (answer === undefined) taught.delete(name)
  else taught.set(name, answer)
}

/** After the requests that change these waypoints were put in line. */
export function changingWaypoints(names: readonly string[]) {
  if (!names.length) return
  for (const name of names) noteTaught(name)
  underWay.add(names)
  void sendInTurn(() => underWay.delete(names))
}

export function noteOtherPose(thing: Reference, { signal }: Life) {
  if (signal.aborted) return // the name may be that of another program's thing by now
  epoch++
  withOtherPose.add(keyOf(thing))
}

/** The box has taken the pose of the nodes. */
export const noteOwnPose = (thing: Reference) => void withOtherPose.delete(keyOf(thing))

/** The marks follow a new name. That of a waypoint outlasts it: an undo brings back the pose that the nodes showed. */
export function followNames({ renamed, removed }: Delta) {
  for (const { sort, from, to } of renamed)
    if (withOtherPose.delete(keyOf({ sort, name: from })))
      withOtherPose.add(keyOf({ sort, name: to }))
  removed.filter(({ sort }) => sort !== 'waypoint').forEach(noteOwnPose)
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

/** For another program. */
export function forgetAll() {
  forgetAnswers()
  withOtherPose.clear()
}

/** The list of variables says nothing until the function that this gives is called. */
export function doubtVariables() {
  variableChanges++
  return () => void variableChanges--
}

/** The program's variables are being changed. Their list is read after that. */
export function changingVariables() {
  const end = doubtVariables()
  void sendInTurn(() => variables.reload().finally(end))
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
      const isChanging = [...underWay].some((names) => names.includes(name)) // who changes it asks after that
      if (isDoubted && answer === undefined && !isChanging) wanted.waypoints.add(name)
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
  async function askForPoses() {
    for (const name of wanted.waypoints) {
      const waypoint = await readTaught(name)
      if (epoch !== asked || waypoint === undefined) continue
      taught.set(name, isTaughtHere(waypoint))
      // Another box may have a namesake, whose pose nobody has chosen here.
      const isUnread = unreadWaypoints().some((thing) => thing.name === name)
      if (waypoint && !isTaught(waypoint) && isUnread) enterWaypoint(name, untaught(name))
    }
  }
  const isPassed = async (data: ExpressionToken[], silent = false) => {
    const answer = await $service(programMiscApi.expressionValidation, 'post', { data }, { silent })
    return answer === 1 || answer === true
  }
  async function checkExpressions() {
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
    askForPoses(),
    checkExpressions(),
  ])
  learnt.value++
  return epoch === asked
}
