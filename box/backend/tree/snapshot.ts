/*
 * Pairs a program's nodes with the waypoints taught at the same moment, since a pose can change
 * while the nodes stay as they are. One function compares two such pairs, and the other writes the
 * current poses into the nodes that carry copies.
 */
import { isSame } from '@/program/model/fields'
import { mapNodes } from '@/program/model/outline'
import { usesOf } from '@/program/model/references'
import { areSameNodes } from '@/program/model/same-nodes'
import { configOf, dataKeyOf, taughtIn } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'

/** A program at one moment. */
export interface Snapshot {
  nodes: readonly ProgramNode[]
  taught: ReadonlyMap<string, Waypoint>
}

/**
 * The sizes must match too, as the loop walks only `a` and would miss a waypoint that only `b`
 * has.
 */
export const isSameProgram = (a: Snapshot, b: Snapshot) =>
  areSameNodes(a.nodes, b.nodes) &&
  a.taught.size === b.taught.size &&
  [...a.taught].every(([name, waypoint]) => isSame(waypoint, b.taught.get(name)))

/** A file that a document has made holds copies of its waypoints. The tree teaches without them. */
export const withFreshCopies = ({ nodes, taught }: Snapshot) =>
  mapNodes(nodes, (node) => {
    const copies = usesOf(node)
      .filter(({ name, field }) => taught.has(name) && taughtIn(node, field))
      .map(({ name, field }) => [dataKeyOf(node, field), taught.get(name)])
    // The copies are spread last, so they replace stale ones in the config.
    return copies.length
      ? { ...node, config: { ...configOf(node), ...Object.fromEntries(copies) } }
      : node
  })
