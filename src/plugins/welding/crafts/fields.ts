/*
 * Describes every value of a welding craft in one table and derives from it the conversions
 * between three shapes: the record with its three groups, the flat form with `welder` and
 * `motion`, and one plain object of values. `valuesOf` leads in from either stored shape and fills
 * gaps from the table; `placedIn` picks the fields of a group or part on the way out. A row's
 * `group` and `part` therefore decide where its value is stored. Two values without a row,
 * `attenuation_ratio` and `spot_weld_time`, are carried by hand beside the table.
 */
import {
  acceleration,
  angularAcceleration,
  angularSpeed,
  current,
  frequency,
  length,
  millisecond,
  poseAngle,
  speed,
  voltage,
  type Quantity,
} from '@/shared/formats/units'
import type {
  CraftGroups,
  EditWeldParam,
  IntermittentValues,
  TravelValues,
  WeaveValues,
  WeldCraftRecord,
  WelderValues,
  WeldMotionParams,
} from '@/shared/wire/welding-crafts'
import type { TextKey } from '@/texts/rows'

// The simulated box loads this file too.

/** All that a craft is made of, side by side. */
export type CraftValues = WelderValues & TravelValues & WeaveValues & IntermittentValues
export type CraftKey = keyof CraftValues
export type CraftNumberKey = Exclude<CraftKey, 'is_intermittent_welding'>

/**
 * One row of the table. A row has a `quantity` or `choices`, and `cellOf` needs one of them; only
 * `standing_time` has neither, so it can't be shown as a cell.
 */
export interface CraftField {
  /** The field's place in a record. */
  group: keyof CraftGroups
  /** The field's place in the flat form. */
  part: 'welder' | 'motion'
  /** Not set: the field is shown nowhere. */
  label?: TextKey
  /** Where the head of its column reads otherwise. */
  heading?: TextKey
  /**
   * Set on a field of `craft_params`, it also makes that field required, see REQUIRED_KEYS.
   */
  quantity?: Quantity
  /**
   * Bounds are on the scale of the stored value, not of the shown one: `welding_speed` starts in a
   * new craft at its own `min`, 0.001.
   */
  min?: number
  max?: number
  /** What 0, 1 … are called, or false and true. */
  choices?: readonly TextKey[]
  /** What the choices are called where a table has less room. */
  shortChoices?: readonly TextKey[]
  /** In a new craft. Not set: 0. */
  start?: number | boolean
}

/**
 * The unit comes after the spread, so it replaces the one that `frequency` gives and leaves the
 * rest as it is.
 */
const hertz: Quantity = (units) => ({ ...frequency(units), unit: 'Hz' })

/**
 * These sets are spread into the rows, so a bound changed here changes in several fields: AMPERES
 * reaches `current`, `arc_current` and `off_current`.
 */
const AMPERES = { quantity: current, min: 0, max: 1_000_000 }
const VOLTS = { quantity: voltage, min: -1000, max: 1000 }
const DURATION = { quantity: millisecond, min: 0, max: 10 }
const LONG = { quantity: length, min: 0, max: 10 }
const SHORT = { quantity: length, min: 0, max: 0.5 }

/**
 * The record's `craft_params` is split in the flat form: `welding_speed` and `weld_type` go to
 * `motion`, its other rows to `welder`.
 */
const WELDER = { group: 'craft_params', part: 'welder' } as const
const TRAVEL = { group: 'craft_params', part: 'motion' } as const
const WEAVE = { group: 'weave_params', part: 'motion' } as const
const GAPS = { group: 'intermittent_params', part: 'motion' } as const

