/*
 * Drives one box, shared by all the tests, through its real ports while the tests hold its clock.
 * Only `performance` is faked, so sockets and polls work as usual, but the box's own ticks measure
 * no time until a test moves the clock. Tests call `advance` for the motion they want and then
 * read the vehicle, the log or the program's state. Because the box is shared, each test starts
 * from a standing base at Home, and the groups undo or set up what else they need.
 */
import type { Identifier } from '@/shared/wire/identifier'
import { once } from 'node:events'
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { distanceBetween, pointsOfPath } from '@/plugins/mobile-base/curves'
import type { ControllerMessage } from '@/shared/wire/messages'
import { PORTS } from '@/shared/wire/ports'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box'
import { PATHS, STATIONS, stationNamed, WALLS } from './hall'
import { distanceToSegments } from './plane'
import { STANDING } from './vehicle'

const box = await startBox({ address: await freeAddress(), pace: 10, restartTime: 0 })
const { vehicle } = box
afterAll(box.stop)

/**
 * Sets the believed and the true pose together, so the base is well localised. Both become the
 * station's own pose object, so a pose must be replaced and not changed in place.
 */
const standAt = (name: string) => (vehicle.pose = vehicle.truePose = stationNamed(name)!.pose)

// The clock stands, so the base moves only by `advance`.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['performance'] })
  vehicle.speeds = STANDING
  standAt('Home')
})
afterEach(() => void vi.useRealTimers())

// Each path is driven once, from its start to its end whatever its `direction` says: even indexes
// forward, odd ones backward. The signal is never aborted, so a drive can end only by itself.
test('every path of the map can be driven, forward and backward', async () => {
  const { signal } = new AbortController()
  const poseOf = (id: Identifier) => STATIONS.find((one) => one.id === id)!.pose
  for (const [i, path] of PATHS.entries()) {
    const [start, end] = [poseOf(path.startStationId), poseOf(path.endStationId)]
    vehicle.pose = vehicle.truePose = start
    const points = pointsOfPath(path, start, end)
    const way = { points, speed: 1.5, turnSpeed: 0.8, isBackward: i % 2 > 0, finalYaw: end.yaw }
    // The promise is not awaited, because the drive moves on only with the `advance` below.
    void box.base.drive({ task: 1, signal, over: signal }, path.id, way)
    box.base.advance(4)
    expect(box.base.navInfo.status, path.id).toBe('FINISHED')
    expect(distanceBetween(vehicle.truePose, end), path.id).toBeLessThan(0.02)
  }
})

describe('a jog', () => {
  let socket: WebSocket
  const join = () => new WebSocket(`ws://${box.options.address}:${PORTS.agvSocket}`)
  // Frames of one connection are handled in order, so the pong shows that the jog before the ping
  // has reached the box.
  async function send(v: number, status = 1) {
    socket.send(JSON.stringify({ type: 2, data: { v, w: 0 }, status }))
    socket.ping()
    await once(socket, 'pong')
  }
  function speedAfter(seconds: number) {
    box.base.advance(seconds)
    return vehicle.speeds.v
  }
  beforeEach(async () => {
    await once((socket = join()), 'open')
    box.base.link()
  })
  afterEach(async () => {
    socket.close()
    // A case may have closed the socket already. Its close event would then be past, and waiting
    // for it would hang.
    if (socket.readyState !== socket.CLOSED) await once(socket, 'close')
    box.switches.releaseEmergencyStop()
  })

  test.each([
    ['a stop frame', () => send(1, 2)],
    ['silence', () => vi.advanceTimersByTime(500)],
    ['a closed socket', () => socket.terminate()],
    ['the end of the link', () => box.base.unlink()],
    ['a feed that is overdue', () => box.base.feed(100) && vi.advanceTimersByTime(100)],
    ['the emergency stop', () => box.switches.emergencyStop()],
  ])('ends with %s', async (_, end) => {
    // An order of 9 is cut down to the top speed of 1.5.
    await send(9)
    expect(speedAfter(1.5)).toBe(1.5)
    await end()
    // An end can take a moment to reach the box, hence the poll. Each try puts the base back at
    // Home, so that a speed of 0 comes from the end under test and not from a wall in the way.
    await expect.poll(() => (standAt('Home'), speedAfter(0.25))).toBe(0)
  })

  test('is slowed in a slowdown area, and stops before walls and restricted areas', async () => {
    await send(1)
    vehicle.pose = vehicle.truePose = { x: 7, y: 1, yaw: 0 }
    // At 0.3 the base gets from 7 to about 7.3 in that second, still inside the area that ends at
    // 8.6.
    expect(speedAfter(1)).toBeCloseTo(0.3)
    // Each row gives a start and the x where the base stops, 0.55 m short of what is ahead: the
    // east wall at 19.5, the circle's rim at 2.4 and the restricted rectangle at 13.5. The one jog
    // sent above serves all rows, as it cannot grow old while the clock stands.
    for (const [x, y, stopsAt] of [
      [18, 6, 18.95],
      [1, 3, 1.85],
      [12.7, 4, 12.95],
    ]) {
      vehicle.pose = vehicle.truePose = { x, y, yaw: 0 }
      const entries = box.baseLog.entries.length
      expect(speedAfter(5)).toBe(0)
      expect(vehicle.truePose.x).toBeCloseTo(stopsAt, 1)
      // The base stays blocked for the rest of the 5 s, yet the stop is logged once.
      expect(box.baseLog.entries.slice(entries).map(({ msg }) => msg)).toEqual([
        'Obstacle detected, movement stopped',
      ])
    }
    // The way back is free, so a backward jog moves the base and clears the block.
    await send(-1)
    expect([speedAfter(0.1) < 0, vehicle.isBlocked]).toEqual([true, false])
  })

  test('has one client', async () => expect((await once(join(), 'close'))[0]).toBe(4001))
})

