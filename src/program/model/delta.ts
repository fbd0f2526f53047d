import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import { keyOf, type NamedSort, type Reference, type Rename } from './named'
import { changedNodes, everyNode } from './outline'
import { keysUsedBy, ownedBy, usesOf } from './references'

/** A named thing that a step has made or left unused. */
export interface Thing extends Reference<NamedSort> {
  /** Of a waypoint or a feature: what it held when it was last deleted. */
  data?: Waypoint
  /** The box was told to delete the thing. Only then does an undo restore it. */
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

/** The delta that undoes this one. Both share their things: one notes what the other restores. */
export const reversed = ({ renamed, added, taught, removed }: Delta): Delta => ({
  renamed: renamed.map(({ sort, from, to }) => ({ sort, from: to, to: from })).reverse(),
  added: removed,
  taught: taught.map(({ before, after }) => ({ before: after, after: before })).reverse(),
  removed: added,
})

/** Things that go with the last node that owns them. What still names one is incomplete then. */
const GO_WITH_OWNER: NamedSort[] = ['subProgram', 'loop', 'timer', 'thread', 'referencePoint']

/** Tells of a thing whether these nodes need it. */
export function needsOf(nodes: readonly ProgramNode[]) {
  const [owned, used] = [ownedBy(nodes), nodes.flatMap(usesOf)].map(
    (all) => new Set(all.map(keyOf)),
  )
  return (thing: Thing) => (GO_WITH_OWNER.includes(thing.sort) ? owned : used).has(keyOf(thing))
}

/**
 * The things that nodes of `before` have brought, and the variables that they named, which no node needs any more.
 * The program may never have had such a variable.
 */
export function leftUnused(before: readonly ProgramNode[], after: readonly ProgramNode[]): Thing[] {
  const gone = changedNodes(before, after)
  const named = gone.flatMap(usesOf).filter(({ sort, isGuess }) => sort === 'variable' && !isGuess)
  const things = new Map(
    [...named.map(({ name }): Thing => ({ sort: 'variable', name })), ...ownedBy(gone)].map(
      (thing) => [keyOf(thing), thing],
    ),
  )
  const isKept = needsOf(changedNodes(after, before))
  const dropped = [...things.values()].filter((thing) => !isKept(thing))
  if (!dropped.length) return []
  const isNeeded = needsOf(everyNode(after))
  return dropped.filter((thing) => !isNeeded(thing))
}

/** What the copy buffer names must stay in the box. It leaves the list for good: a paste would not restore it. */
export function keepCopied(things: Thing[], copied: readonly ProgramNode[]) {
  const needed = keysUsedBy(copied)
  const goes = (thing: Thing) => thing.isDeleted || !needed.has(keyOf(thing))
  things.splice(0, things.length, ...things.filter(goes))
}
