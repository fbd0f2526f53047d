import type { ProgramNode } from '@/shared/program/vuro-program'

/** A node of a document or of a tree. */
export interface Nested<N> {
  id: string
  children?: readonly N[] | ''
}

/** Where a node stands. */
export interface Place<N = ProgramNode> {
  node: N
  id: string
  /** From 1, over all nodes: each is followed by its children. */
  line: number
  /** 0 at the top. */
  depth: number
  parent?: Place<N>
  /** The node itself is among them. */
  siblings: readonly N[]
  index: number
}

export interface Outline<N = ProgramNode> {
  /** By line: the first has line 1. */
  places: Place<N>[]
  byId: Map<string, Place<N>>
}

const NONE: readonly never[] = []
export const childrenOf = <N extends Nested<N>>(node: N): readonly N[] => node.children || NONE

// The undo steps hold many lists, and only the newest are looked at.
const RECENT = 4
let recent: [nodes: object, outline: object][] = []

/** The index beside the nodes. They are replaced and never changed, so it is made once for a list. */
export function outlineOf<N extends Nested<N>>(nodes: readonly N[]) {
  const found = recent.find(([list]) => list === nodes)
  const entry = found ?? [nodes, makeOutline(nodes)]
  recent = [entry, ...recent.filter((other) => other !== entry)].slice(0, RECENT)
  return entry[1] as Outline<N>
}

function makeOutline<N extends Nested<N>>(nodes: readonly N[]): Outline<N> {
  const places: Place<N>[] = []
  const byId = new Map<string, Place<N>>()
  const visit = (siblings: readonly N[], depth: number, parent?: Place<N>) => {
    siblings.forEach((node, index) => {
      const place = { node, id: node.id, line: places.length + 1, depth, parent, siblings, index }
      places.push(place)
      byId.set(node.id, place)
      visit(childrenOf(node), depth + 1, place)
    })
  }
  visit(nodes, 0)
  return { places, byId }
}

/** The nodes above a place, the nearest first. */
export function ancestorsOf<N>({ parent }: Place<N>): Place<N>[] {
  return parent ? [parent, ...ancestorsOf(parent)] : []
}

/** These nodes and all below them, in the order of their lines. */
export function everyNode<N extends Nested<N>>(nodes: readonly N[], into: N[] = []) {
  for (const node of nodes) {
    into.push(node)
    everyNode(childrenOf(node), into)
  }
  return into
}

/** The nodes that `others` lacks or has in another form. */
export function changedNodes<N extends Nested<N>>(nodes: readonly N[], others: readonly N[]) {
  const { byId } = outlineOf(others)
  const changed = (list: readonly N[]): N[] =>
    list.flatMap((node) =>
      byId.get(node.id)?.node === node ? [] : [node, ...changed(childrenOf(node))],
    )
  return changed(nodes)
}

/** The whole list, with another node at this place. All that isn't above it is shared. */
export function withNode<N extends Nested<N>>(at: Place<N>, node: N): N[] {
  return withChildren(at.parent, at.siblings.with(at.index, node))
}

/** The whole list, with other children in a node. Without a parent they are the top level. */
export function withChildren<N extends Nested<N>>(
  parent: Place<N> | undefined,
  children: N[],
): N[] {
  return parent ? withNode(parent, { ...parent.node, children }) : children
}

/** Changes every node, the children first. A node or list in which nothing changes stays the same one. */
export function mapNodes<N extends Nested<N>>(
  nodes: readonly N[],
  change: (node: N, index: number, siblings: readonly N[]) => N,
): N[] {
  let changed: N[] | undefined
  nodes.forEach((node, index) => {
    const before = childrenOf(node)
    const children = before.length ? mapNodes(before, change) : before
    const next = change(children === before ? node : { ...node, children }, index, nodes)
    if (next !== node) (changed ??= [...nodes])[index] = next
  })
  return changed ?? (nodes as N[])
}
