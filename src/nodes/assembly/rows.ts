/*
 * Builds the rows of the assembly form as plain data: each names a numeric setting and has either
 * the options of a select or the rules of a number. Both functions start with the select of the
 * path and then add the rows of the path that is set, so the list has to be built again when that
 * changes. The captions are translated at each call.
 */
import type { Option } from '@/kit/controls/options'
import type { NumberRules } from '@/kit/keyboard/number'
import type { QuantityRules } from '@/kit/keyboard/quantity'
import { DEGREE } from '@/shared/formats/numbers'
import { asHeld, force, length, poseAngle, withDigits } from '@/shared/formats/units'
import { t } from '@/texts'
import { PATHS, SPIRAL, SWING, WAVE, type Settings } from './kind'

/**
 * Settings that aren't numbers map to never, which drops out of the union. So a row for
 * `insert_max_depth_flag` or for one of the scales doesn't compile.
 */
type NumberName = {
  [Name in keyof Settings]: Settings[Name] extends number ? Name : never
}[keyof Settings]

/** A select, or else a number. */
export interface Row {
  field: NumberName
  caption: string
  options?: Option<number>[]
  rules?: QuantityRules & NumberRules
}

const tenths = withDigits(asHeld(''), 1)

/**
 * The bounds are in m, as the settings are held: 0.001 is 1 mm.
 */
export const WHOLE_LENGTH = { quantity: length, min: 0.001, max: 1, onlyInteger: true }
/**
 * The same bounds as in `shapes` of patterns.ts. A wider range here would let the operator enter
 * 12 and still get 10 shapes.
 */
const COUNT = { min: 1, max: 10, onlyInteger: true }
const FACTOR = { min: 0.1, max: 5 }

const number = (field: NumberName, caption: string, rules: Row['rules']): Row => ({
  field,
  caption,
  rules,
})
const select = (field: NumberName, caption: string, labels: [number, string][]): Row => ({
  field,
  caption,
  options: labels.map(([value, label]) => ({ value, label })),
})
/**
 * The signs are those of `sense` in patterns.ts, where they multiply the angle.
 */
const sense = (field: NumberName) =>
  select(field, t('Direction'), [
    [-1, t('Clockwise')],
    [1, t('Counter-clockwise')],
  ])

/** `strongest`: the force bound, in N. */
export function searchRows(v: Settings, strongest: number): Row[] {
  // Keyed by the numbers of a search, where 4 is the wave.
  const ofPath: Record<number, Row[]> = {
    [SPIRAL]: [
      number('hole_search_spiral_radius', t('Search Radius'), {
        quantity: length,
        min: 0.001,
        max: 1,
      }),
      number('hole_search_spiral_density', t('Shape Count'), COUNT),
      sense('hole_search_spiral_direction'),
    ],
    [WAVE]: [
      number('hole_search_wavez_hold_distance', t('Rectangle Length'), {
        quantity: length,
        min: 0.005,
        max: 1,
      }),
      number('hole_search_wavez_direction', t('Start Direction'), {
        quantity: poseAngle,
        min: -Math.PI,
        max: Math.PI,
      }),
      number('hole_search_wavez_step', t('Shape Count'), COUNT),
    ],
  }
  // The planes are numbered from 1, so the index is raised by one: xy is 1, xz 2, yz 3. A path
  // without an entry adds no rows, and the select above remains to choose another.
  return [
    select('hole_search_traj_type', t('Search Trajectory'), [
      [SPIRAL, t('Spiral')],
      [WAVE, t('Wave (Z)')],
    ]),
    select(
      'hole_search_plane',
      t('Search Plane'),
      ['xy', 'xz', 'yz'].map((axes, i) => [i + 1, `${t('Plane')} (${axes})`]),
    ),
    ...(ofPath[v.hole_search_traj_type] ?? []),
    number('hole_search_guide_force', t('Contact Force'), {
      quantity: force,
      min: 1,
      max: strongest,
    }),
    number('hole_search_guide_speed', t('Speed Factor'), { ...FACTOR, quantity: tenths, round: 1 }),
  ]
}

/** The maximum distance has a check box, and stands apart. */
export function insertionRows(v: Settings, strongest: number): Row[] {
  // Here 4 is the swing. Adaptive has no entry, so it leaves only the select and the guide force.
  // The swing's angle is bounded in `DEGREE`s, from 1 to 30, around its default of 5.
  const ofPath: Record<number, Row[]> = {
    [SPIRAL]: [
      sense('insert_spiral_direction'),
      number('insert_radius', t('Start Radius'), WHOLE_LENGTH),
      number('insert_spiral', t('Stop Radius'), WHOLE_LENGTH),
      number('insert_spiral_speed_scale', t('Speed Factor'), FACTOR),
    ],
    [SWING]: [
      select('insert_sway_direction', t('Direction'), [
        [4, 'RX'],
        [5, 'RY'],
      ]),
      number('insert_amplitude', t('Angle'), {
        quantity: poseAngle,
        min: DEGREE,
        max: 30 * DEGREE,
      }),
      number('insert_sway_speed_scale', t('Speed Factor'), FACTOR),
    ],
  }
  // Object keys are strings, hence `Number`. Keys that are whole numbers come in ascending order,
  // so the select shows 0, 3, 4: adaptive, spiral, swing. The guide force may be 0, which is its
  // default, while the contact force of a search starts at 1 N.
  return [
    select(
      'insert_guide_traj_type',
      t('Adjust Trajectory'),
      Object.entries(PATHS).map(([value, label]) => [Number(value), t(label)]),
    ),
    ...(ofPath[v.insert_guide_traj_type] ?? []),
    number('insert_guide_force', t('Guide Force'), { quantity: force, min: 0, max: strongest }),
  ]
}
