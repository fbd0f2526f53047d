/*
 * Makes the changed copies of a seam that result when nodes are added, removed or altered; the
 * seam passed in stays as it was. Adding and removing go through `tidied`, because both can shift
 * path numbers and leave references to points that no longer exist. Plain field changes skip that
 * step.
 */
import { newUuid } from '@/shared/program/vuro-program'
import type { EditWeldParam, MultiPassRecord } from '@/shared/wire/welding-crafts'
import {
  FIRST_MP_PROPS,
  laserPointsOf,
  plainNode,
  referencePointsOf,
  type EditSeam,
  type EditSeamNode,
  type NodePlace,
  type PointRef,
} from './edited'
import { isWeldNode, SEAM_NODE_KINDS, type SeamNodeKind } from './kinds'
import { arcPointsOf, isOpenArc, setNodePathIndex } from './paths'
import type { LaserParam } from './stored'

/** What a new node gets. */
export interface NodeDefaults {
  /**
   * Read for weld kinds, unless the node joins an open arc.
   */
  craft?: EditWeldParam
  passes?: MultiPassRecord
  laser?: LaserParam
}

/**
 * One above the highest number in use: P1 and P3 give P4, and gaps stay. A name without a number
 * counts as 0, so the first point is P1.
 */
function newLaserPoint(nodes: readonly EditSeamNode[]): PointRef {
  const numbers = laserPointsOf(nodes).map(({ name }) => parseInt(name.slice(1)) || 0)
  return { id: newUuid(), name: `P${Math.max(0, ...numbers) + 1}` }
}

/** Numbers the paths, and drops the references to points that are gone. */
function tidied(seam: EditSeam): EditSeam {
  const laserIds = laserPointsOf(seam.nodes).map(({ id }) => id)
  const isFound = (id: string) => laserIds.includes(id)
  const references = referencePointsOf(seam)
  // The id wins; the name is the fallback, so a point of the same name under another id takes
  // over. If neither matches, the reference becomes undefined.
  const referenceTo = (point?: PointRef) =>
    references.find(({ id }) => id === point?.id) ??
    references.find(({ name }) => name === point?.name)

  function withoutLost(node: EditSeamNode): EditSeamNode {
    const {
      useLaserTargetNode: used,
      intersection_ref_lines: lines,
      offset_ref_pts: offsets,
    } = node
    if (used && !isFound(used.id)) return { ...node, useLaserTargetNode: undefined }
    if (lines) {
      const [ref_line1, ref_line2] = [
        lines.ref_line1.filter(isFound),
        lines.ref_line2.filter(isFound),
      ]
      return { ...node, intersection_ref_lines: { ref_line1, ref_line2 } }
    }
    if (!offsets) return node
    const [ref_pt1, ref_pt2] = [referenceTo(offsets.ref_pt1), referenceTo(offsets.ref_pt2)]
    return { ...node, offset_ref_pts: { ref_pt1, ref_pt2 } }
  }
  return { ...seam, nodes: setNodePathIndex(seam.nodes.map(withoutLost)) }
}

/** With a new node behind the one at `index`. */
export function withNodeAdded(
  seam: EditSeam,
  index: number,
  kind: SeamNodeKind,
  place: NodePlace,
  defaults: NodeDefaults,
) {
  const { isWeld, laser, findsPoint } = SEAM_NODE_KINDS[kind]
  const before = seam.nodes[index]
  // An index of -1 puts the node first: `before` is then undefined and no arc is joined. Otherwise
  // the path numbers must be current, since `isOpenArc` relies on them.
  const joinsArc = kind === 'arc' && isOpenArc(before)
  const node: EditSeamNode = {
    ...plainNode(kind, place),
    ...(isWeld && { weldParam: joinsArc ? before.weldParam : (defaults.craft ?? null) }),
    ...(kind === 'arc' && { arcPathId: joinsArc ? before.arcPathId : newUuid() }),
    ...(kind === 'mpStart' && { mpProps: FIRST_MP_PROPS, mpLayerParam: defaults.passes ?? null }),
    ...(laser && { laserParam: defaults.laser }),
    ...(findsPoint && { laserTargetNode: newLaserPoint(seam.nodes) }),
  }
  return tidied({ ...seam, nodes: seam.nodes.toSpliced(index + 1, 0, node) })
}

/**
 * Expects an index of 0 or more, as -1 would remove the last node.
 */
export const withNodeRemoved = (seam: EditSeam, index: number) =>
  tidied({ ...seam, nodes: seam.nodes.toSpliced(index, 1) })

/**
 * Doesn't renumber paths or drop references, so `changes` shouldn't touch the kind, the arc id or
 * a found point.
 */
export const withNodesChanged = (
  seam: EditSeam,
  ids: string[],
  changes: Partial<EditSeamNode>,
): EditSeam => ({
  ...seam,
  nodes: seam.nodes.map((node) => (ids.includes(node.id) ? { ...node, ...changes } : node)),
})

/** A craft is chosen for a whole arc, and with the end of a first segment for its start too. */
export function nodesSharingCraft(nodes: readonly EditSeamNode[], index: number) {
  const node = nodes[index]
  if (node.nodeType === 'arc') return arcPointsOf(nodes, node)
  // For air move, line, line, index 2 gives both lines. A third line gives itself alone, since two
  // weld nodes precede it.
  const isFirstSegment = isWeldNode(nodes[index - 1]) && !isWeldNode(nodes[index - 2])
  return isFirstSegment ? [nodes[index - 1], node] : [node]
}
