import { computed, effectScope, shallowRef, triggerRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { currentArm } from '@/link/connection/connection'
import { currentInstallation } from '@/link/installation/current'
import { features, payloads } from '@/link/installation/lists'
import { WAITS } from '@/link/waits'
import { featurePoseOf, isOwnFeature } from '@/shared/geometry/target'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { RobotConfiguration } from '@/shared/robot/robot-default'
import { Handled } from '@/shared/waiting/handled'
import { inTime, poll } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { backendSupportProgramTree } from '@/store/getters'
import { loadKinds } from '../load-kinds'
import { withOwnIds } from '../model/edits'
import { History } from '../model/history'
import { judged } from '../model/judge'
import { changedNodes, childrenOf, everyNode, outlineOf } from '../model/outline'
import { mainOf } from '../model/start-point'
import type { World } from '../model/world'
import { enterNodes, forgetInventory, recallInventory, withOwnPoints } from './inventory'
import { forgetAll, forgetAnswers, forgetVerdicts, known, learn, lists } from './known'
import { learnFromFile } from './learn-from-file'
import { awaited, editInTurn, sendInTurn, type Life } from '../turns'
import { wording } from './wording'

// The document that the page holds, with its history, and how it stays judged. The store has its nodes.

export const nodes = () => state.data.cacheNodes as ProgramNode[]
export const placeOf = (id: string) => outlineOf(nodes()).byId.get(id)

/** The document's history. `life` ends when another document takes its place. */
export const held = shallowRef({
  history: new History([], ''),
  life: new AbortController(),
  count: 0,
})

let inBox = new AbortController()
/** The box has opened another program, which keeps its own poses: what was meant for the document comes too late. */
watch(
  () => state.data.otherProgram,
  (other) => {
    if (!other) return
    inBox.abort(new Handled('The control box has opened another program'))
    inBox = new AbortController()
  },
  { flush: 'sync' },
)

/** For requests that wait in a queue: they are meant for this document, and for the box that is connected now. */
export const lifeHere = (): Life => ({
  signal: AbortSignal.any([held.value.life.signal, currentArm().signal, inBox.signal]),
})

/** The main program, until something else is. The skill edition has its one job selected. */
export const selected = computed(() => {
  const main = mainOf(nodes()) ?? nodes()[0]
  const job =
    main && state.data.customizationSystemMode === 'skill' ? childrenOf(main)[0] : undefined
  void held.value // the kinds are there
  return (job ?? placeOf(state.data.cacheCurrentNode.id ?? '')?.node ?? main)?.id as
    string | undefined
})

export const world = (): World => ({
  ...wording(),
  side: 'document',
  known,
  featurePose(name) {
    if (!features.value && name && !isOwnFeature(name)) throw new Handled('No features are known')
    return featurePoseOf(name, withOwnPoints(features.value ?? []))
  },
  can: (gate) => has[gate],
  robot: state.data.robotDefault as RobotConfiguration,
  payload: payloads.value?.find(({ isDefault }) => isDefault),
})

/** Shows the history's present step. */
export function publish(select = selected.value) {
  const before = nodes()
  const now = held.value.history.nodes
  dispatch('data/cacheNodes', now)
  dispatch('data/cacheCurrentNode', placeOf(select ?? '')?.node ?? {})
  triggerRef(held)
  const changed = before === now ? [] : changedNodes(now, before)
  enterNodes(changed)
  return changed
}

/** For what is no step of its own. */
export function amend(next: ProgramNode[]) {
  if (next === nodes()) return []
  held.value.history.amend(next)
  return publish()
}

const judgeNow = () => amend(judged(nodes(), known, 'document'))

/**
 * Learns what the verdicts depend on, once the box has what was sent, and judges again. `isNew`: the program or the
 * installation was just opened, and what has passed before is checked too. Save and Play wait for that only for a while.
 */
export function review(doubted: readonly ProgramNode[] = [], isNew = false) {
  const { signal } = held.value.life
  async function learnAndJudge(isAgain = false) {
    do await sendInTurn(() => {})
    while (!signal.aborted && !(await learn(nodes(), doubted, isAgain)))
    await editInTurn(judgeNow)
    return true
  }
  const isLearnt = awaited(learnAndJudge())
  if (!isNew) return
  const isJudgedAgain = isLearnt.then(() => learnAndJudge(true))
  void awaited(inTime(WAITS.verdicts, isJudgedAgain))
}

/** Right after the box has loaded a file: only then is it sure to have this document's things. */
export function learnLoaded() {
  const life = lifeHere()
  const mayAsk = async () => !!currentInstallation.value
  const learnt = Promise.all([poll(mayAsk, 200, Boolean, life.signal), sendInTurn(() => {})])
    .then(() => learnFromFile(nodes(), life))
    .then(() => editInTurn(judgeNow))
  if (currentInstallation.value) void awaited(inTime(WAITS.verdicts, learnt))
  else learnt.catch(() => {}) // a page that has just connected
}

export function logIncomplete() {
  const open = nodes().find(({ hasDefined, disabled }) => hasDefined === false && !disabled)
  if (open) writeLog(`File completion status:false,Node:${open.title}`)
}

/** Whoever has replaced the nodes: nothing of the document before can be undone or pasted. */
function begin() {
  const { life, count } = held.value
  life.abort(new Handled('Another program is open'))
  forgetAll()
  forgetInventory()
  recallInventory()
  enterNodes(everyNode(nodes()))
  const history = new History(judged(withOwnIds(nodes()), known, 'document'), '')
  held.value = { history, life: new AbortController(), count: count + 1 }
  publish()
  logIncomplete()
  if (backendSupportProgramTree.value) return
  if (features.value) void features.reload() // its pallets bring their own
  learnLoaded()
  review([], true)
}

function follow() {
  begin()
  watch(nodes, (now) => now !== held.value.history.nodes && begin(), { flush: 'sync' })
  // A waypoint counts only if it has as many joints as the arm, which may tell that late.
  watch([currentInstallation, () => state.data.robotDof], ([now]) => {
    forgetAnswers()
    if (now && !backendSupportProgramTree.value) review([], true)
  })
  for (const list of lists) {
    watch(
      () => list.value,
      (now, before) => {
        if (!now || backendSupportProgramTree.value) return
        const isChanged = !!before && JSON.stringify(now) !== JSON.stringify(before)
        if (isChanged) forgetVerdicts()
        void editInTurn(
          () => judgeNow().length && isChanged && dispatch('data/isTempProgram', true),
        )
        if (isChanged) review()
      },
    )
  }
}

let isFollowed = false

/** Before anything here is used. It works from then on, whichever screen is shown. */
export async function holdDocument() {
  await loadKinds()
  if (isFollowed) return
  isFollowed = true
  effectScope(true).run(follow)
}
