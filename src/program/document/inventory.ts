import type { Installed } from '@/shared/geometry/target'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import type { Delta, Thing } from '../model/delta'
import { keyOf, type Reference } from '../model/named'
import { ownedBy, referencePointsOf } from '../model/references'
import { waypointCopiesIn } from '../model/waypoints'

// What the document's nodes have brought since it was opened, by `keyOf`. A box that has restarted, or another one, is
// made to have just that: with the poses of this document, and without what it has deleted.

/** Also what was cut. A waypoint without `data` came with a file: only the box can tell its pose. */
const there = new Map<string, Thing>()
/** The very objects of the undo steps, never copies: an undo restores what is marked here as deleted. */
const gone = new Map<string, Thing>()

/**
 * By `keyOf`: waypoints and cameras' variables of which the box may have another pose than their nodes. It would call them
 * taught; here they count as untaught, or missing, until it takes that of the nodes.
 */
export const withOtherPose = new Set<string>()
export const hasOtherPose = (thing: Reference) => withOtherPose.has(keyOf(thing))

export const inventory = () => ({ there: [...there.values()], gone: [...gone.values()] })
/** Only the box knows whether these are taught. */
export const unreadWaypoints = () =>
  [...there.values()].filter(({ sort, data }) => sort === 'waypoint' && !data)
export const isThere = (thing: Reference) => there.has(keyOf(thing))
/** What the thing is now, or was when it was deleted. */
export const entryOf = (thing: Reference) => there.get(keyOf(thing)) ?? gone.get(keyOf(thing))

/** With the points of this document's pallets: the box may have those of another program. */
export function withOwnPoints(features: Installed['features']): Installed['features'] {
  if (!state.data.otherProgram) return features
  const own = [...there.values()].flatMap(({ sort, name, data }) =>
    sort === 'referencePoint' && data ? { name, pose: data.pose, hasDefined: true } : [],
  )
  return [...own, ...features]
}

export function forgetInventory() {
  there.clear()
  gone.clear()
}

const plain = (things: Iterable<Thing>) =>
  Array.from(things, (thing) => ({
    ...thing,
    data: thing.data && { ...thing.data, imgSrc: undefined },
  }))

/** For a reload of the page. The things are read only when the store is written down. */
const noteInStore = () =>
  dispatch('data/documentThings', {
    get there() {
      return plain(there.values())
    },
    get gone() {
      return plain(gone.values())
    },
  })

/** For a document that has outlived a reload of the page: its nodes alone don't tell what is untaught or deleted. */
export function recallInventory() {
  const left = state.data.documentThings as Partial<ReturnType<typeof inventory>> | null
  left?.there?.forEach(enter)
  left?.gone?.forEach(strike)
}

export function enter(thing: Thing) {
  there.set(keyOf(thing), thing)
  gone.delete(keyOf(thing))
  noteInStore()
}

export function strike(thing: Thing) {
  thing.data = there.get(keyOf(thing))?.data ?? thing.data
  if (thing.data && hasOtherPose(thing)) thing.isDeleted = true // an undo gives it that again, whatever the box has
  gone.set(keyOf(thing), thing)
  there.delete(keyOf(thing))
  noteInStore()
}

/** The document has these nodes now. */
export function enterNodes(nodes: readonly ProgramNode[]) {
  const copies = waypointCopiesIn(nodes)
  const corners = new Map(referencePointsOf(nodes).map(({ name, waypoint }) => [name, waypoint]))
  for (const thing of ownedBy(nodes)) {
    const copy = copies.get(thing.sort === 'referencePoint' ? corners.get(thing.name)! : thing.name)
    enter({ ...thing, data: copy ?? entryOf(thing)?.data })
  }
}

export const enterWaypoint = (name: string, data?: Waypoint) =>
  enter({ sort: 'waypoint', name, data })

/** A step was made, undone or redone. */
export function enterStep({ renamed, added, taught, removed }: Delta) {
  for (const { sort, from, to } of renamed) {
    const data = entryOf({ sort, name: from })?.data
    strike({ sort, name: from })
    enter({ sort, name: to, data: data && sort === 'waypoint' ? { ...data, name: to } : data })
  }
  for (const thing of added) enter({ ...thing, data: thing.data ?? entryOf(thing)?.data })
  for (const { after } of taught) enterWaypoint(after.name, after)
  removed.forEach(strike)
}
