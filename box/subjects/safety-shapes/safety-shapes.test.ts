/*
 * Drives one running box through its routes and its arm, and checks where the arm ends up. The
 * tests share that box, which is powered up before the first of them; a fresh installation and a
 * move to the same start separate them. Shapes are edited through the routes and bind the arm only
 * after installation.apply, so a test can look at both states.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { facesOf } from '@/shared/geometry/cuboid'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box'

const box = await startBox({ address: await freeAddress(), pace: 20 })
const { call } = clientOf(box)
const { arm, installation } = box
await powerUp(box)
afterAll(box.stop)

const features = (method: string, path: string, body?: unknown) =>
  call(method, `/api/installation/general/features/${path}`, body)
/**
 * Paths that end in "all" or "ssb" are read with GET, the others are posted.
 */
const safety = (path: string, body?: unknown) =>
  call(/all$|ssb$/.test(path) ? 'GET' : 'POST', `/api/installation/safety/${path}`, body)
/**
 * Missing numbers of the pose become 0: the place 1, 0, 0 is sent as [1, 0, 0, 0, 0, 0].
 */
const teach = (name: string, ...pose: number[]) =>
  features('PUT', 'update', {
    name,
    pose: [...pose, 0, 0, 0].slice(0, 6),
    tcpOffset: NO_OFFSET,
    jointPositions: [null, null, null, null, null, null],
    hasDefined: true,
  })
/**
 * Two digits mean a difference below 0.005.
 */
const near = (numbers: number[]) => numbers.map((number) => expect.closeTo(number, 2))

/** With the tool pointing down. Gives whether it got there. */
async function goTo(...place: number[]) {
  // A 0 only says that the move was accepted. Whether it was cut short shows in motion.ended.
  expect(await arm.moveLine([...place, ...arm.pose.slice(3)], 5, 1)).toBe(0)
  return arm.motion.ended
}

/** Forbids what lies beyond y = 0.2. */
async function addWall(restriction: string, restrict_elbow = false) {
  // This turn lays the feature's Z along +y, and without inverse that is the forbidden side.
  await teach('Table', 0, 0.2, 0, -Math.PI / 2, 0, 0)
  const plane = (await safety('safety-plane/new')).data
  // Two calls are needed: this route takes the feature but no restriction, the next one the
  // reverse.
  await safety('safety-plane/update-calculate', { ...plane, feature_name: 'Table' })
  await safety('safety-plane/update-attribute', { ...plane, restriction, restrict_elbow })
  // The feature name is added so that callers can send the plane to update-calculate again without
  // losing its feature.
  return { ...plane, feature_name: 'Table' }
}

beforeEach(async () => {
  installation.create(false)
  // The previous test may have ended in a protective stop, which has to be cleared before the arm
  // can be driven back.
  arm.power.unlock()
  await goTo(0.45, 0, 0.4)
})

test('a plane gets its frame from three points that are not in line', async () => {
  const { name, point1, point2, point3 } = (await features('POST', 'addPlane')).data
  const plane = () => installation.data.features.find((one) => one.name === name)!
  // The first three points all have x = 0.1, so they span no plane. Moving the third to x = -0.1
  // does, with X from point1 to point2, which is a turn of 90° about Z.
  await teach(point1.name, 0.1, 0, 0.3)
  await teach(point2.name, 0.1, 0.2, 0.3)
  await teach(point3.name, 0.1, 0.4, 0.3)
  expect(plane().hasDefined).toBe(false)
  await teach(point3.name, -0.1, 0.4, 0.3)
  expect(plane()).toMatchObject({ hasDefined: true, pose: near([0.1, 0, 0.3, 0, 0, Math.PI / 2]) })
})

test('what the box refuses changes nothing', async () => {
  // The last number is how many entries still fit beside the default ones. The loop adds one more
  // than that and expects a 400 for it.
  for (const [list, add, free] of [
    ['safety-plane', 'new', 7],
    ['obstacle-marker', 'new', 9],
    ['tool-position', 'add', 1],
  ] as const)
    for (let added = 0; added <= free; added++)
      expect((await safety(`${list}/${add}`)).code).toBe(added < free ? 200 : 400)

  const before = installation.data
  const floor = before.safety.planes[0]
  // The radius of 0 is what gets this sphere refused.
  const sphere = { toolName: 'A', toolRadius: 0, position: [0, 0, 0], tcpid: '' }
  const replies = await Promise.all([
    features('PUT', 'rename', { name: 'Table', newName: 'Rail_1' }),
    features('PUT', 'rename', { name: 'Table', newName: '工具' }),
    features('PUT', 'rename', { name: 'Base', newName: 'Mine' }),
    features('DELETE', 'remove?name=Tool'),
    features('DELETE', 'remove?name=Rail_1'),
    teach('Rail', 1, 0, 0),
    safety('safety-plane/update-calculate', { ...floor, feature_name: 'Tool' }),
    safety('tool-position/delete', { toolId: 'flange' }),
    safety('tool-position/update', { toolId: 'gripper', toolPosition: sphere }),
  ])
  expect(replies.map(({ code }) => code)).toEqual([5001, 5001, 400, 400, 404, 400, 400, 400, 400])
  // toBe asks for the very same object, so even storing equal settings again would fail.
  expect(installation.data).toBe(before)
})

