import { knownIn, missingIn } from '@/program/model/judge'
import { childrenOf } from '@/program/model/outline'
import { treeFieldsOf } from '@/program/model/parameters'
import type { World } from '@/program/model/world'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { ProgramTreeNode } from '@/shared/wire/programs'

/** Shows a document's nodes as a tree's. What looks as it did is the same record, so two views are quickly compared. */
export class TreeView {
  private made = new WeakMap<ProgramNode, { missing: string; view: ProgramTreeNode }>()

  of(nodes: readonly ProgramNode[], world: World) {
    const known = knownIn(nodes, world.known)
    const show = (node: ProgramNode): ProgramTreeNode => {
      const children = childrenOf(node).map(show)
      const missing = node.hasDefined ? '' : missingIn(node, known).join()
      const old = this.made.get(node)
      const isKept =
        old?.missing === missing && old.view.children.every((child, i) => child === children[i])
      if (isKept) return old.view
      const view = { ...treeFieldsOf(node, world, known), children }
      this.made.set(node, { missing, view })
      return view
    }
    return nodes.map(show)
  }
}