/** In the order of the dialog and of the columns. */
export const CRAFT_FIELDS: Record<CraftKey, CraftField> = {
  plate_thickness: { ...WELDER, ...LONG, label: 'weldingNameSpace.Material Thickness' },
  welding_speed: {
    ...TRAVEL,
    label: 'weldingNameSpace.Welding Speed',
    quantity: speed,
    min: 0.001,
    max: 10,
    start: 0.001,
  },
  current: { ...WELDER, ...AMPERES, label: 'weldingNameSpace.Welding Current' },
  voltage: { ...WELDER, ...VOLTS, label: 'weldingNameSpace.Welding Voltage' },
  arc_current: { ...WELDER, ...AMPERES, label: 'weldingNameSpace.Arc Current' },
  arc_voltage: { ...WELDER, ...VOLTS, label: 'weldingNameSpace.Arc Voltage' },
  starting_arc_time: { ...WELDER, ...DURATION, label: 'weldingNameSpace.Arc Time' },
  off_current: { ...WELDER, ...AMPERES, label: 'weldingNameSpace.Crater Current' },
  off_voltage: { ...WELDER, ...VOLTS, label: 'weldingNameSpace.Crater Voltage' },
  arc_extinguishing_time: { ...WELDER, ...DURATION, label: 'weldingNameSpace.Crater Time' },
  delivery_time: { ...WELDER, ...DURATION, label: 'weldingNameSpace.Gas Pre Post Flow Time' },
  weld_type: {
    ...TRAVEL,
    label: 'weldingNameSpace.Weld Type',
    heading: 'weldingNameSpace.Welding Type',
    choices: ['weldingNameSpace.Horizontal Weld', 'weldingNameSpace.Vertical Weld'],
  },

  weave: {
    ...WEAVE,
    label: 'weldingNameSpace.Weaving Type',
    choices: [
      'weldingNameSpace.Non-Weaving',
      'weldingNameSpace.Sinusoidal',
      'weldingNameSpace.Spiral',
      'weldingNameSpace.Crescent',
      'weldingNameSpace.ZIGdZAG',
      'weldingNameSpace.Triangle',
    ],
  },
  frequency: {
    ...WEAVE,
    label: 'weldingNameSpace.Weaving Frequency',
    quantity: hertz,
    min: 0,
    max: 15,
  },
  amplitude: { ...WEAVE, ...SHORT, label: 'weldingNameSpace.Weaving Amplitude' },
  standing_time: { ...WEAVE, start: -1 },
  left_standing_time: { ...WEAVE, ...DURATION, label: 'weldingNameSpace.Dwell Time Left' },
  right_standing_time: { ...WEAVE, ...DURATION, label: 'weldingNameSpace.Dwell Time Right' },
  hold_distance: { ...WEAVE, ...LONG, label: 'weldingNameSpace.Dwell Distance' },
  angle: { ...WEAVE, label: 'weldingNameSpace.Weaving Angle', quantity: poseAngle },
  direction: {
    ...WEAVE,
    label: 'weldingNameSpace.Weaving Direction',
    choices: ['weldingNameSpace.Upward weaving start', 'weldingNameSpace.Downward weaving start'],
  },

  is_intermittent_welding: {
    ...GAPS,
    label: 'weldingNameSpace.Swith On Intermittent Welding',
    heading: 'weldingNameSpace.Intermittent Welding',
    choices: ['weldingNameSpace.Swith Off', 'weldingNameSpace.Swith On'],
    start: false,
  },
  intermittent_mode: {
    ...GAPS,
    label: 'Mode',
    heading: 'weldingNameSpace.Intermittent Mode',
    choices: [
      'weldingNameSpace.Evenly distributed around the center',
      'weldingNameSpace.Starting from the initiation point',
    ],
    shortChoices: [
      'weldingNameSpace.Evenly distributed around the center2',
      'weldingNameSpace.Starting from the initiation point2',
    ],
  },
  intermittent_weld_length: { ...GAPS, ...SHORT, label: 'weldingNameSpace.Weld length' },
  intermittent_non_weld_length: { ...GAPS, ...SHORT, label: 'weldingNameSpace.Weld gap' },
}

/**
 * Object.keys gives the rows in the order they are written, so moving a row in the table moves it
 * here too.
 */
export const CRAFT_KEYS = Object.keys(CRAFT_FIELDS) as CraftKey[]

/**
 * The cast claims a full set of values even when `keys` is only a part of them; callers have to
 * know which fields they asked for.
 */
const gather = (keys: CraftKey[], valueOf: (key: CraftKey) => unknown) =>
  Object.fromEntries(keys.map((key) => [key, valueOf(key)])) as unknown as CraftValues

/**
 * With `??` a start of false stays false; `||` would turn it into 0.
 */
const startOf = (key: CraftKey) => CRAFT_FIELDS[key].start ?? 0

/** Required fields: nothing can stand in for them. */
export const REQUIRED_KEYS = CRAFT_KEYS.filter(
  (key) => CRAFT_FIELDS[key].group === 'craft_params' && CRAFT_FIELDS[key].quantity,
)

/**
 * Takes a group or a part by the same parameter. No name is used for both, so comparing with each
 * finds just the fields meant: 'motion' gathers speed, weld type, weaving and gaps.
 */
