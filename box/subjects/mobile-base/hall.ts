/*
 * Builds one fixed hall, measured in metres, from constants that are worked out once when the
 * module loads. Floor and blocks are lists of corners, and sidesOf turns them into the segments of
 * WALLS. Stations take their map id from GRID, and paths look up their stations by name, so the
 * declarations have to stay in this order. Areas, rail and fruit are placed by hand in the same
 * coordinates and have to be moved along when the layout changes.
 */
import {
  PathDirection,
  type AgvMapPath,
  type AgvMapStation,
  type AgvVirtualArea,
  type MapPoint,
} from '@/shared/wire/mobile-base'

// The hall in which the base drives, and its map.

export type Segment = [MapPoint, MapPoint]

const { BOTH, TO_START, TO_END } = PathDirection
const [EAST, NORTH, WEST, SOUTH] = [0, Math.PI / 2, Math.PI, -Math.PI / 2]

const at = (x: number, y: number) => ({ x, y })
const rectangle = (left: number, bottom: number, right: number, top: number) => [
  at(left, bottom),
  at(right, bottom),
  at(right, top),
  at(left, top),
]
/**
 * The modulo joins the last corner to the first: of four corners, side 3 runs from corner 3 to
 * corner 0. Two corners give the same line twice, there and back, which does no harm to a
 * distance.
 */
export const sidesOf = (corners: MapPoint[]) =>
  corners.map((corner, i): Segment => [corner, corners[(i + 1) % corners.length]])

/**
 * Width and height count cells: 440 by 280 cells of 0.05 m cover 22 by 14 m, from (-2, -2) to (20,
 * 12). That leaves 0.5 m around FLOOR on each side.
 */
export const GRID = {
  id: '6f1c2a9e-4b7d-4e35-9a10-3d52c8e7b041',
  name: 'Hall 1',
  width: 440,
  height: 280,
  resolution: 0.05,
  origin: at(-2, -2),
}

export const FLOOR = rectangle(-1.5, -1.5, 19.5, 11.5)
/** A shelf and two pillars. */
export const BLOCKS = [
  rectangle(8, 3.2, 12, 4.2),
  rectangle(-0.6, 9, 0, 9.6),
  rectangle(17.8, -0.6, 18.4, 0),
]
export const WALLS = [FLOOR, ...BLOCKS].flatMap(sidesOf)

function station(name: string, x: number, y: number, yaw: number, type = 'ST'): AgvMapStation {
  const pose = { x, y, yaw }
  return {
    id: name.toLowerCase(),
    name,
    nickname: name,
    type,
    pose,
    mapId: GRID.id,
    stamp: '1767225600',
  }
}

/**
 * The log takes its earlier entries from the first eight stations, so a change of order here
 * changes those texts too.
 */
export const STATIONS = [
  station('Home', 1, 1, EAST),
  station('A1', 5, 1, EAST),
  station('A2', 10, 1, EAST),
  station('A3', 14, 1, EAST),
  station('B3', 17, 4, NORTH),
  station('B2', 14, 7, WEST),
  station('B1', 5, 7, WEST),
  station('Unload', 1, 4, SOUTH),
  station('Standby', 5, 3.5, NORTH),
  station('Rail', 5, 9.5, NORTH),
  station('RailEnd', 15, 9.5, EAST),
  station('Store', 17.6, 10.2, WEST), // no path leads there
  station('CP1', 5, -0.6, SOUTH, 'CP'),
  station('CP2', 18.4, 4, EAST, 'CP'),
]
export const CHARGERS = STATIONS.filter(({ type }) => type === 'CP')
export const stationNamed = (name: string) => STATIONS.find((one) => one.name === name)

/**
 * Both names must be in STATIONS, or the lookup throws while the module loads. The id joins the
 * lower-case station ids, as in "home-a1".
 */
function path(from: string, to: string, direction: number, more?: Partial<AgvMapPath>): AgvMapPath {
  const [startStationId, endStationId] = [from, to].map((name) => stationNamed(name)!.id)
  const straight = { shape: 'LINE', useDirection: false, controlPoints: [] }
  const id = `${startStationId}-${endStationId}`
  // `more` is spread last so that a curve replaces the straight shape and its empty control
  // points.
  return { id, startStationId, endStationId, direction, ...straight, ...more }
}
const curve = (shape: string, ...controlPoints: MapPoint[]) => ({ shape, controlPoints })

/** A round from Home over A1 to A3 and B3 to B1, which is one way from B3 to Unload, and its branches. */
export const PATHS = [
  path('Home', 'A1', TO_END),
  path('A1', 'Home', TO_END),
  path('A1', 'A2', BOTH),
  path('A2', 'A3', TO_END),
  path('A3', 'A2', TO_END),
  path('A3', 'B3', BOTH, curve('ARC', at(17, 1))),
  path('B3', 'B2', TO_END, curve('BEZIER', at(17, 5.7), at(15.7, 7))),
  path('B2', 'B1', TO_END, curve('BEZIER', at(12, 7), at(10.5, 5.4), at(8.5, 5.4), at(7, 7))),
  path('Unload', 'B1', TO_START, { ...curve('LINE', at(1, 7)), useDirection: true }),
  path('Unload', 'Home', BOTH),
  path('A1', 'Standby', BOTH),
  path('Standby', 'B1', BOTH),
  path('B1', 'Rail', BOTH),
  path('Rail', 'RailEnd', BOTH),
  path('RailEnd', 'B2', TO_END),
  path('A1', 'CP1', BOTH),
  path('B3', 'CP2', BOTH),
]

/**
 * The first area is the shelf with 0.5 m added on each side. The circle is given by three points
 * on its rim: here they give the centre (3, 3) and a radius of 0.6.
 */
export const AREAS: AgvVirtualArea[] = [
  { type: 'INFLATE', shape: 'POLYGON', vertex: rectangle(7.5, 2.7, 12.5, 4.7) },
  { type: 'SLOW_DOWN', shape: 'POLYGON', vertex: rectangle(6.8, 0, 8.6, 2) },
  { type: 'OBSTACLE', shape: 'POLYGON', vertex: rectangle(13.5, 3, 15, 4.8) },
  { type: 'OBSTACLE', shape: 'LINE', vertex: [at(16.5, 8.4), at(19.5, 8.4)] },
  { type: 'OBSTACLE', shape: 'CIRCLE', vertex: [at(3.6, 3), at(3, 3.6), at(2.4, 3)] },
  { type: 'NONE', shape: 'POLYGON', vertex: rectangle(16.6, 9.2, 19.2, 11.2) },
]

/** The rail lies under the path from Rail to RailEnd. */
export const RAIL = { start: at(5, 9.5), end: at(15, 9.5) }
/** The fruit hangs beside the rail. */
export const FRUIT = [7, 8.5, 10, 11.5, 13].map((x) => at(x, 10.2))
