/*
 * Checks in millimetres where shiftedByPass puts the stations of a level path for a pass 5 mm to
 * its side: at a corner, on either side of the seam, and where a line runs into an arc.
 */
import { expect, test } from 'vitest'
import { setNodePathIndex } from '@/plugins/welding/seams/paths'
import { at, PLAIN } from '../../../examples/build-jobs'
import { shiftedByPass } from './segments'

type Point = [kind: 'line' | 'arc', x: number, y: number]

const CORNER: Point[] = [
  ['line', 400, 0],
  ['line', 400, 100],
  ['line', 500, 100],
]
/**
 * The line's end and the arc's start share a place, so the segment between them gives no heading.
 * The arc about 430, 100 grows from a radius of 30 to 35.
 */
const HALF_CIRCLE: Point[] = [
  ['line', 400, 0],
  ['line', 400, 100],
  ['arc', 400, 100],
  ['arc', 430, 130],
  ['arc', 460, 100],
]

test.each<[string, Point[], number[] | undefined, string]>([
  ['a corner keeps its distance on both sides', CORNER, undefined, '395 0, 395 105, 500 105'],
  ['the P point chooses the side', CORNER, [1, 0, 0], '405 0, 405 95, 500 95'],
  ['an arc keeps its centre', HALF_CIRCLE, undefined, '395 0, 395 100, 395 100, 430 135, 465 100'],
])('a pass 5 mm aside: %s', (_, points, outward, expected) => {
  const nodes = setNodePathIndex(points.map(([kind, x, y]) => at(kind, [x / 1000, y / 1000, 0.2])))
  const stations = nodes.map((node, index) => ({
    node: { ...node, line: index + 1 },
    pose: node.tcpPose,
  }))
  const pass = { y: 0.005, z: 0, a: 0, b: 0, craft: PLAIN, radius: 0, isBackwards: false, outward }
  const places = shiftedByPass(stations, pass).map(({ pose: [x, y] }) =>
    [x, y].map((value) => Math.round(1000 * value)).join(' '),
  )
  expect(places.join(', ')).toBe(expected)
})
