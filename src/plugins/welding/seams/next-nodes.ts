import type { EditSeam, EditSeamNode } from './edited'
import {
  isStretch,
  isWeldNode,
  PALETTE_KINDS,
  rowOf,
  SEAM_NODE_KINDS,
  type Block,
  type SeamNodeKind,
} from './kinds'
import { arcPointsOf, isOpenArc } from './paths'

const LASER_KINDS = PALETTE_KINDS.filter((kind) => SEAM_NODE_KINDS[kind].laser)
const DRY_KINDS = PALETTE_KINDS.filter((kind) => !SEAM_NODE_KINDS[kind].isWeld)
const allBut = (only: SeamNodeKind) => PALETTE_KINDS.filter((kind) => kind !== only)

/** Whether the nearest mark of such a block, up to this node, opens it. */
export function isWithin(block: Block, nodes: readonly EditSeamNode[], index: number) {
  const mark = nodes
    .slice(0, index + 1)
    .map(rowOf)
    .findLast(({ opens, closes }) => (opens ?? closes) === block)
  return !!mark?.opens
}

/** The kinds that may not follow the node at `index`; below 0, those with which no seam begins. */
export function getNextDisabledNodes(seam: EditSeam, index: number): SeamNodeKind[] {
  const { nodes, shared_parameters } = seam
  if (index < 0) return ['mpEnd', 'exploreEnd', 'trackStart', 'trackEnd']

  const [node, previous] = [nodes[index], nodes[index - 1]]
  const kind = node.nodeType
  // Without a lift, only an air move takes the torch from one pass to the next.
  const isLifted = !!shared_parameters?.offset_distance
  const isInPasses = isWithin('multiPass', nodes, index)
  const startsStretch =
    isStretch(node) && (!isWeldNode(previous) || previous.nodeType === 'trackEnd')

  const rules: [holds: boolean, disabled: SeamNodeKind[]][] = [
    [isInPasses, ['mpStart', ...LASER_KINDS]],
    [!isInPasses || !(isLifted || kind === 'avoid'), ['mpEnd']],
    [true, [isWithin('seeking', nodes, index) ? 'exploreStart' : 'exploreEnd']],
    [true, [isWithin('tracking', nodes, index) ? 'trackStart' : 'trackEnd']],
    [!rowOf(node).findsPoint, ['trackStart']],
    [startsStretch, DRY_KINDS],
    [isOpenArc(node), allBut('arc')],
    [isOpenArc(node) && arcPointsOf(nodes, node).length >= 3, ['arc']],
    [kind === 'mpStart', isLifted ? ['mpEnd'] : allBut('avoid')],
    [kind === 'exploreStart', allBut('exploreEnd')],
    [kind === 'trackStart', allBut('trackEnd')],
  ]
  return rules.flatMap(([holds, disabled]) => (holds ? disabled : []))
}

export const kindsThatMayFollow = (seam: EditSeam, index: number) => {
  const disabled = getNextDisabledNodes(seam, index)
  return PALETTE_KINDS.filter((kind) => !disabled.includes(kind))
}
