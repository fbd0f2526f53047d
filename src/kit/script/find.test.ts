/*
 * Pins down how a script is searched: `findAll` by exact characters, `findLine` with blanks
 * ignored.
 */
import { expect, test } from 'vitest'
import { findAll, findLine } from './find'

test('a text is found letter for letter', () => {
  const script = 'Sleep(1)\nsleep(1.5)\nSLEEP'
  const found = (text: string, isCaseSensitive?: boolean) =>
    findAll(script, text, isCaseSensitive).map(({ from, to }) => script.slice(from, to))
  expect(found('sleep')).toEqual(['Sleep', 'sleep', 'SLEEP'])
  expect(found('SLEEP', true)).toEqual(['SLEEP'])
  // Unescaped, the open bracket would make the pattern invalid.
  expect(found('(1.')).toEqual(['(1.'])
  expect(found('1)\nsl')).toEqual(['1)\nsl'])
  expect([found(' '), found('wait')]).toEqual([[], []])
})

test('the line of a program node is found by its label', () => {
  const script = 'function f()\n  setLabel( 13, "Move")\n  setLabel( 3 , "Wait")\nend'
  // Without its blanks the last label reads `setLabel(3,`, which `setLabel(13,` doesn't contain.
  expect(findLine(script, 'setLabel(3,')).toBe(2)
  expect(findLine(script, 'setLabel(4,')).toBeUndefined()
})
