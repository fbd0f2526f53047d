/*
 * Applies operations in their order to a list of nodes and leaves that list untouched. `create`
 * and `change` reach a node through `find` and `copyOf`, which call each other upwards until they
 * meet the root, so the whole path to a change is copied. `byId` keeps describing the nodes as
 * they came in; `copies` and `newParents` record what earlier operations did, and later ones build
 * on that.
 */
import { PLACEHOLDER, ROOT, type TreeOperation } from '@/shared/wire/program-tree'
import type { ProgramTreeNode } from '@/shared/wire/programs'
import { childrenOf, everyNode, outlineOf } from '../model/outline'

type Node = ProgramTreeNode
type Parent = Pick<Node, 'children'>

/** The nodes after the box's operations. What they leave alone is shared; one for an unknown node does nothing. */
export function afterOperations(nodes: readonly Node[], operations: readonly TreeOperation[]) {
  const { byId } = outlineOf(nodes)
  const top: Parent = { children: [...nodes] }
  /** Each node is copied once, and then changed in place. */
  const copies = new Map<string, Parent>([[ROOT, top]])
  const newParents = new Map<string, string>()

  // A node that was put in during this run has its parent in `newParents`, which therefore goes
  // first. The old index is only a first try, as siblings may have shifted. A deleted node is no
  // longer among its siblings and gives nothing.
  function find(id: string) {
    const old = byId.get(id)
    const parentId = newParents.get(id) ?? (old && (old.parent?.id ?? ROOT))
    const siblings = parentId === undefined ? undefined : copyOf(parentId)?.children
    if (!siblings) return
    const index =
      old && siblings[old.index]?.id === id
        ? old.index
        : siblings.findIndex((node) => node.id === id)
    if (index >= 0) return { parentId: parentId!, siblings, index }
  }

  function copyOf(id: string): Parent | undefined {
    const at = !copies.has(id) && find(id)
    if (at) {
      const node = at.siblings[at.index]
      copies.set(id, (at.siblings[at.index] = { ...node, children: [...childrenOf(node)] }))
    }
    return copies.get(id)
  }

  function put(parentId: string, index: number, node: Node) {
    copyOf(parentId)!.children.splice(index, 0, node)
    newParents.set(node.id, parentId)
    for (const holder of everyNode([node])) {
      for (const child of childrenOf(holder)) newParents.set(child.id, holder.id)
    }
  }

  function drop(siblings: Node[], index: number) {
    // A node put back under the same id needs a fresh copy: a leftover one would take later
    // changes outside the tree.
    for (const { id } of everyNode(siblings.splice(index, 1))) copies.delete(id)
  }

  function create({ id, index, data }: TreeOperation) {
    const siblings = copyOf(id)?.children
    if (!siblings || !data) return
    const place = index ?? siblings.length
    if (siblings[place]?.nodeId === PLACEHOLDER) drop(siblings, place)
    put(id, place, data as Node)
  }

  function change({ type, id, index, data, step }: TreeOperation) {
    const at = find(id)
    if (!at) return
    const { parentId, siblings } = at
    if (type === 'UPDATE') {
      const { children: _, ...fields } = data ?? {}
      // A null clears the field, by making it undefined.
      const changes = Object.entries(fields).map(([name, now]) => [name, now ?? undefined])
      Object.assign(copyOf(id)!, Object.fromEntries(changes))
    } else if (type === 'DELETE') {
      drop(siblings, at.index)
      if (data) put(parentId, index ?? at.index, data as Node)
    } else if (type === 'UP' || type === 'DOWN') {
      const to = (index ?? at.index) + (step ?? 1) * (type === 'UP' ? -1 : 1)
      // The inner splice runs first, so `to` counts without the moved node: DOWN on A in [A, B, C]
      // gives 1, and [B, A, C]. A negative target would count from the end.
      siblings.splice(Math.max(to, 0), 0, ...siblings.splice(at.index, 1))
    }
  }

  for (const operation of operations) (operation.type === 'CREATE' ? create : change)(operation)
  return top.children
}
