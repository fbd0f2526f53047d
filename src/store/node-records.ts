import type { ProgramNode, VuroProgramDocument } from '@/shared/program/vuro-program'
import type { Name } from './records'

// The nodes of a program are replaced and never changed. So each has a record of its own, and an edit of a long program
// writes only the few that it has made. In place of a node stands the number of its record.

type Written = ProgramNode | number
type Each = (node: Written) => Written

/** The keys of the store that hold nodes, and where. */
const places: Record<string, (value: never, each: Each) => unknown> = {
  cacheNodes: (nodes: Written[], each) => nodes.map(each),
  alsoSaved: (lists: Written[][], each) => lists.map((nodes) => nodes.map(each)),
  cacheMain: ({ VuroProgram }: VuroProgramDocument, each) => ({
    VuroProgram: { ...VuroProgram, Nodes: VuroProgram.Nodes.map(each) },
  }),
}

const replaceIn = (key: string, value: unknown, each: Each) =>
  key in places ? places[key](value as never, each) : value

const withChildren = (node: ProgramNode, each: Each) =>
  Array.isArray(node.children)
    ? { ...node, children: node.children.map(each) as ProgramNode[] }
    : node

const numbers = new WeakMap<ProgramNode, number>()
let last = 0

function numberOf(node: ProgramNode) {
  const number = numbers.get(node) ?? ++last
  numbers.set(node, number)
  return number
}

/** Gives the value without its nodes, and enters these into `nodes`. */
export function takeApart(key: string, value: unknown, nodes: Map<Name, unknown>) {
  function enter(written: Written) {
    const node = written as ProgramNode
    const number = numberOf(node)
    if (nodes.has(number)) return number
    nodes.set(number, node)
    if (Array.isArray(node.children)) node.children.forEach(enter)
    return number
  }
  return replaceIn(key, value, enter)
}

export const nodeRecord = (node: unknown) =>
  withChildren(node as ProgramNode, (child) => numberOf(child as ProgramNode))

/** For values that were taken apart. A node that can't be read throws. */
export function joiner(records: Map<Name, unknown>) {
  const joined = new Map<number, ProgramNode>()
  function join(written: Written) {
    if (typeof written !== 'number') return withChildren(written, join)
    const known = joined.get(written)
    if (known) return known
    const node = withChildren(records.get(written) as ProgramNode, join)
    joined.set(written, node)
    return node
  }
  return (key: string, value: unknown) => replaceIn(key, value, join)
}
