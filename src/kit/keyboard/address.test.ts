/*
 * Checks how typed addresses are filled up to four parts, and how a digit is held within 255.
 */
import { expect, test } from 'vitest'
import { addressOf, partsOf, typeDigit } from './address'
import { caretAtEnd } from './edit'

test.each([
  ['192.168.0.7', '192.168.0.7'],
  ['192.168.1', '192.168.1.0'],
  ['192.168..5', '192.168.0.5'],
  ['10.0.0.1.9', '10.0.0.1'],
  ['...', ''],
  ['', ''],
])('the parts of "%s" give "%s"', (address, whole) => {
  expect(addressOf(partsOf(address))).toBe(whole)
})

test.each([
  ['19', '2', '192'],
  ['25', '6', '255'],
  ['192', '1', '255'],
  ['1', '0', '10'],
  ['', '0', '0'],
])('in a part with "%s" the digit %s gives "%s"', (part, digit, typed) => {
  expect(typeDigit(caretAtEnd(part), digit).text).toBe(typed)
})
