/*
 * Runs programs with nodes of the mobile base on a real box and checks where the base drives, what
 * it carries and how it fails. All tests share one box at a hundredfold pace, so each begins with
 * the base at Home and a battery of 90, and must itself undo whatever else it changes. Routes are
 * compared as a line of station names, taken either from a computed way or from the places that
 * the base really passed.
 */
import { afterAll, beforeEach, expect, onTestFinished, test } from 'vitest'
import { distanceBetween } from '@/plugins/mobile-base/curves'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import {
  answerProgram,
  main,
  node,
  reaches,
  runProgram,
  startProgram,
  until,
  type Plan,
} from '@test/helpers/programs'
import { startBox } from '../../box'
import { driveTo, picking } from '../../examples/mobile-base'
import { STATIONS } from '../mobile-base/hall'
import { shortestWay, stationOf } from './ways'

const box = await startBox({
  address: await freeAddress(),
  pace: 100,
  customization: { enableAgv: true },
})
await powerUp(box)
afterAll(box.stop)

const { vehicle } = box
/**
 * Sets the pose that the base believes in together with the true one, so that no error of position
 * is carried from test to test.
 */
const standAt = (name: string) => (vehicle.pose = vehicle.truePose = stationOf(name).pose)
const distanceTo = (name: string) => distanceBetween(vehicle.truePose, stationOf(name).pose)
/**
 * Names a station when a point lies less than 0.1 from it. The set keeps only the first visit, so
 * a round trip shows Home at its start but not again at its end.
 */
const stationsOn = (way: MapPoint[]) => [
  ...new Set(
    way.flatMap((point) =>
      STATIONS.filter(({ pose }) => distanceBetween(pose, point) < 0.1).map(({ name }) => name),
    ),
  ),
]

/** Notes each place that the base comes to. */
async function traced(run: () => Promise<unknown>) {
  const places: MapPoint[] = []
  const { roll } = vehicle
  // Stands in for the vehicle's own method while `run` lasts. The place is noted after the
  // original step, so it is where that step has led.
  vehicle.roll = (...step) => {
    roll.apply(vehicle, step)
    places.push(vehicle.truePose)
  }
  // Puts the method back even if the program fails, or the later tests would go on noting places.
  await run().finally(() => (vehicle.roll = roll))
  return stationsOn(places).join(' ')
}

function runExample(name: string) {
  box.openProgram.load(`/mobile-base/${name}.pro`)
  return runProgram(box)
}

beforeEach(async () => {
  // Waits first, because a base that still rolls from the test before would leave Home again right
  // after being placed there.
  await until(() => vehicle.isStanding)
  standAt('Home')
  vehicle.battery = 90
})

// Each case has a start, a goal and the stations expected on the way. A start between two stations
// shows up as the first station that the way reaches, as with Rail in the fourth case.
test.each<[MapPoint, string, string]>([
  [stationOf('Home').pose, 'B1', 'Home A1 Standby B1'],
  [stationOf('B1').pose, 'B2', 'B1 Rail RailEnd B2'], // not against the one-way path
  [stationOf('B1').pose, 'Home', 'B1 Unload Home'],
  [{ x: 8, y: 9.6 }, 'Unload', 'Rail B1 Unload'],
  [{ x: 12.8, y: 6.8 }, 'B2', 'B1 Rail RailEnd B2'], // it can't turn back on one either
])('the shortest allowed way from %j to %s', (from, goal, stations) => {
  expect(stationsOn(shortestWay(from, stationOf(goal))!).join(' ')).toBe(stations)
})

test('the round trip goes through its stations, and charges first only when it must', async () => {
  // Home is missing at the end because each station is named once, so the distance below proves
  // the return.
  expect(await traced(() => runExample('round-trip'))).toBe('Home A1 A2 A3 B3 B2 B1 Unload')
  expect(distanceTo('Home')).toBeLessThan(0.05)

  // With 20 the base turns off to CP1 before it goes on to A2. A battery above 70 after the whole
  // trip shows that it did charge there.
  vehicle.battery = 20
  expect(await traced(() => runExample('round-trip'))).toMatch(/^Home A1 CP1 Standby A2 /)
  expect(vehicle.battery).toBeGreaterThan(70)
})

