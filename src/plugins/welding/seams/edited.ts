import { newUuid } from '@/shared/program/vuro-program'
import type { ReferencePoint } from '@/shared/wire/welding-cell'
import type { EditWeldParam, MultiPassRecord } from '@/shared/wire/welding-crafts'
import type { SeamNodeKind } from './kinds'
import type {
  IntersectionLines,
  LaserParam,
  MultiPassPoint,
  MultiPassProps,
  SeamMotionParams,
} from './stored'

// A seam as the editor holds it. Seam and nodes are replaced, never changed.

export interface PointRef {
  id: string
  name: string
}

/** Where the arm stood when a node was taught, and with which tool. */
export interface NodePlace {
  q: number[]
  tcpPose: number[]
  tcpOffset: number[]
}

export interface EditSeamNode extends NodePlace {
  /** A new one at every load. */
  id: string
  nodeType: SeamNodeKind
  /** A stored `node_type` that isn't ours. Such a node can only be deleted. */
  unknownType?: string
  move_mode: number
  weldParam: EditWeldParam | null
  mpProps?: MultiPassProps
  mpLayerParam?: MultiPassRecord | null
  laserParam?: LaserParam
  /** The laser point that it finds. */
  laserTargetNode?: PointRef
  /** The laser point that it goes to in place of its taught pose. */
  useLaserTargetNode?: PointRef
  intersectionTargetNode?: PointRef
  /** The global reference point that gets the intersection too. */
  intersectionTargetGlobalNode?: PointRef
  intersection_ref_lines?: IntersectionLines
  offset_ref_pts?: { ref_pt1?: PointRef; ref_pt2?: PointRef }
  /** The three points of one arc share this id. */
  arcPathId?: string
  // `pathIndex` and `isPathLastNode` follow from the neighbours: see `setNodePathIndex`.
  pathIndex: number
  isPathLastNode: boolean
}

export interface EditSeam {
  name: string
  isChecked: boolean
  nodes: EditSeamNode[]
  shared_parameters: SeamMotionParams | null
  /** The global reference points are stored with every seam, so that its nodes can name them. */
  globalPoints: readonly ReferencePoint[]
}

export const sixZeros = () => [0, 0, 0, 0, 0, 0]

/** A node with nothing but its place. */
export const plainNode = (nodeType: SeamNodeKind, place: NodePlace): EditSeamNode => ({
  id: newUuid(),
  nodeType,
  move_mode: nodeType === 'avoid' ? 1 : 0,
  q: place.q,
  tcpPose: place.tcpPose,
  tcpOffset: place.tcpOffset,
  weldParam: null,
  pathIndex: 0,
  isPathLastNode: false,
})

export const multiPassPoint = (name: 'O_Point' | 'P_Point', place?: NodePlace): MultiPassPoint => ({
  q: place?.q ?? sixZeros(),
  name,
  tcp_pose: place?.tcpPose ?? sixZeros(),
  tcp: place?.tcpOffset ?? sixZeros(),
  type: 'Common',
  uuid: '',
})

export const FIRST_MP_PROPS: MultiPassProps = {
  mp_is_auto_mode: false,
  mp_is_auto_optimize: false,
  mp_is_h_plane: true,
  mp_is_return_mode: false,
  mp_o_point: multiPassPoint('O_Point'),
  mp_p_point: multiPassPoint('P_Point'),
}

export const isTaught = (point?: MultiPassPoint) => !!point?.q.some((angle) => angle !== 0)

export const validSetMpProps = (props: MultiPassProps) =>
  props.mp_is_auto_mode || (isTaught(props.mp_o_point) && isTaught(props.mp_p_point))

/** A point lives as long as the node that finds it. */
export const laserPointsOf = (nodes: readonly EditSeamNode[]) =>
  nodes.flatMap((node) => node.laserTargetNode ?? [])

export const globalPointsOf = ({ globalPoints }: EditSeam): PointRef[] =>
  globalPoints.map(({ uuid, name }) => ({ id: uuid, name }))

/** What an offset node can refer to. */
export const referencePointsOf = (seam: EditSeam) => [
  ...globalPointsOf(seam),
  ...seam.nodes.flatMap((node) => node.intersectionTargetNode ?? []),
]
