/*
 * Checks the way of a value from SI to what people see and type, and back again. The first table
 * covers the text in the box and in the keyboard, the next two tests the bounds and the rule for
 * whole numbers, and the last table the reading of a typed number.
 */
import { expect, test } from 'vitest'
import { angle, length, mass, speed, withDigits, type Units } from '@/shared/formats/units'
import { quantityEntry, type QuantityRules } from './quantity'

const metric: Units = { system: 'METRIC', angle: 'angle' }
const imperial: Units = { system: 'IMPERIAL', angle: 'angle' }

// Box and keyboard differ only with `typing`, where the box rounds to 123.46 and the keyboard
// starts from 123.4567. The last row shows that a tiny number is written out, not as 1e-7.
test.each<[QuantityRules, Units, number, string, string]>([
  [{ quantity: length }, metric, 0.12345, '123.45 mm', '123.45'],
  [{ quantity: length }, imperial, 0.0254, '1.00 in', '1.00'],
  [{ quantity: length, allDigits: true }, metric, 0.07, '70 mm', '70'],
  [{ quantity: length, allDigits: 'typing' }, metric, 0.1234567, '123.46 mm', '123.4567'],
  [{ quantity: withDigits(mass, 3) }, metric, 1.5, '1.500 Kg', '1.500'],
  [{}, imperial, 502, '502 ', '502'],
  [{}, metric, 1e-7, '0.0000001 ', '0.0000001'],
])('%o shows %o %d as "%s" and starts from "%s"', (rules, units, si, shown, start) => {
  const entry = quantityEntry(rules, units)
  expect(`${entry.show(si)} ${entry.unit}`).toBe(shown)
  expect(entry.start(si)).toBe(start)
})

// A bound is rounded like the value: 0.5 becomes 19.69 in the imperial unit. One that is not given
// stays `undefined`.
test('the bounds follow the unit', () => {
  const rules = { quantity: speed, min: 0, max: 0.5 }
  expect(quantityEntry(rules, metric)).toMatchObject({ min: 0, max: 500 })
  expect(quantityEntry(rules, imperial)).toMatchObject({ min: 0, max: 19.69 })
  expect(quantityEntry({ min: 0.0001 }, metric)).toMatchObject({ min: 0.0001, max: undefined })
})

// The shown unit decides, not the system: the angle's is the same in both, so it still asks for
// whole numbers, while an imperial length doesn't.
test('whole numbers are asked for where the metric unit is shown', () => {
  const asks = (units: Units) =>
    [length, angle, undefined].map(
      (quantity) => quantityEntry({ quantity, onlyInteger: true }, units).onlyInteger,
    )
  expect([asks(metric), asks(imperial)]).toEqual([
    [true, true, true],
    [false, true, true],
  ])
})

// 0.012701 is shown as 0.50 in inches. Typing 0.5 therefore counts as no change and gives back the
// exact value, not 0.0127. In the same way 19.69 gives back the bound 0.5 itself, so rounding
// can't push it outside.
test.each<[string, QuantityRules, number, number | undefined, number]>([
  ['reads the unit', { quantity: angle }, 180, 0, Math.PI],
  ['keeps a value that was only looked at', { quantity: length }, 0.5, 0.012701, 0.012701],
  ['takes a rounded bound for the bound', { quantity: speed, max: 0.5 }, 19.69, 0, 0.5],
  ['rounds', { round: 1 }, 12.34, 0, 12.3],
  ['reads a first value', {}, 5, undefined, 5],
])('%s', (_, rules, typed, before, si) => {
  expect(quantityEntry(rules, imperial).read(typed, before)).toBe(si)
})
