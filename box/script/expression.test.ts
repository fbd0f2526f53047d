/*
 * Pins which texts count as one expression and how they read in Lua. `expr` makes tokens of a
 * text, and `naming` renders a picked name together with its kind, so the expected Lua shows which
 * words were taken for names.
 */
import { expect, test } from 'vitest'
import { nameToken, typedToken } from '@/shared/program/expression'
import { expr } from '../examples/build'
import { expressionOf, statementsOf } from './expression'
import type { Naming } from './words'

const naming: Naming = ({ tagName, value }) => `${tagName}(${value})`

test.each([
  ['$a≥1 and @DI00≤-2', 'Variable(a) >= 1 and Io(DI00) <= -2'],
  ['a or b xor c == 1 and d or e', 'xor(a or b, c == 1 and d) or e'],
  ['f(a xor b, {x = 1, [2] = 3; 4})[1].y', 'f(xor(a, b), {x = 1, [2] = 3, 4})[1].y'],
  ['"≥ xor $a" .. \'--\' -- why', '"≥ xor a" .. \'--\''],
  ['- -1 ≠ 计数', '- - 1 ~= Variable(计数)'],
  ['s:len() > 0x1F + 1e-3', 's:len() > 0x1F + 1e-3'],
])('%s is one expression', (text, lua) => {
  expect(expressionOf(expr(text), naming)).toBe(lua)
})

test('anything but exactly one expression is none', () => {
  const texts = ['', 'a b', 'a, b', 'a = 1', 'a != 1', '(a', '1) sleep(9', '1 end', '"a', '"\\q"']
  // The last text opens 5000 brackets. The reader gives up at a depth of 60 and reports a misfit,
  // instead of exhausting the stack.
  texts.push('1 --[[', '1..2', '$a$b', 't.$a', 'function() end', '...', '('.repeat(5000))
  expect(texts.filter((text) => expressionOf(expr(text), naming))).toEqual([])
})

test('a name within quotes ends none', () => {
  const tokens = [typedToken("'"), nameToken('Variable', `a'"b`), typedToken("'")]
  // Both quotes of the name are escaped, the double one as `\034`, its decimal code in Lua.
  expect(expressionOf(tokens, naming)).toBe(String.raw`'a\'\034b'`)
})

test('a line of script has its expressions translated', () => {
  expect(statementsOf(expr('if $a ≥ 1 then x = y xor @DI00 end'), naming)).toBe(
    'if Variable(a) >= 1 then x = xor(y, Io(DI00)) end',
  )
})

test('typed names count as picked ones: whole, outside quotes, and neither keys nor functions', () => {
  // "Door open" must win over "Door" although it is listed later, and `Doors` must match neither.
  // "end" is a keyword of Lua that can still be a name when it is known.
  const known = [
    nameToken('Io', 'Door'),
    nameToken('Io', 'Door open'),
    nameToken('Variable', 'end'),
  ]
  const lua = (text: string) => expressionOf(expr(text), naming, known)
  expect(lua('Door open == Doors.."Door"..Door')).toBe(
    'Io(Door open) == Doors .. "Door" .. Io(Door)',
  )
  expect(lua('end > a.Door + Door(1)')).toBe('Variable(end) > a.Door + Door(1)')
  expect(lua('f{Door = Door}')).toBe('f{Door = Io(Door)}')
  expect(lua('"@a"..Door -- isn\'t')).toBe('"a" .. Io(Door)')
})