test('a plane stops the tool once it is applied, lets it out, and stays where it was copied', async () => {
  const wall = await addWall('NORMAL')
  // The wall is only edited so far, so the arm gets 0.1 m beyond it.
  expect(await goTo(0.45, 0.3, 0.4)).toBe(true)
  installation.apply()
  // From behind the wall a move deeper is stopped, while the one back out below is free, since the
  // gap then only grows.
  expect(await goTo(0.45, 0.35, 0.4)).toBe(false)
  arm.power.unlock()
  expect(await goTo(0.45, 0, 0.4)).toBe(true)

  // Moving, renaming and removing the feature must leave the plane at y = 0.2, where it was
  // copied.
  await teach('Table', 0, 0.5, 0, -Math.PI / 2, 0, 0)
  await features('PUT', 'rename', { name: 'Table', newName: 'Desk' })
  const listed = (await safety('safety-plane/all')).data[1]
  expect(listed).toMatchObject({ needRefresh: true, feature_name: 'Desk' })
  await safety('safety-plane/update-attribute', { ...listed, visible: false })
  await features('DELETE', 'remove?name=Desk')
  expect(installation.enforces('MEMORY', '/')).toBe(true)

  // The listener has to be in place before the move, or the report of the stop could be missed.
  const heard = new Promise((hear) => box.reports.once('message', hear))
  expect(await goTo(0.45, 0.3, 0.4)).toBe(false)
  // The gripper's sphere has a radius of 0.06, so its centre stops at 0.2 - 0.06 = 0.14.
  expect([arm.power.safety, arm.pose[1]]).toEqual(['ProtectiveStop', expect.closeTo(0.14, 2)])
  expect(await heard).toMatchObject({ level: 'ERROR', args: [wall.plane_name] })

  await safety('safety-plane/update-calculate', { ...wall, inverse: true })
  // The feature is gone by now, so these numbers come from the plane's own copy, with their signs
  // turned.
  expect((await safety('safety-plane/all')).data[1].parameter).toEqual(near([0, -1, 0, -0.2]))
})

test('behind a trigger plane the arm is in reduced mode, where other planes hold', async () => {
  await addWall('TRIGGER_REDUCED_MODE')
  const inner = await addWall('REDUCED')
  // The inner plane moves to 0.2 + 0.15 = 0.35. At y = 0.2 the gripper's sphere reaches 0.26,
  // which is past the trigger but short of this one.
  await safety('safety-plane/update-calculate', { ...inner, displacement: 0.15 })
  installation.apply()
  await goTo(0.45, 0.2, 0.4)
  expect(arm.power.safety).toBe('ReducedMode')
  expect(await goTo(0.45, 0.4, 0.4)).toBe(false)
  arm.power.unlock()
  expect(await goTo(0.45, 0, 0.4)).toBe(true)
  expect(arm.power.safety).toBe('Normal')
})

// The wall is 1 mm thick, so looking only at the ends of a move would miss it. The lid hangs above
// the tool's path at z = 0.4 and can only concern the elbow.
test.each([
  ['a thin wall stops the tool', [0.6, 0.2, 0, 0.3, 0.201, 0.5], {}, false],
  ['but not when it is disabled', [0.6, 0.2, 0, 0.3, 0.201, 0.5], { disable: true }, true],
  ['the elbow passes a lid', [-0.3, 0.02, 0.56, 0.3, 0.4, 0.7], {}, true],
  ['unless it is restricted', [-0.3, 0.02, 0.56, 0.3, 0.4, 0.7], { restrict_elbow: true }, false],
])('obstacles: %s', async (_, places, flags, arrives) => {
  const obstacle = (await safety('obstacle-marker/new')).data
  const setting = { ...obstacle, ...facesOf(places), ...flags, feature_name: 'Base' }
  await safety('obstacle-marker/update-calculate', setting)
  installation.apply()
  expect(await goTo(0.45, 0.4, 0.4)).toBe(arrives)
})

test('a file from before the copies loads, with its floor below the arm', async () => {
  const isCopied = (key: string) => ['feature_name', 'feature_pose'].includes(key)
  // Keys for which the replacer gives undefined are dropped from the JSON. With inverse set to
  // false as well, the upgrade has to restore both the copies and the floor's direction.
  const old = JSON.stringify(installation.data, (key, value) =>
    isCopied(key) ? undefined : key === 'inverse' ? false : value,
  )
  expect(installation.read('old.ins', JSON.parse(old)).safety).toEqual(installation.data.safety)
})
