import { isSame } from '@/program/model/fields'
import { PLACEHOLDER, ROOT, type TreeOperation } from '@/shared/wire/program-tree'
import type { ProgramTreeNode } from '@/shared/wire/programs'

type Nodes = readonly ProgramTreeNode[]

/** What turns one tree into the other. The deletions come first: a node may be made again in another parent. */
export function operationsBetween(before: Nodes, after: Nodes) {
  const deletions: TreeOperation[] = []
  const others: TreeOperation[] = []

  function compareChildren(parent: string, old: Nodes, now: Nodes) {
    const kept = keptOf(old, now)
    for (const { id } of old) if (!kept.has(id)) deletions.push({ type: 'DELETE', id })

    const order = [...kept.keys()]
    for (const [place, { id }] of now.filter((node) => kept.has(node.id)).entries()) {
      if (order[place] === id) continue
      const index = order.indexOf(id, place)
      order.splice(place, 0, ...order.splice(index, 1))
      others.push({ type: 'UP', id, index, step: index - place })
    }

    for (const [index, node] of now.entries()) {
      const was = kept.get(node.id)
      if (!was) others.push({ type: 'CREATE', id: parent, index, data: node })
      else if (was !== node) compare(was, node)
    }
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

/** By id, in their old order. A page drops the placeholder at whose place a node is made, so that is made anew. */
function keptOf(old: Nodes, now: Nodes) {
  const ids = new Set(now.map(({ id }) => id))
  const staying = old.filter(({ id }) => ids.has(id))
  const kept =
    staying.length < now.length ? staying.filter(({ nodeId }) => nodeId !== PLACEHOLDER) : staying
  return new Map(kept.map((node) => [node.id, node]))
}
