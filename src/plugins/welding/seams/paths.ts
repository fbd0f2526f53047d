import type { EditSeamNode } from './edited'
import { isStretch, isWeldNode, rowOf } from './kinds'

type PathFields = Pick<EditSeamNode, 'pathIndex' | 'isPathLastNode'>

function pathFields(node: EditSeamNode, previous?: EditSeamNode): PathFields {
  const { path, opens, closes } = rowOf(node)
  if (path === 'stretch')
    return { pathIndex: isStretch(previous) ? 1 : 0, isPathLastNode: isStretch(previous) }
  if (path === 'arc') {
    const isSameArc = previous?.nodeType === 'arc' && previous.arcPathId === node.arcPathId
    const pathIndex = isSameArc ? (previous.pathIndex + 1) % 3 : 0
    return { pathIndex, isPathLastNode: pathIndex === 2 }
  }
  // Of a multi-pass block the start counts as the end: it has the set, and so the errors.
  const isPathLastNode = closes ? closes !== 'multiPass' : !opens || opens === 'multiPass'
  return { pathIndex: closes ? 1 : 0, isPathLastNode }
}

/** Gives each node its place in its path. A node whose place is as before stays the same object. */
export function setNodePathIndex(nodes: readonly EditSeamNode[]) {
  const numbered: EditSeamNode[] = []
  for (const node of nodes) {
    const fields = pathFields(node, numbered.at(-1))
    const isSame =
      fields.pathIndex === node.pathIndex && fields.isPathLastNode === node.isPathLastNode
    numbered.push(isSame ? node : { ...node, ...fields })
  }
  return numbered
}

/** The first or second point of an arc. */
export const isOpenArc = (node?: EditSeamNode) => node?.nodeType === 'arc' && !node.isPathLastNode

export const arcPointsOf = (nodes: readonly EditSeamNode[], { arcPathId }: EditSeamNode) =>
  nodes.filter((node) => node.nodeType === 'arc' && node.arcPathId === arcPathId)

/** The way to this node is welded, with its craft. */
export function endsWeldSegment(nodes: readonly EditSeamNode[], index: number) {
  const [node, previous] = [nodes[index], nodes[index - 1]]
  const from = previous?.nodeType === 'mpStart' ? nodes[index - 2] : previous
  return isWeldNode(node) && !isOpenArc(node) && isWeldNode(from)
}
