import type { Identifier } from './identifier'

// What welding keeps in the installation, and what it has produced. SI, but currents are in mA.

export interface WelderValues {
  plate_thickness: number
  current: number
  voltage: number
  arc_current: number
  arc_voltage: number
  starting_arc_time: number
  /** Of the crater. */
  off_current: number
  off_voltage: number
  arc_extinguishing_time: number
  /** How long gas flows before and after the arc. */
  delivery_time: number
}

export interface TravelValues {
  welding_speed: number
  /** 0: horizontal. Anything else: vertical. */
  weld_type: number
}

export interface WeaveValues {
  /** 0 none, 1 sine, 2 helical, 3 crescent, 4 zigzag, 5 triangle. */
  weave: number
  frequency: number
  amplitude: number
  /** -1: the left and the right one count. */
  standing_time: number
  left_standing_time: number
  right_standing_time: number
  hold_distance: number
  angle: number
  /** 0: it begins upward. */
  direction: number
}

export interface IntermittentValues {
  is_intermittent_welding: boolean
  /** 0: evenly distributed around the centre. 1: from the start on. */
  intermittent_mode: number
  intermittent_weld_length: number
  intermittent_non_weld_length: number
}

/** No screen sets these. */
interface UnusedValues {
  attenuation_ratio: number
  spot_weld_time: number
}

export interface CraftGroups {
  craft_params: WelderValues & TravelValues & Partial<UnusedValues>
  weave_params: WeaveValues
  intermittent_params: IntermittentValues
}

export interface WeldCraftRecord extends CraftGroups {
  uuid: string
  name: string
  hasDefault: boolean
}

/** Without `uuid` and `old_name` it is a new one. */
export interface CraftToSave extends CraftGroups {
  name: string
  uuid?: string
  old_name?: string
}

/** A craft as the nodes of a seam hold it. */
export interface EditWeldParam {
  uuid: string
  name: string
  hasDefault: boolean
  welder: WelderValues
  motion: TravelValues & WeaveValues & IntermittentValues & UnusedValues
  /** The craft that it names is gone. */
  deleted?: boolean
}

export interface WeldMotionParams {
  joint_speed: number
  tool_speed: number
  joint_acc: number
  tool_acc: number
  /** How far the torch is lifted before and after a weld. */
  offset_distance: number
  blend_radius: number
}

export interface MultiPassBasicConfig {
  name: string
  /** Of the transitions. */
  radius: number
  /** 0: PA. 1: PB. */
  weld_type: number
}

export interface MultiPassSet extends MultiPassBasicConfig {
  uuid: string
  hasDefault: boolean | 0 | 1
}

/** Where the torch stands against the seam, whose direction is X: along Y and Z, about X (`a`) and Y (`b`). */
export interface PassPlace {
  y: number
  z: number
  a: number
  b: number
}

export interface WeldPassRecord extends PassPlace {
  id: Identifier
  craft_name: string
  enable: boolean
}

/** The box names the craft, with an empty `uuid` if it is gone. In a job the craft itself stands there. */
export interface PassChannel extends PassPlace {
  id: Identifier
  enable: boolean
  craft_param: Pick<EditWeldParam, 'uuid' | 'name'> & Partial<EditWeldParam>
}

/** A set with its passes, as the start node of a multi-pass weld holds it. */
export interface MultiPassRecord {
  uuid: string
  name: string
  transition_radius: number
  path_weldtype: number
  channel_parameter: PassChannel[]
  /** The set is gone. */
  deleted?: boolean
  /** The craft of a pass is gone. */
  weldParamDeleted?: boolean
}

export interface WeldingFigures {
  welding_count: number
  welding_length: number
  flat_welding_length: number
  vertical_welding_length: number
  welding_time: number
}

export type ProductionStats = {
  /** A record for every day of the range. */
  records: (WeldingFigures & { date: string })[]
} & { [Key in keyof WeldingFigures as `total_${Key}`]: number }

type Named = { name: string }

declare global {
  interface BoxApi {
    'GET /api/welding/craft/motion-params': () => WeldMotionParams | null
    'POST /api/welding/craft/motion-param': (motion: WeldMotionParams) => boolean
    'POST /api/welding/craft/craft-params': (nothing: object) => WeldCraftRecord[]
    /** A name that is free. */
    'GET /api/welding/craft/add-craft-name': () => string
    'POST /api/welding/craft/add-welding-parameter': (craft: CraftToSave) => boolean
    'POST /api/welding/craft/remove-welding-parameter': (craft: Named) => boolean
    'POST /api/welding/craft/default-name': (craft: Named) => boolean

    'GET /api/welding/multi-pass/names': () => MultiPassSet[]
    /** Gives the name of the new set. */
    'POST /api/welding/multi-pass/add-layers-name': (nothing: object) => string
    'POST /api/welding/multi-pass/delete-layers-name': (set: Named) => void
    'POST /api/welding/multi-pass/rename-layers-name': (names: {
      old_name: string
      new_name: string
    }) => void
    'POST /api/welding/multi-pass/default-layers': (set: Named) => void
    'GET /api/welding/multi-pass/basic-config': (set: Named) => MultiPassBasicConfig
    'POST /api/welding/multi-pass/basic-config': (config: MultiPassBasicConfig) => void
    'GET /api/welding/multi-pass/layers-list': (set: Named) => WeldPassRecord[]
    /** Without an `id` it is a new pass. */
    'POST /api/welding/multi-pass/add-layers': (
      pass: Named & Omit<WeldPassRecord, 'id'> & { id?: Identifier },
    ) => void
    'POST /api/welding/multi-pass/delete-layers': (pass: Named & { id: Identifier }) => void
    'POST /api/welding/multi-pass/channel-parameter': (set: Named) => MultiPassRecord | null

    /** Days as "2025-01-31", both included. */
    'POST /api/welding/production-stats/list': (range: {
      start_time: string
      end_time: string
    }) => ProductionStats
  }
}
