/*
 * Checks how a program's waypoints become stops, how stops become lines, and how lines become
 * overlays. The fixtures encode a waypoint by its x, so that results can be told apart by one
 * number. A fake controller puts its answers at y = 9, far from the straight way, which shows when
 * a line went through it.
 */
import { expect, test, vi } from 'vitest'
import { pathOverlays, trajectoryPath } from './overlays'
import { linesOf, stopsOf, type Stop, type WaypointNode } from './path-preview'

const taught = (x: number) => ({ pose: [x, 0, 0, 0, 0, 0], position: [x, 0, 0, 0, 0, 0] })

/**
 * The config is merged after the spread of `more`, so a test can override one key and keep the
 * other defaults.
 */
const node = (name: string, more: Partial<WaypointNode> = {}): WaypointNode => ({
  title: name,
  type: 'MOVE_J',
  hasDefined: true,
  disabled: false,
  parentTId: 'move',
  ...more,
  config: {
    Waypoint_waypoint: name,
    String_type: 'POSITION',
    Float64_blendRadius: 0.01,
    ...more.config,
  },
})

test('a program stops at its taught waypoints, wherever these are kept', async () => {
  const nodes = [
    node('in node', { config: { 'in node': taught(1) } as never }),
    node('read before', { data: taught(2) }),
    node('in backend'),
    node('lost'),
    node('undefined', { hasDefined: false }),
    node('disabled', { disabled: true }),
    node('relative', { config: { String_type: 'RELATIVE' } as never }),
  ]
  // Only 'in backend' is found; 'lost' gives undefined and is dropped without failing the rest.
  const read = vi.fn(async (name: string) => (name === 'in backend' ? taught(3) : undefined))
  const stops = await stopsOf(nodes, read)
  expect(stops.map(({ pose }) => pose[0])).toEqual([1, 2, 3])
  expect(stops[0]).toMatchObject({ radius: 0.01, type: 'MOVE_J', parent: 'move' })
  // The first two nodes hold their own data, and the last three are filtered out before any
  // lookup.
  expect(read.mock.calls.flat()).toEqual(['in backend', 'lost'])
})

/**
 * The parent defaults to the type, so neighbouring stops of one type count as points of the same
 * node, which an arc requires.
 */
const stop = (type: string, x: number, y: number, parent = type): Stop => ({
  pose: [x, y, 0, 0, 0, 0],
  joints: [x, y, 0, 0, 0, 0],
  radius: 0,
  type,
  parent,
})
const pathMovej = async (start: number[], _r: number, end: number[]) => [
  [(start[0] + end[0]) / 2, 9, 0],
]
const controller = {
  tool: [0, 0, 0.1, 0, 0, 0],
  pathMovej,
  // The half turn about x makes the tool's z point down, so a longer tool lowers z.
  forwardKinematics: async ([x]: number[]): Promise<[number[], 0]> => [[x, 9, 0, Math.PI, 0, 0], 0],
}

// Only the first and last place of each line are compared, in x and y. A second circle point has
// no partner after it, so its own leg yields nothing and half a circle remains one line.
test.each<[name: string, stops: Stop[], ends: number[][][]]>([
  ['one point', [stop('MOVE_L', 0, 0)], []],
  [
    'a line',
    [stop('MOVE_J', 0, 0), stop('MOVE_L', 1, 0)],
    [
      [
        [0, 0],
        [1, 0],
      ],
    ],
  ],
  [
    'half a circle',
    [stop('MOVE_J', 1, 0), stop('MOVE_C', 0, 1), stop('MOVE_C', -1, 0)],
    [
      [
        [1, 0],
        [-1, 0],
      ],
    ],
  ],
  ['a circle without its end', [stop('MOVE_J', 1, 0), stop('MOVE_C', 0, 1)], []],
  [
    'a circle of which only one point is fixed',
    [stop('MOVE_J', 1, 0), stop('MOVE_C', 0, 1), stop('MOVE_X', -1, 0)],
    [],
  ],
  [
    'a full circle',
    [stop('MOVE_J', 1, 0), stop('MOVE_C_FULL', 0, 1), stop('MOVE_C_FULL', -1, 0)],
    [
      [
        [1, 0],
        [1, 0],
      ],
    ],
  ],
  ['an unknown move', [stop('MOVE_J', 1, 0), stop('MOVE_X', 0, 1)], []],
])('the way of %s', async (_name, stops, ends) => {
  const lines = await linesOf(stops, controller)
  // Rounding absorbs the arithmetic of arcs, and `|| 0` turns -0 into 0, which toEqual tells
  // apart.
  const rounded = lines.map((line) =>
    [line[0], line.at(-1)!].map((place) =>
      place.slice(0, 2).map((v) => Math.round(v * 1e6) / 1e6 || 0),
    ),
  )
  expect(rounded).toEqual(ends)
})

test('the controller works out how joints move; where it fails the drawing ends', async () => {
  const stops = [
    stop('MOVE_J', 0, 0),
    stop('MOVE_J', 1, 0),
    stop('MOVE_J', 2, 0),
    stop('MOVE_L', 3, 0),
  ]
  expect((await linesOf(stops, controller))[0].map(([x, y]) => [x, y])).toEqual([
    [0, 0],
    [0.5, 9],
    [1, 0],
  ])
  // The empty answer still leaves a line between its two ends; the rejection then stops the loop,
  // so the linear move after it isn't drawn either.
  const failing = vi.fn(pathMovej).mockResolvedValueOnce([]).mockRejectedValueOnce(new Error())
  expect(await linesOf(stops, { ...controller, pathMovej: failing })).toHaveLength(1)
})

test("a joint move is drawn with its own TCP, not with the controller's", async () => {
  const ends = [0, 1].map((x) => ({ ...stop('MOVE_J', x, 0), tool: [0, 0, 0.3, 0, 0, 0] }))
  const [line] = await linesOf(ends, controller)
  // Place 0 is the start, so place 6 is step 6 of 12, at x = 0.5. The tool is 0.3 - 0.1 = 0.2
  // longer than the controller's and points down, hence z = -0.2.
  expect(line[6].slice(0, 3)).toEqual([0.5, 9, -0.2].map((value) => expect.closeTo(value)))
})

test('a trajectory arrives in pieces, each a line of its own', () => {
  const piece = (x: number) => ({
    hasFirstWaypoint: !x,
    points: [[x, 0, 0]],
    trajectoryPoints: [
      [x, 0, 0],
      [x, 0, 0], // the arm waits
      [x + 1, 0, 0],
    ],
  })
  const { point, line } = pathOverlays(trajectoryPath([piece(0), piece(1)]), false)
  expect(point).toEqual([
    {
      kind: 'points',
      places: [
        [0, 0, 0],
        [1, 0, 0],
      ],
    },
  ])
  // Each piece has three places, of which the repeated one is dropped. The second piece begins
  // where the first ends, yet they aren't joined.
  expect(line.map(({ places }) => places.length)).toEqual([2, 2])
  expect(pathOverlays(trajectoryPath([]), false)).toEqual({ point: [], line: [] })
})