function placedIn(place: CraftField['group' | 'part'], values: CraftValues) {
  const isThere = (key: CraftKey) =>
    CRAFT_FIELDS[key].group === place || CRAFT_FIELDS[key].part === place
  return gather(CRAFT_KEYS.filter(isThere), (key) => values[key])
}

/**
 * All zeros but for `welding_speed` 0.001, `standing_time` -1 and the switch, which is false. It
 * is one shared object, so copy it before editing.
 */
export const NEW_CRAFT: Readonly<CraftValues> = gather(CRAFT_KEYS, startOf)

/** Just the fields of the table. What a craft lacks is as in a new one, unless it is required. */
export function valuesOf(craft: CraftGroups | EditWeldParam) {
  // Only the flat form has `welder`, which tells the two shapes apart.
  const given: Partial<CraftValues> =
    'welder' in craft
      ? { ...craft.welder, ...craft.motion }
      : { ...craft.craft_params, ...craft.weave_params, ...craft.intermittent_params }
  // Going by the table's keys drops whatever has no row. A missing or null `weave` becomes 0, but
  // a missing `current` stays undefined, so that it shows as a gap and not as a real zero.
  return gather(CRAFT_KEYS, (key) =>
    REQUIRED_KEYS.includes(key) ? given[key] : (given[key] ?? startOf(key)),
  )
}

/**
 * `craft_params` comes without `attenuation_ratio` and `spot_weld_time`, which the cast in
 * `gather` hides from the compiler; craftRecord adds them.
 */
export const groupsOf = (values: CraftValues): CraftGroups => ({
  craft_params: placedIn('craft_params', values),
  weave_params: placedIn('weave_params', values),
  intermittent_params: placedIn('intermittent_params', values),
})

/** For a node of a seam. */
export function flatCraft(
  record: CraftGroups & { name: string; uuid?: string; hasDefault?: boolean },
): EditWeldParam {
  const { name, uuid = '', hasDefault = false } = record
  const values = valuesOf(record)
  // Spread last into `motion`, so these win over the record: a `standing_time` of 2 becomes -1,
  // and only the left and right dwell times keep their values.
  const fixed = { attenuation_ratio: 0, spot_weld_time: 0, standing_time: -1 }
  return {
    uuid,
    name,
    hasDefault,
    welder: placedIn('welder', values),
    motion: { ...placedIn('motion', values), ...fixed },
  }
}

/** For the dialog. */
export function craftRecord(flat: EditWeldParam): WeldCraftRecord {
  const { uuid, name, hasDefault } = flat
  // Taken from the flat form directly, as `valuesOf` drops them for want of a row.
  const { attenuation_ratio, spot_weld_time } = flat.motion
  const groups = groupsOf(valuesOf(flat))
  const craft_params = { ...groups.craft_params, attenuation_ratio, spot_weld_time }
  // `craft_params` must follow the groups, or their shorter one would replace it.
  return { uuid, name, hasDefault, ...groups, craft_params }
}

/**
 * Compared with `!==`, so both sides should have come through `valuesOf`: a missing value against
 * a filled-in 0 would count as a change. Frequency and amplitude aren't here, so a stopped weld
 * can go on after an edit of those.
 */
const SHAPING: CraftKey[] = [
  'weave',
  'is_intermittent_welding',
  'intermittent_mode',
  'intermittent_weld_length',
  'intermittent_non_weld_length',
]

/** Whether a weld now takes another way, so that it can't go on from where it was stopped. */
export const changesWay = (before: CraftValues, after: CraftValues) =>
  SHAPING.some((key) => before[key] !== after[key])

/**
 * To radians, for the limits below: 223 degrees become about 3.89, and 1782 about 31.1.
 */
const degrees = (count: number) => (count / 180) * Math.PI

/** What all seams share. None is negative. */
export const MOTION_FIELDS = {
  joint_speed: { label: 'weldingNameSpace.Joint Speed', quantity: angularSpeed, max: degrees(223) },
  tool_speed: { label: 'weldingNameSpace.Tool Speed', quantity: speed, max: 2 },
  joint_acc: {
    label: 'weldingNameSpace.Joint Acceleration',
    quantity: angularAcceleration,
    max: degrees(1782),
  },
  tool_acc: { label: 'weldingNameSpace.Tool Acceleration', quantity: acceleration, max: 10 },
  offset_distance: { label: 'weldingNameSpace.Offset Distance', quantity: length, max: 1 },
  blend_radius: { label: 'weldingNameSpace.Blend Radius', quantity: length, max: 1 },
} satisfies Record<keyof WeldMotionParams, { label: TextKey; quantity: Quantity; max: number }>
