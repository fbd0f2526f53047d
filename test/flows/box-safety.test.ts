/*
 * Checks the safety settings of a box from request to effect: they are stored, then applied, and
 * the arm, its outputs or its safety state must follow. Storing alone changes nothing in force,
 * which several tests rely on. Each test has a box of its own, because settings, inputs and stops
 * outlast a move. Moves are measured at their steps, since a busy machine could miss them by the
 * clock.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { lengthOf, minus, plus, times } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { SafetyInput } from '@/shared/robot/safety-inputs'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { until } from '@test/helpers/programs'
import { startBox, type Box } from '../../box/box'

let box: Box
beforeEach(async () => {
  box = await startBox({ address: await freeAddress(), pace: 10 })
})
afterEach(() => box.stop())

const call = (method: string, path: string, data?: unknown) =>
  clientOf(box).call(method, `/api/installation/safety/${path}`, data)
const read = async (path: string) => (await call('GET', path)).data
/**
 * Gives the code of the answer: 200 when the settings come into force, 400 when they are refused.
 */
const apply = async () => (await call('PUT', 'apply', { confirm: true, name: '' })).code
const set = (ioNum: number, isSet: boolean) => box.switches.setSafetyInput(ioNum, isSet)
const safety = () => box.arm.power.safety

/** The actions of the first inputs and outputs. */
async function assign(inputs: number[], outputs: number[] = []) {
  // The box's own list of actions supplies the entries, and the position in the array is the
  // number of the input or output. So `assign([SafetyInput.reducedMode], [5])` gives input 0 the
  // reduced mode and output 0 action 5. This is only stored until the settings are applied.
  const [io, actions] = [await read('io/list'), await read('io/actionEnum')]
  inputs.forEach((action, at) => Object.assign(io.inputIoSetting[at], actions.inputAction[action]))
  outputs.forEach((action, at) =>
    Object.assign(io.outputIoSetting[at], actions.outputAction[action]),
  )
  await call('PUT', 'io/update', io)
}

/**
 * Changes one entry of one list and sends all the others back as they were read.
 */
async function limitFirstJoint(name: string, value: number) {
  const limits = await read('joint-limits')
  await call('PUT', 'joint-limits', { ...limits, [name]: limits[name].with(0, value) })
}

/** In rad: more than one step covers on a busy machine, or no speed would be seen. */
const FAR = 1.6

/** Turns the first joint as fast as it may, and gives the highest value that was seen meanwhile. */
async function turn(by: number, measure = () => Math.abs(box.arm.motion.speeds[0])) {
  const { arm } = box
  const { stopBetween } = arm.motion
  let highest = 0
  // At each step: on a busy machine a whole move may pass between two looks.
  arm.motion.stopBetween = (from, to) => {
    highest = Math.max(highest, measure())
    return stopBetween(from, to)
  }
  // 0 means that the move has begun, not that it has arrived, hence the loop below.
  expect(await arm.moveJoint(arm.joints.with(0, arm.joints[0] + by), 30, 3)).toBe(0)
  while (!arm.motion.isSteady) await wait(2)
  // Put back, or the next call would wrap this wrapper.
  arm.motion.stopBetween = stopBetween
  // The wrapper measures before each step, so the state after the last one is still to be looked
  // at.
  highest = Math.max(highest, measure())
  return highest
}

test('a reduced joint speed holds once it is applied, while the input is set, and after a restart', async () => {
  await assign([SafetyInput.reducedMode], [5])
  await limitFirstJoint('speedlimitReduced', 0.3)
  set(0, true)
  await powerUp(box)
  // The limit of 0.3 is stored and the input is set, yet the arm is fast because nothing has been
  // applied.
  expect(await turn(FAR)).toBeGreaterThan(1)

  box.installation.apply()
  expect([safety(), box.switches.getSafetyOutput(0)]).toEqual(['ReducedMode', true])
  expect(await turn(-FAR)).toBeCloseTo(0.3)
  set(0, false)
  expect([safety(), box.switches.getSafetyOutput(0)]).toEqual(['Normal', false])
  expect(await turn(FAR)).toBeGreaterThan(1)

  // 0.3 is saved and 0.6 is not, so after the restart the lower one must be back.
  box.installation.save()
  await limitFirstJoint('speedlimitReduced', 0.6)
  await box.restart()
  await powerUp(box)
  set(0, true)
  expect(await turn(-FAR)).toBeCloseTo(0.3)
})

