import { knownIn, missingIn } from '@/program/model/judge'
import { childrenOf } from '@/program/model/outline'
import { treeFieldsOf } from '@/program/model/parameters'
import type { World } from '@/program/model/world'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { ProgramTreeNode } from '@/shared/wire/programs'

interface Made {
  view: ProgramTreeNode
  missing: string
  /** Nothing is missing in it or below it, so nothing outside can change its looks but through its verdict. */
  isWhole: boolean
}

/** Shows a document's nodes as a tree's. What looks as it did is the same record, so two views are quickly compared. */
export class TreeView {
  private made = new WeakMap<ProgramNode, Made>()

  of(nodes: readonly ProgramNode[], world: World) {
    const known = knownIn(nodes, world.known)
    const show = (node: ProgramNode): Made => {
      const old = this.made.get(node)
      if (old?.isWhole) return old
      const below = childrenOf(node).map(show)
      const children = below.map(({ view }) => view)
      const missing = node.hasDefined ? '' : missingIn(node, known).join()
      if (old?.missing === missing && old.view.children.every((child, i) => child === children[i]))
        return old

      const view = { ...treeFieldsOf(node, world, known), children }
      const made = {
        view,
        missing,
        isWhole: node.hasDefined && below.every(({ isWhole }) => isWhole),
      }
      this.made.set(node, made)
      return made
    }
    return nodes.map((node) => show(node).view)
  }
}