test('a wrong relocation takes the laser points off the walls', () => {
  const furthest = () =>
    Math.max(...vehicle.laserPoints.map((one) => distanceToSegments(one, WALLS)))
  expect([furthest(), vehicle.confidence]).toEqual([expect.closeTo(0), 98])
  // Only the believed pose moves, from x 1 to x 3. The points are drawn from there, so those of
  // the walls across x land 2 m off.
  vehicle.relocate({ ...vehicle.pose, x: 3 })
  expect([furthest(), vehicle.confidence]).toEqual([expect.closeTo(2), 33])
})

describe('a task of a run', () => {
  const { pose: goal } = stationNamed('A1')!
  const untilState = (state: string) => expect.poll(() => box.program.state).toBe(state)
  /** How far the base goes in that time. */
  function wayIn(seconds: number) {
    const { mileage } = vehicle
    box.base.advance(seconds)
    return vehicle.mileage - mileage
  }
  beforeEach(async () => {
    // The outer hook has already stopped the clock. It has to run while the box powers up, and is
    // held again before the trip starts.
    vi.useRealTimers()
    await powerUp(box)
    vi.useFakeTimers({ toFake: ['performance'] })
    // A plain function and not an arrow, because the run hands itself over as `this`.
    box.program.functions.trip = function () {
      return box.base.drive(this, 'A1', { points: [goal], speed: 0.5, turnSpeed: 1 })
    }
    box.program.start('trip()')
    await expect.poll(() => box.base.navInfo.status).toBe('RUNNING')
  })

  test('takes no jog, stands in a pause, and is cancelled by a stop', async () => {
    box.base.link()
    box.base.setJog({ v: -1, w: 0 })
    // At speed 0.5, a tenth of a second would give just 0.05 m, so this bound counts on the box's
    // pace of 10.
    expect(wayIn(0.1)).toBeGreaterThan(0.3)
    box.program.pause()
    // Leaves the base time to brake before the standstill is measured.
    wayIn(0.25)
    expect([wayIn(1), box.base.navInfo.status]).toEqual([0, 'PAUSED'])
    box.program.abort()
    await untilState('Stopped')
    expect([wayIn(1), box.base.navInfo.status]).toEqual([0, 'CANCELED'])
  })

  test('waits behind a crate, asks at a contact, and then goes to its end', async () => {
    const messages: ControllerMessage[] = []
    box.reports.on('message', (message) => message.code === 1 && messages.push(message))
    box.switches.setCrate(true)
    expect(wayIn(1)).toBeLessThan(0.5)
    box.switches.setCrate(false)
    box.switches.touchBase('front')
    expect(wayIn(1)).toBe(0)
    await untilState('Paused')
    expect(messages.map(({ args }) => args.slice(1))).toEqual([['1', '1101']])

    box.program.resume()
    // Each try drives one more second, since the clock stands and nothing else would bring the
    // trip to its end.
    await expect.poll(() => (wayIn(1), box.program.state)).toBe('Stopped')
    expect(distanceBetween(vehicle.truePose, goal)).toBeLessThan(0.01)
  })

  test('fails when the controller goes away', async () => {
    box.switches.setBaseAway(true)
    await untilState('Stopped')
    expect(box.reports.unheardError?.data).toContain('does not answer')
    // A lost controller leaves the task FAILED, unlike the CANCELED of a stop, and a new link is
    // refused while it is away.
    expect([box.base.navInfo.status, box.base.link()]).toEqual(['FAILED', false])
  })
})

test('a path answers only on its own port, the ports are one link, and the parameter file lasts', async () => {
  const post = (port: number, path: string, body?: object) =>
    fetch(`http://${box.options.address}:${port}${path}`, {
      method: 'POST',
      body: JSON.stringify(body),
    })
  const { http, agvDashboard, agvMap } = PORTS
  // Gives the status for each port in turn, or 'cut' where the connection itself fails. Only the
  // dashboard port knows this path, so the others answer 404 as long as they are up.
  const statuses = () =>
    Promise.all(
      [http, agvDashboard, agvMap].map((port) =>
        post(port, '/api/map/stations').then(
          ({ status }) => status,
          () => 'cut',
        ),
      ),
    )
  const call = async (name: string, file: unknown) => {
    const body = {
      moduleName: 'Agvc',
      functionNam: `${name}AgvControllerParametersFile`,
      params: [file],
    }
    return (await post(agvMap, '/api/sdk/remote-call', body)).json()
  }

  expect(await call('set', '{"map":{}}')).toMatchObject({ code: 200 })
  // The refused text must not replace the file saved before it, which the last line reads back
  // after the restart.
  expect(await call('set', 'torn')).toMatchObject({ code: 400 })
  box.cut('base')
  expect(await statuses()).toEqual([404, 'cut', 'cut'])
  await box.restart()
  await expect.poll(statuses).toEqual([404, 200, 404])
  expect(await call('get', {})).toMatchObject({ data: '{"map":{}}' })
})
