/*
 * Follows an open list through two updates in a row, then checks that plain values, the empty
 * string among them, match by value.
 */
import { expect, test } from 'vitest'
import { inPlace, listOptions } from './options'

test('the entries of an open list keep their places while others come and go', () => {
  const told = (...names: string[]) =>
    listOptions(names.map((name) => ({ value: { name }, label: name })))
  const look = (options: ReturnType<typeof told>) =>
    options.map(({ label, disabled }) => label + (disabled ? ' off' : '')).join()
  // `c` is gone but keeps its place, off; `a` is new, so it goes last.
  const later = inPlace(told('b', 'c', 'd'), told('a', 'b', 'd'))
  expect(look(later)).toBe('b,c off,d,a')
  expect(look(inPlace(later, told('a', 'b', 'c', 'd')))).toBe('b,c,d,a')
  expect(inPlace(listOptions(['', 1]), listOptions([1, 2, ''])).map(({ value }) => value)).toEqual([
    '',
    1,
    2,
  ])
})
