import type { ReferencePoint } from '@/shared/wire/welding-cell'
import type { EditWeldParam, MultiPassRecord } from '@/shared/wire/welding-crafts'

// A seam as the program file has it and the controller runs it. Lengths are in m, times in s.

/** A multi-pass point counts as not taught while its `q` is six zeros. */
export interface MultiPassPoint {
  q: number[]
  name: string
  tcp_pose: number[]
  tcp: number[]
  type: string
  uuid: string
}

export interface MultiPassProps {
  /** The O and P points are found without being taught. */
  mp_is_auto_mode: boolean
  mp_is_auto_optimize: boolean
  /** The horizontal plate is the flat one. */
  mp_is_h_plane: boolean
  /** Every second pass goes backwards. */
  mp_is_return_mode: boolean
  mp_o_point: MultiPassPoint
  mp_p_point: MultiPassPoint
}

/** Stored in s and m/s; the editor has ms and mm/s. A node has only those of its set. */
export interface LaserParam {
  laser_channel?: number
  laser_seek_holdtime?: number
  laser_seek_wait_time?: number
  laser_track_compensation_period?: number
  laser_until_speed?: number
  laser_pretrack_speed?: number
  laser_filter_type?: number
  laser_filter_window_size?: number
  laser_tcp_cache_size?: number
  laser_match_pose_offset_time?: number
}

export interface SeamMotionParams {
  back_off_distance: number
  blend_radius: number
  /** How far the torch is lifted before and after a weld. */
  offset_distance: number
  share_motion_parameters: {
    joint_acc: number
    joint_speed: number
    tool_acc: number
    tool_speed: number
  }
}

export type PointType =
  | 'Laser_Target_Point'
  | 'Laser_Photo_Point'
  | 'Intersection_OutPut_Point'
  | 'Intersection_OutPut_Global_Point'

export type PointId = [type: PointType, id: string]

/** Ids of laser target points. */
export interface IntersectionLines {
  ref_line1: string[]
  ref_line2: string[]
}

export interface WeldSeamNode {
  craft_param: EditWeldParam | null
  /** The points that the node finds or uses. Read them with `pointIdsOf`. */
  laser_point_ids?: PointId[]
  /** The node's place in the seam, from 1. The controller reports the running node by it. */
  line_no: number
  name: string
  node_type: string
  move_mode: number
  q: number[]
  tcp_offset: number[]
  tcp_pose: number[]
  multi_channel?: MultiPassProps & { layers_parameter: MultiPassRecord | null }
  laser_param?: LaserParam
  intersection_ref_lines?: IntersectionLines
  /** Ids of intersection points or of global reference points. */
  offset_ref_pts?: { ref_pt1?: string; ref_pt2?: string }
  isError?: boolean
  errorMsg?: string
  // What older documents have in place of `craft_param` and `laser_point_ids`.
  weld_parameter?: EditWeldParam | null
  laser_ids?: PointId[]
}

export interface WeldSeam {
  /** By id: every point that the seam finds, with zeros for its place, and the global reference points. */
  laser_points_db: Record<string, ReferencePoint>
  name: string
  /** The seam is welded in a run. */
  isChecked: boolean
  nodes: WeldSeamNode[]
  shared_parameters: SeamMotionParams | null
  /** A craft or multi-pass set of the seam is gone. */
  isError?: boolean
}

export const pointIdsOf = (node: WeldSeamNode) => node.laser_point_ids ?? node.laser_ids ?? []
export const craftOf = (node: WeldSeamNode) => node.craft_param ?? node.weld_parameter ?? null
