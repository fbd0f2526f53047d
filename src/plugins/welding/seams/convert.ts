/*
 * Translates a welding seam between the form the editor holds and the form that is stored. On the
 * way out, the points that nodes carry go into a table keyed by id, and the nodes keep just the
 * ids; on the way back, the names are looked up in that table. The order of a node's ids carries
 * meaning, so both directions have to agree on it. Arc groups and path numbers aren't stored, and
 * are worked out again on loading.
 */
import { newUuid } from '@/shared/program/vuro-program'
import {
  FIRST_MP_PROPS,
  plainNode,
  sixZeros,
  type EditSeam,
  type EditSeamNode,
  type PointRef,
} from './edited'
import { kindOfStored, rowOf, SEAM_NODE_KINDS } from './kinds'
import { editedLaserValues, storedLaserValues } from './laser-values'
import { setNodePathIndex } from './paths'
import {
  craftOf,
  pointIdsOf,
  type PointId,
  type PointType,
  type WeldSeam,
  type WeldSeamNode,
} from './stored'

/**
 * Records of these types are made anew from the nodes at each save. Loading must not take them for
 * global points, or photo points would pile up under their former ids.
 */
const OWN_POINTS = ['Laser_Target_Point', 'Laser_Photo_Point', 'Intersection_OutPut_Point']

const pointRecord = (type: PointType, { id, name }: PointRef) => ({
  q: sixZeros(),
  name,
  pose_offset: sixZeros(),
  tcp: sixZeros(),
  tcp_pose: sixZeros(),
  type,
  uuid: id,
})

/** `photoIds`: by the id of each laser point, that of the place from which it is seen. */
function pointIds(node: EditSeamNode, photoIds: Map<string, string>): PointId[] {
  const { intersectionTargetNode: crossing, intersectionTargetGlobalNode: global } = node
  const laserPoint = node.laserTargetNode ?? node.useLaserTargetNode
  // A weld node with laser values shares the photo point of the node that finds its target. A
  // plain line that goes to the same target gets no photo id, as its row has no laser set.
  const photoId = laserPoint && rowOf(node).laser && photoIds.get(laserPoint.id)
  // `editedNode` reads the ids by position, so this order has to stay: target before photo,
  // crossing before global.
  const ids: [PointType, string | undefined][] = [
    ['Laser_Target_Point', laserPoint?.id],
    ['Laser_Photo_Point', photoId],
    ['Intersection_OutPut_Point', crossing?.id],
    ['Intersection_OutPut_Global_Point', global?.id],
  ]
  return ids.filter((pair): pair is PointId => !!pair[1])
}

/**
 * Blocks that the node lacks are left out, not stored empty. Offset references shrink to ids;
 * loading finds their names in the point table.
 */
function storedNode(node: EditSeamNode, index: number, ids: PointId[]): WeldSeamNode {
  const { stored, laser } = rowOf(node)
  const { mpProps, intersection_ref_lines, offset_ref_pts: offsets } = node
  return {
    craft_param: node.weldParam,
    laser_point_ids: ids,
    line_no: index + 1,
    name: '',
    node_type: stored,
    move_mode: node.move_mode,
    q: node.q,
    tcp_offset: node.tcpOffset,
    tcp_pose: node.tcpPose,
    ...(mpProps && { multi_channel: { layers_parameter: node.mpLayerParam ?? null, ...mpProps } }),
    ...(laser && { laser_param: storedLaserValues(node.laserParam, laser) }),
    ...(intersection_ref_lines && { intersection_ref_lines }),
    ...(offsets && {
      offset_ref_pts: { ref_pt1: offsets.ref_pt1?.id, ref_pt2: offsets.ref_pt2?.id },
    }),
  }
}

