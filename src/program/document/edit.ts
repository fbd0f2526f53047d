import { writeLog } from '@/host/log'
import { untilAnswered } from '@/link/api/until-answered'
import { stopProgram } from '@/link/motion/stop-program'
import { isHandled } from '@/shared/waiting/handled'
import type { Waypoint } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { programActionDisabled, isProgramRunning } from '@/store/getters'
import { isAtRest, mayEditWhileRunning, tellEditingIsLocked } from '../may-edit'
import { keepCopied, noDelta, type Delta, type Thing } from '../model/delta'
import { Draft, type Step } from '../model/draft'
import { judged } from '../model/judge'
import { NAMED_SORTS, spaceOf, type Reference } from '../model/named'
import { referencePointsOf } from '../model/references'
import { untaught } from '../model/waypoints'
import { followBasePoses } from './base-poses'
import {
  amend,
  held,
  holdDocument,
  lifeHere,
  logIncomplete,
  nodes,
  publish,
  review,
  selected,
  world,
} from './held'
import { enter, enterStep, enterWaypoint } from './inventory'
import {
  changingVariables,
  changingWaypoints,
  followNames,
  known,
  noteOtherPose,
  noteTaught,
} from './known'
import {
  deleteThings,
  isTaught,
  makeThing,
  moveReferencePoint,
  renameAgain,
  restoreThings,
  setWaypoint,
} from './named-things'
import { giveOwnWaypoint } from './own-waypoint'
import { awaited, beforeEdit, editInTurn, sendInTurn, type Life } from '../turns'
import { openFilesKnown } from '../what-is-open'

export interface EditOptions {
  /** Asked first, when the edit's turn has come. False: nothing happens, and a running program goes on. */
  when?(): boolean
}

/** In turn and past the guard. False: it wasn't done, and the operator knows why if there was a reason. */
async function guarded(
  reason: string,
  { when }: EditOptions,
  work: (signal: AbortSignal) => Promise<boolean> | boolean,
) {
  await awaited(holdDocument())
  const { signal } = lifeHere()
  await beforeEdit(openFilesKnown()) // the box may have another one open
  return editInTurn(async () => {
    if ((when && !when()) || isAtRest() || signal.aborted) return false
    if (!(await mayEdit(reason)) || signal.aborted) return false
    return work(signal)
  }).catch((error: unknown) => {
    if (!isHandled(error)) throw error
    return false
  })
}

async function mayEdit(reason: string) {
  if (programActionDisabled.value) return tellEditingIsLocked()
  if (!(await mayEditWhileRunning())) return false

  // A box without a rule for this lets the program run on, and its lines would no longer be the document's.
  if (!state.data.runProgramEditType && isProgramRunning.value) void stopProgram(reason)
  else writeLog(`Program termination evaluated via "StopProgram()" function. Reason: ${reason}`)
  return true
}

/**
 * The one way to change the document, also while its screen is hidden: guard, change, completeness, one undo step.
 * The box makes the things that new nodes need. If it refuses that, or a request of `change`, nothing has changed.
 */
export const editDocument = (
  reason: string,
  change: (draft: Draft, life: Life) => unknown,
  options: EditOptions = {},
) =>
  guarded(reason, options, async (signal) => {
    const from = selected.value!
    const draft = new Draft(nodes(), from, world())
    await change(draft, { signal })
    const ofFile = draft.delta.added.length // these were in the box already, and may be taught
    for (let want; (want = draft.nextWant());) {
      const wanted = want
      if (want.sort === 'waypoint' && want.like)
        await giveOwnWaypoint(draft, want, want.like, { signal })
      else draft.give(want, await sendInTurn(() => makeThing(wanted, draft, { signal })))
    }
    signal.throwIfAborted()

    for (const [place, { sort, name }] of draft.delta.added.entries()) {
      if (sort !== 'waypoint') continue
      const isNew = place >= ofFile
      noteTaught(name, isNew ? false : undefined)
      enterWaypoint(name, isNew ? untaught(name) : undefined)
    }
    for (const { after } of draft.delta.taught) noteTaught(after.name, isTaught(after))
    for (const { sort, from: old, to } of draft.delta.renamed) {
      if (sort === 'waypoint') noteTaught(to, known.isTaught(old))
    }
    if (touchesVariables(draft.delta)) changingVariables()

    const step = draft.finish()
    if (!step) return false
    held.value.history.push(step)
    show(step, { ...noDelta(), removed: step.delta.removed }, step.selected !== from)
    return true
  })

