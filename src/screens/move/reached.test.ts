/*
 * Checks how near the tool must be to count as arrived, with offsets on both sides of the limits.
 */
import { expect, test } from 'vitest'
import type { Units } from '@/shared/formats/units'
import { isAtPose } from './reached'

const TARGET = [0.4, -0.1, 0.3, Math.PI, 0, 0.5]
const metric: Units = { system: 'METRIC', angle: 'angle' }
const off = (change: number[]) => TARGET.map((value, i) => value + change[i])

// The limit is 0.02 mm in metric but 0.02 in, or 0.508 mm, in inches, so 0.1 mm fails only in
// metric. For turns it is 0.1°, about 0.001745 rad, or 0.002 rad when radians are shown.
test.each<[string, number[], Units, boolean]>([
  ['there', TARGET, metric, true],
  ['there, its angles written otherwise', [0.4, -0.1, 0.3, -Math.PI, 0, 0.5], metric, true],
  ['0.019 mm beside', off([0.000019, 0, 0, 0, 0, 0]), metric, true],
  ['0.1 mm beside', off([0, 0.0001, 0, 0, 0, 0]), metric, false],
  [
    '0.1 mm beside, in inches',
    off([0, 0.0001, 0, 0, 0, 0]),
    { ...metric, system: 'IMPERIAL' },
    true,
  ],
  ['turned by 0.09°', off([0, 0, 0, 0, 0, 0.00157]), metric, true],
  ['turned by 0.11°', off([0, 0, 0, 0, 0, 0.00192]), metric, false],
  ['turned by 0.0019 rad', off([0, 0, 0, 0, 0, 0.0019]), { ...metric, angle: 'radian' }, true],
])('%s', (_name, tool, units, isThere) => expect(isAtPose(tool, TARGET, units)).toBe(isThere))
