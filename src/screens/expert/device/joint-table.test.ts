import { expect, test } from 'vitest'
import { jointRows } from './joint-table'

const thresholds = `[${Array.from({ length: 18 }, (_, place) => place + 1).join(', ')}]`
const texts = ['a, b', '', '1,2', thresholds]

test.each([
  [texts, true, ['a b', '-- --', '1 2', '1 2 3 4 5 6', '7 8 9 10 11 12', '13 14 15 16 17 18']],
  [texts, false, ['a b', '-- --', '? ?', '? ?', '? ?', '? ?']],
  [[], true, ['', '', '', '', '', '']],
])('the rows of %j, with power: %s', (told, hasPower, rows) => {
  expect(jointRows(told, 2, hasPower).map(({ cells }) => cells.join(' '))).toEqual(rows)
})
