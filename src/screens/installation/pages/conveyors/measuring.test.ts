/*
 * Checks how edges are gathered from a changing input, and how a taught point is compared with the
 * others. The counts fall along the belt, so a length must come out positive in that direction
 * too.
 */
import { expect, test } from 'vitest'
import { clashOf, withEdge, withoutLoneEdge, workpieceCountOf, type Edges } from './measuring'

// The level changes at the counts 0, -100, -200 … A blank: nothing is seen for a while.
test.each<[0 | 1 | '', string, number | undefined, number | undefined]>([
  [0, '10', 0, 100],
  [0, '010', -100, 100],
  [0, '1010', 0, 300],
  [1, '10', -100, undefined],
  ['', '01', 0, 100],
  [0, '1 10', -200, 100],
  [0, '10 ', 0, 100],
])('polarity %j, levels %s: it came at %s and is %s long', (polarity, levels, leading, length) => {
  // For "1010" with polarity 0 the workpiece comes at 0, and the trailing edge moves from -100 to
  // -300, which makes it 300 long.
  const edges = [...levels].reduce<Edges>(
    (before, level, place) =>
      level === ' '
        ? withoutLoneEdge(before)
        : withEdge(before, level === '1', polarity, 0 - 100 * place),
    {},
  )
  expect([edges.leading, workpieceCountOf(edges)]).toEqual([leading, length])
})

test('a point may repeat neither the place nor the count of another, but its own', () => {
  const at = (y: number, count: number) => ({ pose: [0.4, y, 0.2, 0, 0, 0], joints: [], count })
  const points = [at(0, 0), at(0.1, 800)]
  // 0.100005 is 0.000005 m away from 0.1, within the tolerance of 0.00001 m.
  expect(clashOf(points, 2, at(0.100005, 900))).toEqual({ shares: 'place', other: 1 })
  expect(clashOf(points, 2, at(0.2, 0))).toEqual({ shares: 'count' })
  expect(clashOf(points, 1, at(0.1, 800))).toBeUndefined()
})
