/*
 * Gives a simulated arm its orders and checks the codes they return, the modes it passes through
 * and where its joints end up. Each test gets a new arm that is powered off; the motion tests
 * power it up first, since orders to move are refused until the mode is Running. Everything goes
 * 20 times faster than real time, so 700 ms of PowerOn take 35 ms.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { pause } from '@/shared/waiting/pause'
import { until } from '@test/helpers/programs'
import { Arm } from './arm'
import { Refused } from './arm-codes'
import { Reports } from './reports'

const PACE = 20
const near = (values: readonly number[]) => values.map((value) => expect.closeTo(value, 4))

let arm: Arm

beforeEach(() => {
  arm = new Arm(new Reports(), PACE)
})

/** The modes it goes through, until it stays in one. */
async function modesAfter(order: () => number, last: string) {
  // A set keeps the order in which modes were first seen, and reading one before the order puts
  // the mode it leaves in front. The shortest timed phase, 600 ms of PowerOffing, still takes 30
  // ms here, so a look every 2 ms is fine enough.
  const modes = new Set([arm.power.mode])
  expect(order()).toBe(0)
  while (!modes.has(last as never)) {
    modes.add(arm.power.mode)
    await pause(2)
  }
  return [...modes]
}

async function startUp() {
  // The arm can start only from Idle, so booting has to finish first.
  await modesAfter(() => arm.power.on(), 'Idle')
  await modesAfter(() => arm.power.start(), 'Running')
}

describe('power and safety', () => {
  test('the arm powers up and down through all its modes, in order', async () => {
    expect(arm.power.start()).toBe(Refused.state)
    expect(await modesAfter(() => arm.power.on(), 'Idle')).toEqual([
      'PowerOff',
      'PowerOn',
      'Booting',
      'Idle',
    ])
    expect(arm.power.on()).toBe(Refused.notOff)
    expect(await modesAfter(() => arm.power.start(), 'Running')).toEqual([
      'Idle',
      'BrakeReleasing',
      'Running',
    ])
    expect(await modesAfter(() => arm.power.off(), 'PowerOff')).toEqual([
      'Running',
      'PowerOffing',
      'PowerOff',
    ])
  })

  test('powering off while the arm powers up wins', async () => {
    arm.power.on()
    // PowerOn lasts 35 ms at this pace, so the order to power off comes in the middle of it.
    await pause(20)
    await modesAfter(() => arm.power.off(), 'PowerOff')
    // Longer than the 125 ms of a whole power-up, so a leftover step of it would show by now.
    await pause(200)
    expect(arm.power.mode).toBe('PowerOff')
  })

  test('an emergency stop takes the power until it is released; a protective stop only halts', async () => {
    await startUp()
    await arm.speedJoint([0.5, 0, 0, 0, 0, 0], 5)
    arm.collide()
    await until(() => arm.motion.isSteady)
    expect(await arm.speedJoint([0.5, 0, 0, 0, 0, 0], 5)).toBe(Refused.protectiveStop)
    arm.power.unlock()
    expect(await arm.speedJoint([0.5, 0, 0, 0, 0, 0], 5)).toBe(0)

    arm.power.pressEmergencyStop()
    expect(await arm.speedJoint([0.5, 0, 0, 0, 0, 0], 5)).toBe(Refused.robotEmergencyStop)
    // The mode becomes PowerOff only after the arm has halted, which is why it must be steady
    // next. Before that, on() would answer notOff instead of the stop's code.
    await until(() => arm.power.mode === 'PowerOff')
    expect(arm.motion.isSteady).toBe(true)
    expect(arm.power.on()).toBe(Refused.robotEmergencyStop)
    arm.power.releaseEmergencyStop()
    expect(arm.power.on()).toBe(0)
  })
})

describe('motion', () => {
  beforeEach(startUp)

  test('a move ends at its target, and a line stays on its line', async () => {
    const target = [0.4, -0.3, 1.6, 0.3, 1.4, 0.2]
    expect(await arm.moveJoint(target, 1.5, 1)).toBe(0)
    expect(await arm.motion.ended).toBe(true)
    expect(arm.joints).toEqual(target)

    const from = arm.pose
    // z falls by 0.1 while y grows by 0.2: where y has gained 0.1, z must be 0.05 lower.
    const to = [from[0], from[1] + 0.2, from[2] - 0.1, ...from.slice(3)]
    expect(await arm.moveLine(to, 1.2, 0.25)).toBe(0)
    while (!arm.motion.isSteady) {
      const [x, y, z] = arm.pose
      expect(x).toBeCloseTo(from[0], 4)
      expect(from[2] - z).toBeCloseTo((y - from[1]) / 2, 4)
      await pause(5)
    }
    expect(arm.pose).toEqual(near(to))
  })

  test('a jog follows the axes of the base, and ends before a joint leaves its limits', async () => {
    const from = arm.pose
    await arm.speedLine([0, 0, 0.1, 0, 0, 0], 1.2)
    await pause(50)
    await arm.stop()
    expect(arm.pose[2]).toBeGreaterThan(from[2])
    expect(arm.pose).toEqual(near(from.with(2, arm.pose[2])))

    // A joint jog is planned up to the first limit in its direction, so it ends by itself.
    await arm.speedJoint([0, 0, 0, 0, 0, 2], 20)
    expect(await arm.motion.ended).toBe(true)
    expect(arm.joints[5]).toBeCloseTo(arm.limits.max[5], 9)
  })

  test('a stop also drops the order that waits for the arm to stand', async () => {
    await arm.speedJoint([1, 0, 0, 0, 0, 0], 20)
    await pause(20)
    // Not awaited, so that the stop arrives while this order still waits for the arm to brake.
    const next = arm.speedJoint([-1, 0, 0, 0, 0, 0], 20)
    await arm.stop()
    expect(await next).toBe(Refused.ignored)
    expect(arm.motion.isSteady).toBe(true)
  })

  // The orders are functions because the table is built before beforeEach has made an arm.
  test.each([
    ['a joint out of its limits', () => arm.moveJoint([4, 0, 0, 0, 0, 0], 1, 1), Refused.limits],
    ['a pose out of reach', () => arm.moveLine([2, 0, 0, 0, 0, 0], 1, 1), -24],
    ['too few joints', () => arm.moveJoint([0, 0], 1, 1), Refused.dimension],
    ['what is no number', () => arm.moveJoint([NaN, 0, 0, 0, 0, 0], 1, 1), Refused.dimension],
    ['no speed', () => arm.moveJoint([0, 0, 0, 0, 0, 0], 1, 0), Refused.speed],
  ])('%s is refused', async (_, order, code) => {
    const before = arm.joints
    expect(await order()).toBe(code)
    expect(arm.joints).toEqual(before)
  })

  test('a simulated arm leaves the real one where it is', async () => {
    const real = arm.joints
    arm.simulate(true)
    await arm.moveJoint(real.with(0, 1), 20, 3)
    // simulate(false) is refused while the arm moves, and the parked joints would not come back.
    await arm.motion.ended
    expect(arm.joints).not.toEqual(real)
    arm.simulate(false)
    expect(arm.joints).toEqual(real)
  })

  test('while a hand guides it, the arm takes no orders', async () => {
    arm.guideByHand(true, [1, 1, 0, 1, 1, 1], [])
    expect(arm.handGuide).toEqual({ isOn: true, axes: [1, 1, 0, 1, 1, 1], frame: [] })
    expect(await arm.speedJoint([1, 0, 0, 0, 0, 0], 1)).toBe(Refused.freeDrive)
  })
})