export function transformSchemaToBackend(seam: EditSeam): WeldSeam {
  const { name, isChecked, nodes, shared_parameters, globalPoints } = seam
  const points = [...globalPoints]
  const photoIds = new Map<string, string>()
  // Runs to the end before any node is stored, because `pointIds` needs the filled `photoIds`.
  // Photo points get a new id at every save.
  for (const { laserTargetNode: target, intersectionTargetNode: crossing } of nodes) {
    if (crossing) points.push(pointRecord('Intersection_OutPut_Point', crossing))
    if (!target) continue
    const photo = { id: newUuid(), name: target.name }
    photoIds.set(target.id, photo.id)
    points.push(pointRecord('Laser_Target_Point', target), pointRecord('Laser_Photo_Point', photo))
  }
  return {
    laser_points_db: Object.fromEntries(
      points.flatMap((one) => (one.uuid ? [[one.uuid, one]] : [])),
    ),
    name,
    isChecked,
    nodes: nodes.map((node, index) => storedNode(node, index, pointIds(node, photoIds))),
    shared_parameters,
  }
}

function editedNode(stored: WeldSeamNode, points: WeldSeam['laser_points_db']): EditSeamNode {
  // An unknown type is loaded with the row of `avoid`, so no craft, laser or point fields are
  // filled in.
  const known = kindOfStored(stored.node_type)
  const kind = known ?? 'avoid'
  const { laser, findsPoint, isWeld } = SEAM_NODE_KINDS[kind]
  const pointOf = (id?: string) => (id ? { id, name: points[id]?.name ?? '' } : undefined)
  const [first, second] = pointIdsOf(stored).map(([, id]) => pointOf(id))
  const node: EditSeamNode = {
    ...plainNode(kind, { q: stored.q, tcpPose: stored.tcp_pose, tcpOffset: stored.tcp_offset }),
    move_mode: stored.move_mode ?? 0,
    weldParam: isWeld ? craftOf(stored) : null,
  }

  if (!known) node.unknownType = stored.node_type
  if (laser) node.laserParam = editedLaserValues(stored.laser_param, laser)
  if (findsPoint) node.laserTargetNode = first
  // With laser values, the second id is the photo point and the first is still the target. Without
  // them, a lone id is the target, but a pair isn't read as one.
  if (isWeld && (laser || !second)) node.useLaserTargetNode = first
  if (kind === 'mpStart') {
    const { layers_parameter = null, ...props } = stored.multi_channel ?? {}
    node.mpLayerParam = layers_parameter
    node.mpProps = { ...FIRST_MP_PROPS, ...props }
  }
  if (kind === 'intersectionNode') {
    node.intersectionTargetNode = first
    node.intersectionTargetGlobalNode = second
    node.intersection_ref_lines = stored.intersection_ref_lines ?? { ref_line1: [], ref_line2: [] }
  }
  if (kind === 'offsetNode') {
    const { ref_pt1, ref_pt2 } = stored.offset_ref_pts ?? {}
    node.offset_ref_pts = { ref_pt1: pointOf(ref_pt1), ref_pt2: pointOf(ref_pt2) }
  }
  return node
}

export function transformSchemaToFrontend(seam: WeldSeam): EditSeam {
  const { name, isChecked, shared_parameters, laser_points_db = {} } = seam
  const nodes = seam.nodes.map((node) => editedNode(node, laser_points_db))

  // Arc points in a row make one arc by threes.
  let inRow = 0
  // Has to come before `setNodePathIndex`, which compares these ids. With five arc points in a
  // row, counts 0 to 2 share one id, 3 starts another and 4 copies it. A count above 0 means that
  // the node before is an arc, so `index - 1` exists.
  for (const [index, node] of nodes.entries()) {
    if (node.nodeType !== 'arc') inRow = 0
    else node.arcPathId = inRow++ % 3 ? nodes[index - 1].arcPathId : newUuid()
  }
  const globalPoints = Object.values(laser_points_db).filter(
    ({ type }) => !OWN_POINTS.includes(type),
  )
  return { name, isChecked, nodes: setNodePathIndex(nodes), shared_parameters, globalPoints }
}
