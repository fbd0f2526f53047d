import type { Identifier } from '@/shared/wire/identifier'
import { distanceBetween, lengthOfWay, pointsOfPath } from '@/plugins/mobile-base/curves'
import { PathDirection, type AgvMapStation, type MapPoint } from '@/shared/wire/mobile-base'
import { failure } from '../../controller/failure'
import { PATHS, STATIONS, stationNamed } from '../mobile-base/hall'

const AT_STATION = 0.3 // m, within which the base may take each of its paths

/** Along the drawn curves, up to the station with the id `to`. */
interface Stretch {
  to: Identifier
  points: MapPoint[]
}

const poseOf = (id: Identifier) => STATIONS.find((one) => one.id === id)!.pose

/** Each path once for each direction in which it may be driven. */
const LANES = PATHS.flatMap((path) => {
  const { startStationId: start, endStationId: end, direction } = path
  const points = pointsOfPath(path, poseOf(start), poseOf(end))
  return [
    ...(direction === PathDirection.TO_START ? [] : [{ from: start, to: end, points }]),
    ...(direction === PathDirection.TO_END
      ? []
      : [{ from: end, to: start, points: points.toReversed() }]),
  ]
})

export function stationOf(name: string) {
  const station = stationNamed(name)
  if (station) return station
  throw name ? failure('The map has no station {}', name) : failure('No station is set')
}

/** How a base that stands anywhere comes to a first station: by the rest of the nearest lanes. */
function firstStretches(from: MapPoint): Stretch[] {
  const here = STATIONS.find(({ pose }) => distanceBetween(pose, from) < AT_STATION)
  if (here) return [{ to: here.id, points: [here.pose] }]

  const rests = LANES.map(({ to, points }) => {
    const gaps = points.map((point) => distanceBetween(point, from))
    const gap = Math.min(...gaps)
    return { to, points: points.slice(gaps.indexOf(gap)), gap }
  })
  const nearest = Math.min(...rests.map(({ gap }) => gap))
  return rests.filter(({ gap }) => gap < nearest + 0.05)
}

/** Nothing where no way is allowed. */
export function shortestWay(from: MapPoint, goal: AgvMapStation) {
  const open = firstStretches(from)
  const reached = new Set<Identifier>()
  while (open.length) {
    const { to, points } = open.sort((a, b) => lengthOfWay(b.points) - lengthOfWay(a.points)).pop()!
    if (to === goal.id) return points
    if (reached.has(to)) continue
    reached.add(to)
    for (const lane of LANES.filter((one) => one.from === to))
      open.push({ to: lane.to, points: [...points, ...lane.points.slice(1)] })
  }
}

/** Through these stations, one after the other. */
export const wayThrough = (from: MapPoint, stations: AgvMapStation[]) =>
  stations.flatMap((station, place) => {
    const way = shortestWay(stations[place - 1]?.pose ?? from, station)
    if (!way) throw failure('No way leads to the station {}', station.name)
    return way
  })
