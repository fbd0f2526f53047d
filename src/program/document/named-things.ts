import { Failure } from '@/kit/dialogs/progress'
import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { untilAnswered } from '@/link/api/until-answered'
import { features, variables } from '@/link/installation/lists'
import { readWaypoint } from '@/link/program/waypoints'
import { installationFeaturesApi, waypointApi, visualApi } from '@/shared/paths'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { Unanswered } from '@/shared/waiting/handled'
import type { MadeThing } from '@/shared/wire/named'
import type { Waypoint } from '@/shared/wire/programs'
import { state } from '@/store'
import { has } from '@/store/has'
import type { Thing } from '../model/delta'
import type { Draft, Want } from '../model/draft'
import { keyOf, NAMED, type NamedSort, type Rename } from '../model/named'
import { thingsOf } from '../model/references'
import { untaught } from '../model/waypoints'
import { entryOf, hasOtherPose } from './inventory'
import { addMarkerFeature, deleteMarkerFeature, restoreMarkerFeature } from './marker-features'
import type { Life } from '../turns'

// The requests behind the table of named things. A refusal is shown, and rejects.

/**
 * Under a name that no node has. A box that has lost a thing gives its name again: then it has that one again, and is
 * asked for another.
 */
export async function makeThing(want: Want, { nodes }: Draft, life: Life) {
  const taken = new Set(thingsOf(nodes).map(keyOf))
  for (;;) {
    const made = await make(want, life)
    if (!keysMade(want.sort, made).filter((key) => taken.delete(key)).length) return made
  }
}

/** By `keyOf`: a thing and what the box has made with it. */
function keysMade(sort: NamedSort, { name, pair, referencePoint, wayPoints = [], to }: MadeThing) {
  const names: [NamedSort, string | undefined][] = [
    [sort, name],
    [sort, pair?.statusVariableName],
    ['referencePoint', referencePoint?.name],
    ...[...wayPoints, to].map((one): [NamedSort, string | undefined] => ['waypoint', one?.name]),
  ]
  return names.flatMap(([sort, name]) => (name ? keyOf({ sort, name }) : []))
}

async function make(want: Want, life: Life): Promise<MadeThing> {
  const { sort, like, request, liesAt, ofCamera } = want
  if (ofCamera) return makeCameraVariable(ofCamera, life)
  if (sort === 'markerFeature') return addMarkerFeature(life)
  if (sort === 'referencePoint') return makeReferencePoint(await wholeWaypoint(liesAt!), life)
  if (sort === 'pallet' && like && liesAt) {
    const { pose, position: jointPositions } = await wholeWaypoint(liesAt)
    const original = { name: like, pose, jointPositions }
    const { pallet, referencePoint } = await $service(NAMED.pallet.clone, 'post', original, life)
    void features.reload()
    return { ...pallet, referencePoint }
  }
  if (sort === 'waypoint') {
    const plain = { name: '', configType: '' } as const
    const made = await $service(NAMED.waypoint.add, 'post', request ?? plain, life)
    return { ...made, ...made.from } // a pair has no name of its own
  }
  // An older box makes an empty one. The steps of both are in the nodes.
  if (sort === 'subProgram' && like && has.subProgramClone)
    return $service(NAMED.subProgram.clone, 'post', { name: like }, life)
  return $service(NAMED[sort].add, 'post', undefined, life)
}

async function makeCameraVariable(order: NonNullable<Want['ofCamera']>, life: Life) {
  if ('oldVariableName' in order)
    return { name: await $service(visualApi.switchVariable, 'post', order, life) }
  const pair = await $service(visualApi.addVisual, 'post', order, life)
  return { name: pair.dataVariableName, pair }
}

const placeOf = ({ pose, position, tcpOffset }: Waypoint) => ({
  pose,
  jointPositions: position,
  tcpOffset: tcpOffset?.length ? tcpOffset : NO_OFFSET,
})

async function makeReferencePoint(corner: Waypoint, life: Life) {
  const request = { ...placeOf(corner), imgSrc: corner.imgSrc ?? '' }
  const made = await $service(NAMED.referencePoint.add, 'put', request, life)
  void features.reload()
  return { name: made.referencePoint.name, wayPoints: [made.approache, made.toolAction, made.exit] }
}

/** Makes the reference point if the box lacks it. */
export async function moveReferencePoint(name: string, to: Waypoint, life: Life) {
  await $service(NAMED.referencePoint.restore, 'put', { ...placeOf(to), name }, life)
  void features.reload()
}

export type Renamable = 'waypoint' | 'timer' | 'subProgram' | 'variable'

export const renameThing = (
  { sort, from, to }: Rename<NamedSort>,
  life: Life & Pick<AskOptions, 'silent'>,
) => $service(NAMED[sort as Renamable].rename, 'patch', { name: from, newName: to }, life)

/** Undo and Redo rename a variable by another path than its form does. What gets no answer is sent again. */
export const renameAgain = (rename: Rename<NamedSort>, life: Life) =>
  untilAnswered((isAgain) => {
    const how = { ...life, silent: isAgain } // it may have been done before, and is refused then
    const names = { variableName: rename.from, newVariableName: rename.to }
    if (rename.sort === 'waypoint') return renameWaypointAgain(rename, life)
    if (rename.sort !== 'variable') return renameThing(rename, how)
    return $service(visualApi.renameVisual, 'post', names, how)
  }, life)