test('the tool keeps the speed of its mode, also in a joint move', async () => {
  // The fifth entry is the speed of the tool, here 0.3 in normal and 0.1 in reduced mode.
  const { current } = await read('robot-limits')
  const [normal, reduced] = [current.normal.with(4, 0.3), current.reduced.with(4, 0.1)]
  await call('PATCH', 'robot-limits', { type: 'Custom', normal, reduced })
  await apply()
  await powerUp(box)
  function toolSpeed() {
    const { joints, motion, pose, tcpOffset } = box.arm
    // Where the tool would be 0.0001 s from now at the present joint speeds. The distance to that
    // place, divided by the same time, is its speed; the slice leaves out the rotation.
    const soon = forwardKinematics(plus(joints, times(motion.speeds, 1e-4)), tcpOffset)
    return lengthOf(minus(soon, pose).slice(0, 3)) / 1e-4
  }
  expect(await turn(1, toolSpeed)).toBeCloseTo(0.3, 1)
  box.arm.power.reduce('test', true)
  expect(await turn(-0.5, toolSpeed)).toBeCloseTo(0.1, 1)
})

test('a move that leaves the reduced range is refused, or stopped if it is under way; back it may go', async () => {
  const { arm } = box
  const [start] = arm.joints
  await assign([SafetyInput.reducedMode])
  await limitFirstJoint('reducedMax', start + 0.5)
  await apply()
  await powerUp(box)
  const messages: string[][] = []
  box.reports.on('message', ({ args }) => messages.push(args))

  // The target lies 2 rad ahead, which is allowed in normal mode. The input then brings in the
  // limit at 0.5 rad while the arm is moving.
  await arm.moveJoint(arm.joints.with(0, start + 2), 30, 0.3)
  set(0, true)
  expect([await arm.motion.ended, safety(), messages]).toEqual([false, 'ProtectiveStop', [['1']]])
  expect(arm.joints[0]).toBeCloseTo(start + 0.5)
  arm.power.unlock()
  // Now the limit is known beforehand, so the same move is refused with -18 and does not begin.
  expect(await arm.moveJoint(arm.joints.with(0, start + 2), 30, 1)).toBe(-18)
  // The arm stands at the limit, and the way back into the range stays open. The input is still
  // set, so the mode remains reduced.
  await turn(start - arm.joints[0])
  expect([arm.joints[0], safety()]).toEqual([expect.closeTo(start), 'ReducedMode'])
})

test('flagged limits are not applied, and no request gets round that', async () => {
  const { jointLimits, robotLimits } = box.installation.inForce
  const wide = Array(6).fill(99)
  await call('PUT', 'joint-limits', { ...jointLimits, jointMaxPositions: wide, normalMax: wide })
  expect(await apply()).toBe(400)
  // Sound joint limits again, so that the next refusal can come from the robot limits alone.
  await call('PUT', 'joint-limits', jointLimits)
  // A list of the wrong length is refused when it is stored, not first when it is applied.
  expect((await call('PUT', 'joint-limits', { ...jointLimits, normalMax: [1] })).code).toBe(400)

  const huge = Array(8).fill(9999)
  await call('PATCH', 'robot-limits', { ...robotLimits, type: 'Other', normal: huge })
  expect(await apply()).toBe(400)
  // With the type left as it was, the values sent along do not count: applying succeeds and the
  // limits in force are unchanged.
  await call('PATCH', 'robot-limits', { ...robotLimits, normal: huge })
  expect([await apply(), box.installation.inForce.robotLimits]).toEqual([200, robotLimits])
})

test('the emergency stop of an input and that of a button are released each by itself', async () => {
  await assign([SafetyInput.emergencyStop], [1])
  await apply()
  await powerUp(box)
  const { power } = box.arm
  set(0, true)
  expect([safety(), power.emergencyStopSource]).toEqual(['SystemEmergencyStop', 8])
  box.switches.emergencyStop()
  // The input alone has stopped the arm so far. Once power is off and the output is high, the
  // button is released and the input still bars the power with -209.
  await until(() => power.mode === 'PowerOff' && box.switches.getSafetyOutput(0))
  box.switches.releaseEmergencyStop()
  expect(power.on()).toBe(-209)
  set(0, false)
  expect(power.on()).toBe(0)
})

