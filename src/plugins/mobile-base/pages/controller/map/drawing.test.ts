/*
 * Follows map data from metres to drawn pixels and back, through the fit, the zoom, path outlines,
 * arrowheads, areas and laser points. The cases share one grid, one fit and two stations, so a
 * change to any of these shifts the expected numbers throughout.
 */
import { expect, test } from 'vitest'
import type { AgvMapPath, AgvMapStation } from '@/shared/wire/mobile-base'
import { fitMap, NO_ZOOM, toPixels, visualToPhysical, zoomed } from './coordinates'
import { drawnArea, drawnLaserPoints, drawnPaths } from './drawing'

const at = (x: number, y: number) => ({ x, y })
// 10 m by 5 m, at 40 px a metre, with 100 px free at either side.
const grid = { width: 200, height: 100, resolution: 0.05, origin: at(0, -1) }
/**
 * The scale is min(600 / 200, 200 / 100) = 2, so the picture is 400 by 200 px, and 2 / 0.05 gives
 * 40 px a metre.
 */
const fit = fitMap(grid, grid, { width: 600, height: 200 })

test('the map lies in the middle with its y axis up, and a pixel leads back to its point at any zoom', () => {
  expect([at(0, -1), at(10, 4)].map((point) => toPixels(fit, point))).toEqual([
    at(100, 200),
    at(500, 0),
  ])

  // The first step gives k 3 at (-100, -140), the second k 4.5 at (-245, -200).
  const zoom = zoomed(zoomed(NO_ZOOM, 3, at(50, 70)), 1.5, at(10, 10), at(-80, 25))
  const { x, y } = toPixels(fit, at(2.5, 1.25))
  const back = visualToPhysical(fit, zoom, at(x * zoom.k + zoom.x, y * zoom.k + zoom.y))
  expect(back).toEqual(at(expect.closeTo(2.5), expect.closeTo(1.25)))
  // From k 4.5 these factors would give 4500 and 0.0045; both are clamped.
  expect([1000, 0.001].map((factor) => zoomed(zoom, factor, at(0, 0)).k)).toEqual([10, 0.25])
})

/**
 * They lie at (100, 160) and (300, 160) in pixels.
 */
const stations = [0, 5].map((x, i) => ({ id: 'ab'[i], pose: { x, y: 0, yaw: 0 } }) as AgvMapStation)
const path = (more: Partial<AgvMapPath>) => ({
  id: '',
  shape: 'LINE',
  startStationId: 'a',
  endStationId: 'b',
  direction: 2,
  ...more,
})
const draw = (...paths: Partial<AgvMapPath>[]) =>
  drawnPaths(fit, { stations, paths: paths.map(path) })
const BACK = { startStationId: 'b', endStationId: 'a' }
const bends = [at(1, 1), at(2, 1), at(3, 1)]

// Three control points make a polygon of five, for which there is no single SVG command, so the
// curve is sampled. The expected middle is its point at one half: x = (100 + 4 · 140 + 6 · 180 + 4
// · 220 + 300) / 16 = 182.5.
test.each([
  [{ controlPoints: bends }, 'M100,160L300,160'],
  [{ useDirection: true, controlPoints: bends.slice(0, 1) }, 'M100,160Q140,120 300,160'],
  [{ shape: 'BEZIER', controlPoints: bends.slice(0, 2) }, 'M100,160C140,120 180,120 300,160'],
  [
    { shape: 'BEZIER', controlPoints: bends },
    expect.stringMatching(/^M100,160L(\S+ ){499}182.5,125 (\S+ ){499}300,160$/),
  ],
  [{ shape: 'ARC' }, 'M100,160L300,160'],
  [{ shape: 'SPIRAL' }, undefined],
  [{ endStationId: 'gone' }, undefined],
])('the outline of %j', (one, outline) => expect(draw(one)[0]?.outline).toEqual(outline))

test('arrowheads follow the direction; a pair of one shape has none, and each keeps to its left', () => {
  const arrows = (...paths: Partial<AgvMapPath>[]) =>
    draw(...paths).map(
      ({ hasArrowAtStart, hasArrowAtEnd }) =>
        `${hasArrowAtStart ? '<' : ''}-${hasArrowAtEnd ? '>' : ''}`,
    )
  expect(arrows(...[0, 1, 2, 7].map((direction) => ({ direction })))).toEqual([
    '<->',
    '<-',
    '->',
    '-',
  ])
  expect(arrows({}, BACK, { ...BACK, shape: 'ARC' })).toEqual(['-', '-', '->'])
  // The pixel y axis points down, so -3 is left of a path that runs to the right. A path from a
  // station to itself is its own reverse, but has no length to derive a shift from.
  expect(draw({}, BACK, { endStationId: 'a' }).map(({ shift }) => shift?.y)).toEqual([
    -3,
    3,
    undefined,
  ])
})

test('a round area goes through its three vertices, and a laser point needs both values', () => {
  const disc = (...vertex: ReturnType<typeof at>[]) =>
    drawnArea(fit, { type: 'OBSTACLE', shape: 'CIRCLE', vertex })?.attributes
  const [cx, cy, r] = [100, 160, 40].map((pixels) => expect.closeTo(pixels))
  expect(disc(at(1, 0), at(0.6, 0.8), at(-1, 0))).toMatchObject({ cx, cy, r })
  // Vertices on one line define no circle.
  expect(disc(at(0, 0), at(1, 1), at(2, 2))).toBeUndefined()
  expect(drawnLaserPoints(fit, [{ x: 1, y: null }, { x: 1 }, at(0, 0)])).toEqual([at(100, 160)])
})