/**
 * For what follows from the installation and not from the operator: it is no undo step, asks nothing and stops no run.
 * The document is unsaved after it, if it has changed.
 */
export async function amendDocument(change: (draft: Draft) => void) {
  await awaited(holdDocument())
  await editInTurn(() => {
    const draft = new Draft(nodes(), selected.value!, world())
    change(draft)
    const step = draft.finish()
    if (!step) return
    amend(step.nodes)
    dispatch('data/isTempProgram', true)
  })
}

/** The nodes are there at once; the box follows. */
export const goInHistory = (direction: 'undo' | 'redo') =>
  guarded(
    direction === 'undo' ? 'Undo Node.' : 'Redo node.',
    { when: () => held.value.history[direction === 'undo' ? 'canUndo' : 'canRedo'] },
    () => {
      const step = held.value.history.go(direction)!
      show(step, step.delta, true)
      amend(judged(nodes(), known, 'document')) // the installation may have changed since
      return true
    },
  )

/** `owed`: what the box has yet to do for this step. */
function show(step: Step, owed: Delta, movesSelection: boolean) {
  const { history } = held.value
  const life = lifeHere()
  keepCopied(owed.removed, history.copied)
  send(owed, life)
  moveReferencePoints(step, life)
  followNames(step.delta)
  enterStep(step.delta)
  followBasePoses(nodes(), step.nodes, step.delta, owed === step.delta, life)
  const changed = publish(movesSelection ? step.selected : selected.value)
  dispatch('data/isTempProgram', true)
  logIncomplete()
  review(changed)
}

/** Moves the reference points that lie at a waypoint which the step has taught. */
function moveReferencePoints({ nodes: now, delta }: Step, life: Life) {
  if (!delta.taught.length) return
  for (const { name, waypoint } of referencePointsOf(now)) {
    const to = delta.taught.findLast(({ after }) => after.name === waypoint)?.after
    const isNew = delta.added.some(
      (thing) => thing.sort === 'referencePoint' && thing.name === name,
    )
    // With the point left behind, the pallet would be worked beside its corners.
    if (!isTaught(to) || isNew) continue
    enter({ sort: 'referencePoint', name, data: to })
    sendInTurn(() => moveReferencePoint(name, to!, life)).catch(() =>
      noteOtherPose({ sort: 'waypoint', name: waypoint }, life),
    )
  }
}

const touchesVariables = ({ renamed, added, removed }: Delta) =>
  [...renamed, ...added, ...removed].some(({ sort }) => spaceOf(sort) === 'variable')

/** With another pose in the box than in the node, the arm would go where nobody expects it. */
export const bringPose = (waypoint: Waypoint, life: Life) =>
  untilAnswered(() => setWaypoint(waypoint, life), life).catch(() =>
    noteOtherPose({ sort: 'waypoint', name: waypoint.name }, life),
  )

/** Nothing waits for it, and one failure doesn't keep the rest from being sent. */
function send(delta: Delta, life: Life) {
  const { renamed, added, taught, removed } = delta
  const inTurn = (things: Reference[], request: () => Promise<unknown>) =>
    sendInTurn(request).catch(() => {
      for (const thing of things) if (thing.sort === 'waypoint') noteOtherPose(thing, life)
    })
  function bySort(things: Thing[], request: typeof deleteThings) {
    for (const sort of NAMED_SORTS) {
      const some = things.filter((thing) => thing.sort === sort)
      if (some.length) void inTurn(some, () => request(sort, some, life))
    }
  }
  for (const rename of renamed)
    void inTurn([{ sort: rename.sort, name: rename.to }], () => renameAgain(rename, life))
  bySort(added, restoreThings)
  for (const { after } of taught) void inTurn([], () => bringPose(after, life))
  bySort(removed, deleteThings)
  const things = [...added, ...renamed.map(({ sort, to: name }) => ({ sort, name }))]
  const waypoints = [
    ...things.filter(({ sort }) => sort === 'waypoint'),
    ...taught.map(({ after }) => after),
  ]
  changingWaypoints(waypoints.map(({ name }) => name))
  if (touchesVariables(delta)) changingVariables()
}
