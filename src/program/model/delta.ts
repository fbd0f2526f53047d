import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import { keyOf, type NamedSort, type Reference, type Rename } from './named'
import { changedNodes } from './outline'
import { keysUsedBy, ownedBy } from './references'

/** A named thing that a step has made or left unused. */
export interface Thing extends Reference<NamedSort> {
  /** Of a waypoint or a feature: what it held when it was last deleted. */
  data?: Waypoint
  /** Only then is it restored: a deletion may have failed, or have left it alone. */
  isDeleted?: boolean
}

/** What one step means for the named things. The holder of the program makes it so, in this order. */
export interface Delta {
  renamed: Rename<NamedSort>[]
  added: Thing[]
  taught: { before: Waypoint; after: Waypoint }[]
  removed: Thing[]
}

export const noDelta = (): Delta => ({ renamed: [], added: [], taught: [], removed: [] })

/** What undoes it. The two share their things, so that what a deletion notes in one is there for the restoring. */
export const reversed = ({ renamed, added, taught, removed }: Delta): Delta => ({
  renamed: renamed.map(({ sort, from, to }) => ({ sort, from: to, to: from })).reverse(),
  added: removed,
  taught: taught.map(({ before, after }) => ({ before: after, after: before })).reverse(),
  removed: added,
})

/** The things that came with nodes of `before`, and that nothing names any more. */
export function leftUnused(before: readonly ProgramNode[], after: readonly ProgramNode[]): Thing[] {
  const kept = new Set(ownedBy(changedNodes(after, before)).map(keyOf))
  const dropped = ownedBy(changedNodes(before, after)).filter((thing) => !kept.has(keyOf(thing)))
  if (!dropped.length) return []
  const used = keysUsedBy(after)
  return dropped.filter((thing) => !used.has(keyOf(thing)))
}

/** What the copy buffer names must stay in the box. It leaves the list for good: a paste would not restore it. */
export function spare(things: Thing[], copied: readonly ProgramNode[]) {
  const needed = keysUsedBy(copied)
  const goes = (thing: Thing) => thing.isDeleted || !needed.has(keyOf(thing))
  things.splice(0, things.length, ...things.filter(goes))
}
