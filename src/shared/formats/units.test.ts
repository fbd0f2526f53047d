/*
 * Checks each listed quantity in both unit systems: an SI value is shown with its unit, then
 * converted there and back. Typed text is tested separately, including text that must give NaN.
 */
import { expect, test } from 'vitest'
import * as units from './units'

const metric: units.Units = { system: 'METRIC', angle: 'angle' }
/**
 * The radian choice reaches only `poseAngle`; `angle` shows degrees under both choices.
 */
const imperial: units.Units = { system: 'IMPERIAL', angle: 'radian' }

test.each([
  ['length', 0.1, '100.00 mm', '3.94 in'],
  ['speed', 0.25, '250.00 mm/s', '9.84 in/s'],
  ['acceleration', 2.54, '2540.00 mm/s²', '100.00 in/s²'],
  ['angle', Math.PI, '180.00 °', '180.00 °'],
  ['poseAngle', Math.PI, '180.00 °', '3.14 rad'],
  ['current', 1500, '1.50 A', '1.50 A'],
  ['force', 44.5, '44.50 N', '10.00 lbf'],
  ['torque', 100, '100.00 N·m', '73.76 lb·ft'],
  ['mass', 5, '5.00 Kg', '11.02 lb'],
  ['momentum', 1, '1.00 Kg m/s', '86.80 lb in/s'],
  ['pressure', 6894.76, '6.89 kPa', '1.00 psi'],
  ['millisecond', 0.5, '500.00 ms', '500.00 ms'],
  ['fraction', 0.3, '30 %', '30 %'],
  ['angle', -0.00001, '0.00 °', '0.00 °'],
] as const)('%s of %d shows in both systems and is read back', (name, si, inMetric, inImperial) => {
  const quantity = units[name]
  for (const [choice, expected] of [
    [metric, inMetric],
    [imperial, inImperial],
  ] as const) {
    const { unit, toShown, toSi } = quantity(choice)
    expect(`${units.show(si, quantity, choice)} ${unit}`).toBe(expected)
    // Dividing by `si` makes this a relative error, so one tolerance fits 0.1 and 6894.76 alike;
    // `si` must not be 0.
    expect(toSi(toShown(si)) / si).toBeCloseTo(1, 5) // the pound-force and the foot-pound are rounded
  }
})

test('typed text becomes SI, anything else is no number', () => {
  expect(units.parseQuantity('100', units.length, metric)).toBe(0.1)
  expect(units.parseQuantity('90', units.angle, metric)).toBe(Math.PI / 2)
  // `Number(' ')` would be 0, so blank text has to be caught before the conversion.
  expect(units.parseQuantity(' ', units.mass, metric)).toBeNaN()
  expect(units.parseQuantity('1..2', units.mass, metric)).toBeNaN()
})