async function renameWaypointAgain(rename: Rename<NamedSort>, life: Life) {
  const { from, to } = rename
  try {
    await renameThing(rename, { ...life, silent: 'refusal' })
  } catch (error) {
    if (!(error instanceof Failure)) throw error
    if (!(await readWaypoint(to))) return renameThing(rename, life)
    if (!(await readWaypoint(from))) return // it was done before, and only the answer got lost
    // For the copy buffer the box may have kept a later waypoint of that name.
    await setWaypoint({ ...(await wholeWaypoint(from)), name: to }, life)
    await $service(NAMED.waypoint.delete, 'deleteBatch', { names: [from] }, life)
  }
}

export const isTaught = (waypoint?: Waypoint | null) =>
  !!waypoint?.pose?.length && !!(waypoint.hasDefined ?? true)

/** As this document has it. Undefined: only the box could tell, and it has another program open. */
export async function readTaught(name: string) {
  const thing = { sort: 'waypoint', name } as const
  const own = (state.data.otherProgram || hasOtherPose(thing)) && entryOf(thing)
  return own ? own.data : ((await readWaypoint(name)) ?? null)
}

/** The box sends one that isn't taught without its lists. */
export async function wholeWaypoint(name: string): Promise<Waypoint> {
  const waypoint = await readTaught(name)
  return isTaught(waypoint) ? { ...waypoint!, hasDefined: true } : { ...untaught(name), imgSrc: '' }
}

export function setWaypoint({ extAxisGroup, ...waypoint }: Waypoint, life: Life) {
  const request = { ...waypoint, extAxisGroupId: extAxisGroup?.id }
  return $service(waypointApi.waypointSet, 'patch', request, life)
}

/** What can't be read is not deleted: it could not be brought back. */
export async function deleteThings(sort: NamedSort, things: Thing[], life: Life) {
  if (sort === 'markerFeature') {
    for (const thing of things) await deleteMarkerFeature(thing, life)
    return
  }
  const doomed: Thing[] = []
  for (const thing of things) if (await keepsPose(sort, thing, life)) doomed.push(thing)
  await deleteByName(sort, doomed, life)
}

/** Reads what the thing holds, if that can't be made again from its name. False: the box lacks it. */
async function keepsPose(sort: NamedSort, thing: Thing, life: Life) {
  const { name } = thing
  // The box may lack one that could not be restored, or have another pose for it: its own is only here.
  if (sort === 'waypoint' && !thing.isDeleted) thing.data = await wholeWaypoint(name)
  if (sort !== 'referencePoint') return true
  const feature = await $service(installationFeaturesApi.featureGetByName, 'get', { name }, life)
  if (!feature?.pose) return false
  const { pose, joint: position = [], tcpOffset = NO_OFFSET } = feature
  thing.data = { name, hasDefined: true, pose, position, tcpOffset }
  return true
}

/** Variables of the installation stay. */
export async function deleteByName(
  sort: Exclude<NamedSort, 'markerFeature'>,
  things: Thing[],
  life: Life,
) {
  const own = sort === 'variable' && (await variables.read()).filter(({ type }) => type === 0)
  const doomed = things.filter((thing) => !own || own.some(({ name }) => name === thing.name))
  if (!doomed.length) return
  for (const thing of doomed) thing.isDeleted = true // also if only the reply gets lost
  const names = doomed.map(({ name }) => name)
  if (sort !== 'referencePoint') {
    await $service(NAMED[sort].delete, 'deleteBatch', { names }, life)
    return
  }
  for (const name of names) await $service(NAMED[sort].delete, 'deleteBatch', { name }, life)
  void features.reload()
}

/** The nodes name them already: what gets no answer is sent again, and Save and Play wait for it. */
export async function restoreThings(sort: NamedSort, things: Thing[], life: Life) {
  const deleted = things.filter(({ isDeleted }) => isDeleted)
  if (!deleted.length) return
  if (sort === 'markerFeature') {
    for (const thing of deleted) await restoreMarkerFeature(thing, life)
  } else await untilAnswered(() => restoreByName(sort, deleted, life), life)
  for (const thing of deleted) thing.isDeleted = false
}

/** Whether the box refuses it. Without an answer it fails. */
async function isRefused(request: Promise<unknown>, { signal }: Life) {
  try {
    await request
    return false
  } catch (error) {
    signal.throwIfAborted()
    if (error instanceof Unanswered) throw error
    return true
  }
}

/** The same, but what the box refuses keeps it from none of the others. Gives that. */
export async function restoreEach(
  sort: NamedSort,
  things: Thing[],
  life: Life & Pick<AskOptions, 'silent'>,
): Promise<Thing[]> {
  if (!(await isRefused(restoreThings(sort, things, life), life))) return []
  if (things.length < 2) return things
  const half = things.length >> 1
  const quietly = { ...life, silent: true } // the reason was shown
  const first = await restoreEach(sort, things.slice(0, half), quietly)
  return [...first, ...(await restoreEach(sort, things.slice(half), quietly))]
}

/** As often as one likes: what is there already stays as it is. */
async function restoreByName(
  sort: Exclude<NamedSort, 'markerFeature'>,
  deleted: Thing[],
  life: Life,
) {
  const names = deleted.map(({ name }) => name)
  if (sort === 'waypoint') {
    const waypoints = deleted.map(({ data }) => data!)
    await $service(NAMED.waypoint.restore, 'put', { waypoints }, life)
  } else if (sort === 'referencePoint') {
    for (const { name, data } of deleted) await moveReferencePoint(name, data!, life)
  } else if (sort === 'pallet')
    await $service(NAMED.pallet.restore, 'put', { pallets: names }, life)
  else await $service(NAMED[sort].restore, 'put', { names }, life)
}
