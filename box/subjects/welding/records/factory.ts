/*
 * Builds the ready-made crafts, a multi-pass set and motion parameters. Each craft is FILLET with
 * its own values laid over it, and FILLET in turn overrides NEW_CRAFT, so a field given in neither
 * comes from there. The passes of the set name their crafts, so a craft renamed here must be
 * renamed there too.
 */
import { groupsOf, NEW_CRAFT, type CraftValues } from '@/plugins/welding/crafts/fields'
import type { WeldCraftRecord, WeldMotionParams } from '@/shared/wire/welding-crafts'
import type { StoredSet } from './sets'

/** Fixed, so that the example jobs can refer to them. */
const uuid = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`

const FILLET: CraftValues = {
  ...NEW_CRAFT,
  plate_thickness: 0.004,
  welding_speed: 0.01,
  current: 160_000,
  voltage: 20,
  arc_current: 180_000,
  arc_voltage: 21,
  starting_arc_time: 0.3,
  off_current: 110_000,
  off_voltage: 17,
  arc_extinguishing_time: 0.4,
  delivery_time: 0.5,
}

/**
 * Number 1 becomes the default, and its uuid ends in 000000000001. A value in own replaces that of
 * FILLET: Weave 8 mm has a welding_speed of 0.005 instead of 0.01.
 */
const craft = (number: number, name: string, own: Partial<CraftValues>): WeldCraftRecord => ({
  uuid: uuid(number),
  name,
  hasDefault: number === 1,
  ...groupsOf({ ...FILLET, ...own }),
})

export const FACTORY_CRAFTS = [
  craft(1, 'Fillet 4 mm', {}),
  craft(2, 'Weave 8 mm', {
    plate_thickness: 0.008,
    welding_speed: 0.005,
    current: 140_000,
    voltage: 19,
    weld_type: 1,
    weave: 1,
    frequency: 1.5,
    amplitude: 0.003,
    left_standing_time: 0.1,
    right_standing_time: 0.1,
  }),
  craft(3, 'Stitch 2 mm', {
    plate_thickness: 0.002,
    welding_speed: 0.012,
    current: 100_000,
    voltage: 17.5,
    is_intermittent_welding: true,
    intermittent_weld_length: 0.03,
    intermittent_non_weld_length: 0.02,
  }),
]

/**
 * In rad: 10 degrees, as 180 / 18 = 10.
 */
const TILT = Math.PI / 18

/**
 * The number 11 keeps clear of the crafts' 1 to 3, as both kinds take their uuid from one
 * function.
 */
export const FACTORY_SETS: StoredSet[] = [
  {
    uuid: uuid(11),
    name: 'Three passes',
    hasDefault: true,
    radius: 0.02,
    weld_type: 1,
    passes: [
      { id: 1, y: 0, z: 0, a: 0, b: 0, craft_name: 'Fillet 4 mm', enable: true },
      { id: 2, y: 0.004, z: 0.001, a: TILT, b: 0, craft_name: 'Fillet 4 mm', enable: true },
      { id: 3, y: 0.001, z: 0.004, a: -TILT, b: 0, craft_name: 'Weave 8 mm', enable: true },
    ],
  },
]

export const FACTORY_MOTION: WeldMotionParams = {
  joint_speed: Math.PI / 3,
  tool_speed: 0.25,
  joint_acc: Math.PI / 2,
  tool_acc: 1.2,
  offset_distance: 0.02,
  blend_radius: 0.002,
}