test('a contact pauses the trip, which goes on to its end; a stop cancels it', async () => {
  const trip = main(driveTo(['A1'], { direction: 'backward', goal_end_rotate: false }))
  // The contact is made before the program starts, so the trip is sure to meet it and pause.
  box.switches.touchBase('rear')
  const { ended } = startProgram(box, trip)
  await reaches(box, 'Paused')
  box.program.resume()
  await ended
  expect(distanceTo('A1')).toBeLessThan(0.05)
  // Driving backward to A1 leaves the base turned by half a circle. The absolute value is taken
  // because pi and minus pi are the same heading.
  expect(Math.abs(vehicle.pose.yaw)).toBeCloseTo(Math.PI, 1)

  standAt('Home')
  box.switches.setCrate(true)
  const blocked = startProgram(box, main(driveTo(['A1'])))
  // Waits until the base really stands before the crate, so that the abort meets a trip under way.
  await until(() => vehicle.isBlocked)
  box.program.abort()
  await blocked.ended
  // Taken away before the expectation, so that a failure there doesn't leave the crate in the way
  // of the next tests.
  box.switches.setCrate(false)
  expect(box.base.navInfo).toEqual({ goalStation: 'A1', status: 'CANCELED' })
})

test('the harvest raises the column, fills both places and unloads', async () => {
  const seen: Record<string, unknown> = {}
  const note = (_line: number, title: string) => {
    const { filled } = box.bin
    // Notes the third external axis, the filled places and the output DO01 under the node's title.
    // A node that comes up again overwrites its entry, so the last visit counts.
    seen[title] = [box.arm.axes.motion.joints[2], filled, !!box.switches.getSignal('DO01')]
  }
  box.program.on('node', note)
  const run = runExample('harvest')
  // The program stops to ask before it unloads. Both places must still be full at this point, and
  // only the answer true empties them.
  await until(() => box.reports.question)
  expect(box.bin.filled).toBe(2)
  expect(await answerProgram(box, true)).toMatch(/^Device has reached the target station/)
  const variables = await run
  box.program.off('node', note)

  expect(seen['Lift Column']).toEqual([expect.closeTo(0.4), 2, true])
  expect(variables).toMatchObject({ found: true, ripe: true, full: false })
  expect([box.bin.filled, !!box.switches.getSignal('DO01')]).toEqual([0, false])
  expect(distanceTo('Unload')).toBeLessThan(0.05)
})

test('a full bin stays full when the operator stops the program at its station', async () => {
  standAt('Unload')
  Object.assign(box.bin, { filled: 2, places: 2 })
  // The bin isn't among the things that are reset before each test, so it has to be emptied here,
  // even after a failure.
  onTestFinished(() => void (box.bin.filled = 0))
  const run = runProgram(box, main(node('VuroBasketUnload', { unload_station: 'Unload' })))
  // The answer false ends the program at the question, and the two places stay filled.
  await answerProgram(box, false)
  await run
  expect(box.bin.filled).toBe(2)
})

test('without a fruit in reach the base goes to the end of the rail, and a bin with room stays', async () => {
  standAt('Rail')
  const along = { linear_speed: 1, vision_distance: 0.5, vision_result: 'found' }
  const variables = await runProgram(
    box,
    main(
      node('VuroAlignRailway'),
      node('VuroOpenLoop', along),
      picking,
      node('VuroBasketUnload', { unload_station: 'Unload' }),
    ),
  )
  // One place is filled, so the bin isn't full and the unloading node doesn't send the base to
  // Unload. It is still at RailEnd.
  expect([variables, box.bin.filled]).toEqual([{ found: false, full: false }, 1])
  expect(distanceTo('RailEnd')).toBeLessThan(0.05)
})

// The second text needs to be only a part of the error message. The cases cover unknown stations,
// stations that can't be reached, and settings that are missing or 0.
test.each<[Plan, string]>([
  [driveTo(['A1'], { path: 'A2->Gone' }), 'The map has no station Gone'],
  [driveTo(['A1', 'Store']), 'No way leads to the station Store'],
  [driveTo(['A1'], { speed: 0 }), 'A speed of the mobile base is 0'],
  [node('VuroRecharge', { auto_dock_station: 'A1' }), 'has no charger'],
  [node('VuroRecharge', { auto_charge_min: 1, auto_undock_station: 'Store' }), 'No way leads'],
  [node('VuroRelocation'), 'No station is set'],
  [node('VuroBasketUnload', { unload_station: 'Gone' }), 'The map has no station Gone'],
  [node('VuroAlignRailway'), 'There is no rail here'],
  [node('VuroOpenLoop'), 'A speed of the mobile base is 0'],
  [node('VuroOpenLoop', { linear_speed: 1 }), 'The trigger distance is not set'],
  [node('VuroRisingBollards', { height: 100, speed: 0 }), 'speed'],
  [node('VuroVisionInspection'), 'This node is incomplete'],
])('case %#: a script error before anything moves', async (plan, error) => {
  await expect(runProgram(box, main(plan))).rejects.toThrow(error)
  // Compares the whole pose with Home, so even a small move or turn before the error would fail
  // the case.
  expect(vehicle.pose).toEqual(stationOf('Home').pose)
})
