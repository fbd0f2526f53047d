import { computed, watch } from 'vue'
import { Failure } from '@/kit/dialogs/progress'
import { beforeLeaving } from '@/link/connection/before-leaving'
import { readOpenProgram } from '@/link/connection/find-program'
import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { fileApi } from '@/shared/paths'
import { Unanswered } from '@/shared/waiting/handled'
import { state } from '@/store'
import { on } from '@/store/bus'
import { isAutomatic } from '@/store/getters'
import { t } from '@/texts'
import type { Thing } from '../model/delta'
import { keyOf, NAMED_SORTS } from '../model/named'
import { everyNode } from '../model/outline'
import { basePosesOf } from '../model/references'
import { untaught } from '../model/waypoints'
import { whileLinked } from '../open-document'
import { editInTurn, sendInTurn } from '../turns'
import { askWhatIsOpen } from '../what-is-open'
import { sendBasePose } from './base-poses'
import { holdDocument, lifeHere, nodes, review } from './held'
import { inventory, unreadWaypoints } from './inventory'
import { canReturn, dropThings, keptNodes } from './kept'
import { changingVariables, noteOtherPose } from './known'
import { deleteThings, isRefused, restoreEach, restoreThings } from './named-things'

// The box has one set of waypoints. It belongs to the program that the box has open, and an input may start that. To save
// the document while it is another one, the box is lent the document's poses for that one request.

/** In link mode and in automatic mode others may start what the box has open, at any moment. */
export const isStartOpen = computed(() => isAutomatic.value || state.data.isLinkMode)

export const whyNotLend = () =>
  t(
    'Your program can only be saved in manual mode, as the control box has another one open. You will be asked again then.',
  )

/** Ends the loan that is under way, and resolves when the box was asked for that. */
let endLoan: (() => Promise<true>) | undefined
beforeLeaving(() => endLoan?.())

/** Gives what the box refuses: nothing is saved then. `lost`: it was refused before, and is saved without its pose. */
export async function lendPoses(save: (life: AskOptions) => Promise<unknown>, lost: Thing[]) {
  await holdDocument()
  const isLost = new Set(lost.map(keyOf))
  const unknown = unreadWaypoints().filter((thing) => !isLost.has(keyOf(thing)))
  return unknown.length ? unknown : editInTurn(() => lendInTurn(save, lost))
}

async function lendInTurn(save: (life: AskOptions) => Promise<unknown>, lost: Thing[]) {
  const end = new AbortController()
  const fail = (reason?: string) => end.abort(new Failure(reason))
  const sent: Promise<unknown>[] = []
  const life = {
    signal: AbortSignal.any([lifeHere().signal, end.signal]),
    noteSent: (answer: Promise<unknown>) => void sent.push(answer),
  }
  const ways = [
    watch(
      [isStartOpen, () => state.ipConnect.backendWsRes],
      ([isOpen, isLinked]) => {
        if (!isLinked) fail(t('Network connection lost. Please reload the file.'))
        else if (isOpen) fail(whyNotLend())
      },
      { flush: 'sync', immediate: true },
    ),
    on('programChosen', () => fail()), // and the box may have its poses, not ours
  ]
  globalThis.addEventListener?.('pagehide', takeBackOnTheWayOut)

  const outcome = sendInTurn(async () => {
    life.signal.throwIfAborted()
    let isSaving = false
    try {
      const refused = await givePoses(lost, life)
      if (refused.length) return refused
      isSaving = true
      await save({ signal: life.signal }) // the box may not have begun to write
      return []
    } catch (error) {
      // The box may write the file only when it has the poses of its own program again.
      if (isSaving && (life.signal.aborted || error instanceof Unanswered))
        throw new Failure(
          t(
            'The last save was not confirmed: the file may have positions of another program. Save it again.',
          ),
        )
      life.signal.throwIfAborted() // the reason of all that fails then
      throw error instanceof Unanswered ? new Failure() : error
    } finally {
      await takeBackPoses()
      askWhatIsOpen()
      // What was under way may have come after that.
      if (life.signal.aborted) void Promise.allSettled(sent).then(() => askWhatIsOpen())
    }
  })
  endLoan = () => {
    fail()
    return outcome.then(
      () => true,
      () => true,
    )
  }
  return outcome.finally(() => {
    endLoan = undefined
    for (const stop of ways) stop()
    globalThis.removeEventListener?.('pagehide', takeBackOnTheWayOut)
  })
}

/** The names come first: so the box has the poses for the shortest time. Gives what it refuses. */
async function givePoses(lost: Thing[], life: AskOptions & { signal: AbortSignal }) {
  const { there, gone } = inventory()
  const isLost = new Set(lost.map(keyOf))
  const own = there.filter((thing) => canReturn(thing) && !isLost.has(keyOf(thing)))
  const hasPose = (sort: string) => Number(sort === 'waypoint' || sort === 'referencePoint')
  const refused: Thing[] = []

  await dropThings(gone, life)
  for (const thing of lost) await giveWithoutPose(thing, life)
  for (const sort of NAMED_SORTS.toSorted((one, other) => hasPose(one) - hasPose(other))) {
    const some = own.filter((thing) => thing.sort === sort)
    const things = some.map((thing) => ({ ...thing, isDeleted: true }))
    for (const thing of await restoreEach(sort, things, life)) {
      // A pallet's point lies at its first corner, which is to be taught again.
      if (thing.data) refused.push(thing, { ...thing, sort: 'waypoint', name: thing.data.name })
    }
  }
  for (const { name, pose } of basePosesOf(keptNodes())) {
    const thing = { sort: 'variable', name } as const
    if (!pose.some(Boolean) || isLost.has(keyOf(thing))) continue
    if (await isRefused(sendBasePose(name, pose, life), life)) refused.push(thing)
  }
  return [...new Map(refused.map((thing) => [keyOf(thing), thing])).values()]
}

/** Under its name the box has no pose then, least of all that of the other program. */
async function giveWithoutPose(thing: Thing, life: AskOptions & { signal: AbortSignal }) {
  const { sort, name } = thing
  if (sort !== 'waypoint') await deleteThings(sort, [{ sort, name }], life)
  if (sort === 'referencePoint') return // it is made when its corner is taught
  const data = sort === 'waypoint' ? untaught(name) : undefined
  await restoreThings(sort, [{ sort, name, data, isDeleted: true }], life)
}

/** The box has opened the document without them. */
export function noteLost(things: Thing[]) {
  if (!things.length) return
  for (const thing of things) noteOtherPose(thing, lifeHere())
  changingVariables()
  review(everyNode(nodes()))
}

/** By this question the box reads them from the file of its program. */
async function takeBackPoses() {
  const { signal } = lifeHere()
  const read = () => whileLinked(readOpenProgram({ signal, silent: true }))
  if (state.ipConnect.backendWsRes) await read().catch(() => {})
}

/** The page is closed or loaded anew: only what leaves now arrives. */
const takeBackOnTheWayOut = () =>
  void $service(fileApi.resumeProgram, 'get', undefined, {
    silent: true,
    outlastsPage: true,
  }).catch(() => {})