test('each output follows its function, and goes low when it loses that', async () => {
  const { arm, installation, switches } = box
  // In the order of the actions 1 to 8, which are assigned to the outputs 0 to 7 below.
  const NAMES = ['stop', 'no stop', 'moving', 'still', 'reduced', 'normal', 'home', 'free']
  function high() {
    box.emit('inputSet') // so that they are looked at now
    return NAMES.filter((_, ioNum) => switches.getSafetyOutput(ioNum))
  }
  await assign([], [1, 2, 3, 4, 5, 6, 7, 8])
  // Home is where the arm stands now, so "home" is high until it moves away.
  installation.setSafety({ safetyHome: arm.joints })
  await apply()
  await powerUp(box)
  expect(high()).toEqual(['no stop', 'still', 'normal', 'home', 'free'])

  arm.power.reduce('test', true)
  await arm.speedJoint([0.05, 0, 0, 0, 0, 0], 1)
  // Far enough from home for that output to have dropped.
  await until(() => arm.joints[0] > installation.inForce.safetyHome[0] + 0.02)
  expect(high()).toEqual(['no stop', 'moving', 'reduced', 'free'])
  switches.emergencyStop()
  await arm.motion.ended
  expect(high()).toEqual(['stop', 'still', 'reduced'])

  // Action 0 takes the function away, and even the outputs that were high must drop.
  await assign([], Array(8).fill(0))
  installation.apply()
  expect(high()).toEqual([])
})

test('a safeguard stop brakes the arm and lasts until its reset rises', async () => {
  await assign([SafetyInput.safeguardStop, SafetyInput.safeguardReset])
  await apply()
  await powerUp(box)
  await box.arm.moveJoint(box.arm.joints.with(0, 3), 30, 0.1)
  set(0, true)
  expect(await box.arm.motion.ended).toBe(false)
  // The reset rises while the safeguard input is still set, which releases nothing. When that
  // input goes, the reset is merely high, so the stop stays. It takes a new rise, from low to
  // high, to end it.
  set(1, true)
  set(0, false)
  expect(safety()).toBe('SafeguardStop')
  set(1, false)
  set(1, true)
  expect(safety()).toBe('Normal')
})

test('an input holds the operating mode, which decides between enabling device and automatic stop', async () => {
  const { operationalMode, enablingDevice, autoSafeguardStop, handGuide } = SafetyInput
  await assign([operationalMode, enablingDevice, autoSafeguardStop, handGuide])
  await apply()
  const { arm, operating } = box
  // The input for the automatic stop is set but does not count in manual mode: the stop named here
  // comes from the enabling device, which is not pressed. The change to automatic gives -1 because
  // an input holds the mode.
  set(2, true)
  expect([operating.change('Automatic'), arm.power.safeguardStop]).toEqual([
    -1,
    'SafeguardStop(Three position button)',
  ])
  set(1, true)
  await powerUp(box)
  set(3, true)
  expect([safety(), arm.handGuide.isOn]).toEqual(['Normal', true])

  // In automatic mode the input set at the beginning counts, and hand guiding ends.
  set(0, true)
  expect([operating.name, arm.power.safeguardStop, arm.handGuide.isOn]).toEqual([
    'Automatic',
    'SafeguardStop(Operation mode)',
    false,
  ])
  // Letting go of the enabling device stops nothing in automatic mode, so the state is normal once
  // the other input is off.
  set(1, false)
  set(2, false)
  expect(safety()).toBe('Normal')
  // A new installation assigns no input to the mode, which can then be changed by request again.
  box.installation.create(false)
  expect(operating.change('Manual')).toBe(0)
})

test('a contact stops the arm from the force of the applied level on, and never with "Close"', async () => {
  await powerUp(box)
  const forces = await read('collision/get-collision-force-info')
  const store = (collision_level: string) =>
    call('POST', 'collision/setCollision', { ...box.installation.data.collision, collision_level })
  function stopsAt(force?: number) {
    // A stop from an earlier contact would otherwise be taken for the result of this one.
    box.arm.power.unlock()
    box.switches.collide(force)
    return safety() === 'ProtectiveStop'
  }

  // Applying the installation leaves the contact level as it was; that takes the request of its
  // own below.
  await store('8')
  await apply()
  expect([stopsAt(forces.level_8), box.installation.enforces('DEFAULT', '/')]).toEqual([
    false,
    true,
  ])
  await call('POST', 'collision/apply', { confirm: true })
  // The border belongs to the stop: one less than the force of the level passes, and the force
  // itself stops the arm.
  expect([stopsAt(forces.level_8 - 1), stopsAt(forces.level_8)]).toEqual([false, true])
  await store('Close')
  await call('POST', 'collision/apply', { confirm: true })
  expect([stopsAt(), (await read('collision/all')).collision_level]).toEqual([false, '0'])
})
