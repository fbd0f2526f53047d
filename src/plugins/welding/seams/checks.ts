import { t } from '@/texts'
import { isTaught, laserPointsOf, type EditSeam, type EditSeamNode } from './edited'
import { aboutNodes, errorOf } from './faults'
import { isStretch, isWeldNode, rowOf, type SeamNodeKind } from './kinds'
import { getNextDisabledNodes, isWithin } from './next-nodes'
import { arcPointsOf } from './paths'

// What Confirm asks of a seam. Each check gives the text of its fault, or nothing.

type Fault = string | false | undefined
type NodeCheck = (node: EditSeamNode, index: number, nodes: EditSeamNode[]) => Fault

// A point that a later node finds isn't known yet when the tracking needs it.
const lacksTarget: NodeCheck = ({ useLaserTargetNode: used }, index, nodes) =>
  !laserPointsOf(nodes.slice(0, index)).some(({ id }) => id === used?.id) &&
  t('weldingNameSpace.Laser target node no set')

const lacksCraft = (node: EditSeamNode): Fault =>
  isWeldNode(node) && !node.weldParam?.name && t('weldingNameSpace.No Welding Skill')

const CHECKS: Partial<Record<SeamNodeKind, NodeCheck>> = {
  arc: (node, _, nodes) =>
    arcPointsOf(nodes, node).length !== 3 &&
    t('weldingNameSpace.Quantity of arc nodes is abnormal'),
  mpStart({ mpProps, mpLayerParam }) {
    if (!mpLayerParam?.name) return t('weldingNameSpace.No Mp Skill')
    if (mpProps?.mp_is_auto_mode) return
    if (!isTaught(mpProps?.mp_o_point)) return t('weldingNameSpace.O-Point no set')
    return !isTaught(mpProps?.mp_p_point) && t('weldingNameSpace.P-Point no set')
  },
  trackStart: lacksTarget,
  trackEnd: lacksTarget,
  intersectionNode: ({ intersection_ref_lines: lines }) =>
    (!lines || lines.ref_line1.length < 2 || lines.ref_line2.length < 2) &&
    t('weldingNameSpace.Intersection node path requires at least two nodes'),
  offsetNode: ({ offset_ref_pts: points }) =>
    !(points?.ref_pt1 && points.ref_pt2) &&
    t('weldingNameSpace.Offset node requires two reference nodes'),
}

function faultOfSuccessor(seam: EditSeam, index: number): Fault {
  const [node, next] = [seam.nodes[index], seam.nodes[index + 1]]
  if (!next) return isUnfinished(seam.nodes) && t('weldingNameSpace.Seam Node are incomplete')
  if (node.arcPathId && node.arcPathId === next.arcPathId) return
  return (
    getNextDisabledNodes(seam, index).includes(next.nodeType) &&
    aboutNodes([index + 1], t('weldingNameSpace.Node type does not match'))
  )
}

function isUnfinished(nodes: EditSeamNode[]) {
  const last = nodes.at(-1)!
  return (
    !!rowOf(last).opens ||
    isWithin('multiPass', nodes, nodes.length - 1) ||
    (isStretch(last) && !isWeldNode(nodes.at(-2)))
  )
}

/** Why the seam can't be stored beside those of these names; nothing if it can. */
export function faultOfSeam(seam: EditSeam, otherNames: string[]) {
  const { name, nodes } = seam
  if (!name.trim()) return t('weldingNameSpace.Project name is required')
  if (otherNames.includes(name)) return t('weldingNameSpace.Project name is already exist')

  const settled = withStartsSettled(seam).nodes
  for (const [index, node] of nodes.entries()) {
    const own = CHECKS[node.nodeType]?.(node, index, nodes) || lacksCraft(settled[index])
    const fault =
      errorOf(node, index) || faultOfSuccessor(seam, index) || (own && aboutNodes([index], own))
    if (fault) return fault
  }
  const count = (kind: SeamNodeKind) => nodes.filter(({ nodeType }) => nodeType === kind).length
  if (count('mpStart') !== count('mpEnd'))
    return t('weldingNameSpace.Quantity of mp nodes does not match')
  // Deleting can leave a node at the start with which no seam begins.
  if (getNextDisabledNodes(seam, -1).includes(nodes[0]?.nodeType))
    return aboutNodes([0], t('weldingNameSpace.Node type does not match'))
}

/** The start of a path has no settings of its own to show: it gets those of the node that follows. */
export function withStartsSettled(seam: EditSeam): EditSeam {
  const nodes = seam.nodes.map((node, index, all) => {
    const next = all[index + 1]
    if (isStretch(node) && !isWeldNode(all[index - 1]) && isStretch(next))
      return { ...node, weldParam: next.weldParam }
    const { opens, laser } = rowOf(node)
    const isClosed = next && opens && opens === rowOf(next).closes
    return laser && isClosed ? { ...node, laserParam: next.laserParam } : node
  })
  return { ...seam, nodes }
}
