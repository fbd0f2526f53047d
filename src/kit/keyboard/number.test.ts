/*
 * Puts number texts through the keyboard's rules, first key by key and then as finished entries.
 * The first table presses one key with the caret at the end. The second presses keys over a fully
 * selected text, each on the entry that the key before it left. The third asks what is wrong with
 * a whole text, where `undefined` means nothing.
 */
import { expect, test } from 'vitest'
import { caretAtEnd } from './edit'
import { disabledKeys, numberFault, pressNumber, type NumberRules } from './number'

test.each<[string, string, NumberRules, string]>([
  ['1', '2', {}, '12'],
  ['1.5', '.', {}, '1.5'],
  ['12', 'sign', {}, '-12'],
  ['-12', 'sign', {}, '12'],
  ['', 'sign', {}, '-'],
  ['-', 'sign', {}, ''],
  ['12', 'delete', {}, '1'],
  ['12', 'clear', {}, ''],
  ['0'.repeat(15), '1', { binaryMode: true }, '0'.repeat(15) + '1'],
  ['0'.repeat(16), '1', { binaryMode: true }, '0'.repeat(16)],
  ['0101', '1', { binaryMode: true, binaryMaxLength: 4 }, '0101'],
])('"%s" and the key %s with %o give "%s"', (text, key, rules, typed) => {
  expect(pressNumber(caretAtEnd(text), key, rules).text).toBe(typed)
})

// What is selected doesn't count: "0101" is full at 4 digits, yet the key 1 replaces it, and
// "5.00" takes a new point.
test.each<[string, string[], NumberRules, string]>([
  ['5.00', ['.', '5'], {}, '.5'],
  ['5.00', ['sign', '3'], {}, '-3'],
  ['0101', ['1'], { binaryMode: true, binaryMaxLength: 4 }, '1'],
])('"%s" is selected: the keys %j with %o give "%s"', (text, keys, rules, typed) => {
  const selected = { text, from: 0, to: text.length }
  expect(keys.reduce((entry, key) => pressNumber(entry, key, rules), selected).text).toBe(typed)
})

const range = 'Error: The value is between 1 and 99。'
/**
 * Both flags are needed: with `onlyDouble` alone, 3 passes.
 */
const even = { onlyInteger: true, onlyDouble: true }
/**
 * 7 lies within 1 to 99, so it gets past the bounds to this check, which comes last.
 */
const taken = (number: number) => (number === 7 ? 'taken' : undefined)

// An empty text counts as 0 and so falls below 1. A lone "-" becomes NaN, which is neither below
// nor above a bound, and passes. With only `min` given no bound is checked, so -5 passes too.
test.each<[string, NumberRules, string | undefined]>([
  ['0', { min: 1, max: 99 }, range],
  ['100', { min: 1, max: 99 }, range],
  ['5', { min: 1, max: 99 }, undefined],
  ['', { min: 1, max: 99 }, range],
  ['-', { min: 1, max: 99 }, undefined],
  ['-5', { min: 0 }, undefined],
  ['3', even, 'Please enter an even number'],
  ['4', even, undefined],
  ['', even, undefined],
  ['3', { onlyDouble: true }, undefined],
  ['7', { min: 1, max: 99, check: taken }, 'taken'],
  ['1.5', { onlyInteger: true }, 'Please enter a whole number'],
  ['5.00', { onlyInteger: true, onlyPositive: true }, undefined],
  ['-5', { min: 0, onlyPositive: true }, 'Please enter a number without a sign'],
  ['102', { binaryMode: true }, 'Please enter at most 16 digits, each 0 or 1'],
  ['0'.repeat(17), { binaryMode: true }, 'Please enter at most 16 digits, each 0 or 1'],
])('"%s" with %o: %s', (text, rules, fault) => {
  expect(numberFault(text, rules)).toBe(fault)
})

test('keys that do nothing are known', () => {
  expect(disabledKeys({ onlyInteger: true, onlyPositive: true })).toEqual(['.', 'sign'])
  expect(disabledKeys({ binaryMode: true }).join('')).toBe('23456789.')
})
