import { isSame } from '@/program/model/fields'
import { PLACEHOLDER, ROOT, type TreeOperation } from '@/shared/wire/program-tree'
import type { ProgramTreeNode } from '@/shared/wire/programs'

type Nodes = readonly ProgramTreeNode[]

/** What turns one tree into the other. The deletions come first: a node may be made again in another parent. */
export function operationsBetween(before: Nodes, after: Nodes) {
  const deletions: TreeOperation[] = []
  const others: TreeOperation[] = []

  function compareChildren(parent: string, old: Nodes, now: Nodes) {
    const [start, end] = sameEnds(old, now)
    const [were, are] = [old, now].map((nodes) => nodes.slice(start, nodes.length - end))
    const kept = keptOf(were, are)
    for (const { id } of were) if (!kept.has(id)) deletions.push({ type: 'DELETE', id })

    const order = [...kept.keys()]
    for (const [place, { id }] of are.filter((node) => kept.has(node.id)).entries()) {
      if (order[place] === id) continue
      const index = order.indexOf(id, place)
      order.splice(place, 0, ...order.splice(index, 1))
      others.push({ type: 'UP', id, index: start + index, step: index - place })
    }

    now.forEach((node, index) => {
      const fromEnd = index - now.length
      const was = index < start ? old[index] : fromEnd >= -end ? old.at(fromEnd) : kept.get(node.id)
      if (!was) others.push({ type: 'CREATE', id: parent, index, data: node })
      else if (was !== node) compare(was, node)
    })
  }

  function compare(was: ProgramTreeNode, { children, ...fields }: ProgramTreeNode) {
    const changed = Object.entries(fields).filter(
      ([name, value]) => !isSame(value, was[name as keyof typeof fields]),
    )
    if (changed.length)
      others.push({ type: 'UPDATE', id: was.id, data: Object.fromEntries(changed) })
    compareChildren(was.id, was.children, children)
  }

  compareChildren(ROOT, before, after)
  return [...deletions, ...others]
}

/** How many nodes at the start and at the end of a list stay where they are. An edit leaves few between them. */
function sameEnds(old: Nodes, now: Nodes) {
  const most = Math.min(old.length, now.length)
  const stays = (place: number) => old.at(place)!.id === now.at(place)!.id
  let [start, end] = [0, 0]
  while (start < most && stays(start)) start++
  while (start + end < most && stays(-1 - end) && old.at(-1 - end)!.nodeId !== PLACEHOLDER) end++
  return [start, end]
}

/** By id, in their old order. A page drops the placeholder at whose place a node is made, so that is made anew. */
function keptOf(old: Nodes, now: Nodes) {
  const ids = new Set(now.map(({ id }) => id))
  const staying = old.filter(({ id }) => ids.has(id))
  const kept =
    staying.length < now.length ? staying.filter(({ nodeId }) => nodeId !== PLACEHOLDER) : staying
  return new Map(kept.map((node) => [node.id, node]))
}
