import { $service } from '@/link/api/service'
import { state } from '@/store'
import { needsOf, type Thing } from '../model/delta'
import { NAMED, NAMED_SORTS } from '../model/named'
import { everyNode } from '../model/outline'
import { basePosesOf } from '../model/references'
import { untaught } from '../model/waypoints'
import { sendInTurn, takeFailure, type Life } from '../turns'
import { giveBasePoses } from './base-poses'
import { held, holdDocument, learnLoaded, lifeHere, nodes, placeOf, review } from './held'
import { entryOf, hasOtherPose, inventory, unreadWaypoints } from './inventory'
import {
  changingVariables,
  forgetAll,
  forgetAnswers,
  isTaughtHere,
  noteOtherPose,
  noteTaught,
} from './known'
import { deleteByName, restoreEach, restoreThings, wholeWaypoint } from './named-things'

/**
 * A box that has restarted, or another one, lacks what was made and taught since the last save, and has what was
 * deleted. It is given all as it is here, also what was cut and may come back. To be called in turn: a pose that is just
 * being taught must not be followed by the one before.
 */
export async function restoreKept() {
  await holdDocument()
  learnMissed()
  forgetAnswers()
  giveAll(lifeHere())
  review(everyNode(keptNodes()))
}

/**
 * The poses that the box has refused, or may have missed: that of a camera's variable after any failure, since it can't be
 * read. To be called in turn.
 */
export function giveAgain() {
  if (state.data.otherProgram) return
  const unsure = takeFailure() ? basePosesOf(keptNodes()).map(({ name }) => name) : []
  const things = inventory().there.filter((thing) => {
    const { sort, name, data } = thing
    // A pallet's point lies at its first corner.
    if (sort === 'referencePoint')
      return !!data && hasOtherPose({ sort: 'waypoint', name: data.name })
    return hasOtherPose(thing) || (sort === 'variable' && unsure.includes(name))
  })
  if (!things.length) return
  const life = lifeHere()
  giveBasePoses(keptNodes(), give(things, life), life, true)
  changingVariables()
  review()
}

/** What was cut is in no step, where it could be taught. */
export function refusedNames() {
  const isNeeded = needsOf(everyNode(nodes()))
  const refused = inventory().there.filter((thing) => hasOtherPose(thing) && isNeeded(thing))
  return [...new Set(refused.map(({ name }) => name))]
}

/** The file of a saved document lacks what was cut and may come back. To be called in turn. */
export async function restoreCut() {
  await holdDocument()
  learnMissed()
  const { there, gone } = inventory()
  for (const thing of gone.filter(canReturn)) thing.isDeleted = true // an undo is to restore it
  const isNeeded = needsOf(everyNode(nodes()))
  const cut = there.filter((thing) => !isNeeded(thing))
  if (!cut.length) return
  const life = lifeHere()
  giveBasePoses(held.value.history.copied, give(cut, life), life)
  changingVariables()
}

/** The box has another program open, which an input may start: that one keeps its poses. To be called in turn. */
export async function standAside() {
  await holdDocument()
  forgetAll() // also what the box has refused: that is tried again with the next save
  giveNames(lifeHere())
  review(everyNode(keptNodes()))
}

/** A gap may have come between the load of the document and the questions about its waypoints. */
function learnMissed() {
  if (state.data.otherProgram === '' && unreadWaypoints().length) learnLoaded()
}

/** With what was cut and may come back. */
const keptNodes = () => [...held.value.history.copied.filter(({ id }) => !placeOf(id)), ...nodes()]

function giveAll(life: Life) {
  const { there, gone } = inventory()
  sendInTurn(() => dropThings(gone, life)).catch(() => {})
  const things = give(there, life)
  const unread = unreadWaypoints()
  sendInTurn(() => restoreUntaught(unread, life)).catch(() => {})
  giveBasePoses(keptNodes(), things, life)
  changingVariables()
}

/** All that forms and expressions may name, but no pose. */
function giveNames(life: Life) {
  const { there } = inventory()
  const plain = there.filter(({ sort }) => sort !== 'waypoint' && sort !== 'referencePoint')
  give(plain, life)
  sendInTurn(async () => {
    const others = await $service(NAMED.waypoint.all, 'get', undefined, { ...life, silent: true })
    const own = there
      .filter(({ sort, name }) => sort === 'waypoint' && !others.some((one) => one.name === name))
      .map((thing) => ({ ...thing, data: untaught(thing.name), isDeleted: true }))
    await restoreThings('waypoint', own, life)
  }).catch(() => {})
  changingVariables()
}

/** The installation has its features itself, and what has a pose needs that. */
const canReturn = ({ sort, data }: Thing) =>
  sort !== 'markerFeature' && (!!data || (sort !== 'waypoint' && sort !== 'referencePoint'))

/** Nobody has taught it meanwhile, or undone that. */
const isAsGiven = (thing: Thing) => entryOf(thing)?.data === thing.data

/** Gives what the box is to have again. */
function give(wanted: Thing[], life: Life) {
  const things = wanted.filter(canReturn).map((thing) => ({ ...thing, isDeleted: true }))
  for (const sort of NAMED_SORTS) {
    const some = things.filter((thing) => thing.sort === sort)
    // A pallet's point lies at its first corner, which is to be taught again.
    const noteRefused = (refused: Thing[]) => {
      for (const { data } of refused)
        if (data) noteOtherPose({ sort: 'waypoint', name: data.name }, life)
    }
    sendInTurn(() => restoreEach(sort, some, life)).then(
      (refused) => {
        if (sort === 'waypoint')
          for (const thing of some)
            if (isAsGiven(thing)) noteTaught(thing.name, isTaughtHere(thing.data))
        noteRefused(refused)
      },
      () => noteRefused(some),
    )
  }
  return things
}

/** The box may have the namesakes of another program: their poses are none of this one's. */
async function dropThings(gone: Thing[], life: Life) {
  const quietly = { ...life, silent: true } as const
  const drop = NAMED_SORTS.map(async (sort) => {
    const some = gone.filter((thing) => thing.sort === sort && (sort !== 'waypoint' || thing.data))
    if (some.length && sort !== 'markerFeature') await deleteByName(sort, some, quietly)
  })
  await Promise.allSettled(drop)
}

/** A box takes no pose for a waypoint that it lacks. One that a file has taught stays as it is. */
async function restoreUntaught(waypoints: Thing[], life: Life) {
  const things: Thing[] = []
  for (const thing of waypoints) {
    const data = await wholeWaypoint(thing.name)
    if (!data.hasDefined) things.push({ ...thing, data, isDeleted: true })
  }
  await restoreThings('waypoint', things, life)
}
