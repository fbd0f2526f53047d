import { $service } from '@/link/api/service'
import { variables } from '@/link/installation/lists'
import { readWaypoint } from '@/link/program/waypoints'
import { visualApi, waypointApi } from '@/shared/paths'
import type { MadeThing } from '@/shared/wire/named'
import type { Waypoint } from '@/shared/wire/programs'
import { has } from '@/store/has'
import type { Thing } from '../model/delta'
import type { Want } from '../model/draft'
import { NAMED, type NamedSort, type Rename } from '../model/named'

// The requests behind the table of named things. A refusal is shown, and rejects.

interface Life {
  /** Ends when the box has another program, whose things may have the same names. */
  signal: AbortSignal
}

export async function makeThing({ sort, like, request }: Want, life: Life): Promise<MadeThing> {
  if (sort === 'waypoint') {
    const plain = { name: '', configType: '' } as const
    const made = await $service(NAMED.waypoint.add, 'post', request ?? plain, life)
    return { ...made, ...made.from } // a pair has no name of its own
  }
  if (sort === 'subProgram' && like) {
    return has.subProgramClone
      ? $service(NAMED.subProgram.clone, 'post', { name: like }, life)
      : { name: like }
  }
  return $service(NAMED[sort].add, 'post', undefined, life)
}

export type Renamable = 'waypoint' | 'timer' | 'subProgram' | 'variable'

export const renameThing = ({ sort, from, to }: Rename<NamedSort>, life: Life) =>
  $service(NAMED[sort as Renamable].rename, 'patch', { name: from, newName: to }, life)

/** Undo and Redo rename a variable by another path than its form does. */
export const renameAgain = (rename: Rename<NamedSort>, life: Life) =>
  rename.sort === 'variable'
    ? $service(
        visualApi.renameVisual,
        'post',
        { variableName: rename.from, newVariableName: rename.to },
        life,
      )
    : renameThing(rename, life)

export const isTaught = (waypoint?: Waypoint | null) =>
  !!waypoint?.pose?.length && !!(waypoint.hasDefined ?? true)

/** The box sends one that isn't taught without its lists. */
export async function wholeWaypoint(name: string): Promise<Waypoint> {
  const waypoint = await readWaypoint(name)
  const untaught = { name, hasDefined: false, pose: [], position: [], tcpOffset: [], imgSrc: '' }
  return isTaught(waypoint) ? { ...waypoint!, hasDefined: true } : untaught
}

export function setWaypoint({ extAxisGroup, ...waypoint }: Waypoint, life: Life) {
  const request = { ...waypoint, extAxisGroupId: extAxisGroup?.id }
  return $service(waypointApi.waypointSet, 'patch', request, life)
}

/** What can't be read is not deleted: it could not be brought back. Nor is a variable of the installation. */
export async function deleteThings(sort: NamedSort, things: Thing[], life: Life) {
  if (sort === 'waypoint') {
    for (const thing of things) thing.data = await wholeWaypoint(thing.name)
  }
  const own = sort === 'variable' && (await variables.read()).filter(({ type }) => type === 0)
  const doomed = things.filter((thing) => !own || own.some(({ name }) => name === thing.name))
  if (!doomed.length) return
  for (const thing of doomed) thing.isDeleted = true // also if only the reply gets lost
  await $service(NAMED[sort].delete, 'deleteBatch', { names: doomed.map(({ name }) => name) }, life)
}

export async function restoreThings(sort: NamedSort, things: Thing[], life: Life) {
  const deleted = things.filter(({ isDeleted }) => isDeleted)
  if (!deleted.length) return
  const names = deleted.map(({ name }) => name)
  if (sort === 'waypoint') {
    await $service(
      NAMED.waypoint.restore,
      'put',
      { waypoints: deleted.map(({ data }) => data!) },
      life,
    )
  } else if (sort === 'pallet')
    await $service(NAMED.pallet.restore, 'put', { pallets: names }, life)
  else await $service(NAMED[sort].restore, 'put', { names }, life)
  for (const thing of deleted) thing.isDeleted = false
}
