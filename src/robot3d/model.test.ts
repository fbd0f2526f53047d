import { DOMParser } from '@xmldom/xmldom'
import { Group, Quaternion, Vector3 } from 'three'
import { expect, test, vi } from 'vitest'
import { describeRobot } from '../../box/model/description'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { doubtDepartures, endDepartures } from '@/link/api/departures'
import { setJoints } from './arm'
import { fileAddress, loadModel } from './load'
import { RobotModel, type JointDifference } from './model'
import { MovingArm } from './moving-arm'
import { placedAt } from './shapes'
import { readDescription } from './urdf'

vi.mock('./marks', () => ({ frameMark: () => new Group() })) // its letters need a canvas

const quiet = { onError() {} }
vi.stubGlobal(
  'DOMParser',
  class extends DOMParser {
    constructor() {
      super(quiet)
    }
  },
)

const model = (text: string, differences?: JointDifference[]) =>
  new RobotModel({ description: readDescription(text), bodies: new Map() }, differences)

/** Where a link is in its robot, to the tenth of a millimetre. */
function placeOf(robot: RobotModel, link: string) {
  robot.root.updateMatrixWorld(true)
  const place = robot.link(link)!.getWorldPosition(new Vector3())
  return place.toArray().map((value) => Number(value.toFixed(4)) || 0)
}

test('the arm that a box describes stands where its kinematics say', () => {
  const arm = model(describeRobot('VR5'))
  for (const joints of [
    [0, 0, 0, 0, 0, 0],
    [0.4, -0.7, 1.9, 0.3, -1.2, 2.5],
  ]) {
    setJoints(arm, joints)
    arm.root.updateMatrixWorld(true)
    const flange = arm.link('wrist3_Link')!
    const told = placedAt(flange.clone(), forwardKinematics(joints))
    expect(flange.getWorldPosition(new Vector3()).distanceTo(told.position)).toBeCloseTo(0, 6)
    expect(flange.getWorldQuaternion(new Quaternion()).angleTo(told.quaternion)).toBeCloseTo(0, 6)
  }
})

const withJoint = (type: string, more = '') => `
  <robot name="one">
    <link name="base"/><link name="arm"/><link name="end"/>
    <joint name="joint1" type="${type}">
      <parent link="base"/><child link="arm"/><axis xyz="0 0 2"/><origin rpy="1.5707963 0 0"/>${more}
    </joint>
    <joint name="last" type="fixed"><parent link="arm"/><child link="end"/><origin xyz="1 0 0"/></joint>
  </robot>`

test.each<[type: string, more: string, value: number, end: number[]]>([
  ['revolute', '', Math.PI / 2, [0, 0, 1]],
  ['revolute', '<limit lower="0" upper="1"/>', 7, [1, 0, 0]], // stops after a full turn
  ['continuous', '<limit/>', 2.5 * Math.PI, [0, 0, 1]],
  ['prismatic', '', 0.2, [1, -0.2, 0]],
  ['fixed', '', 1, [1, 0, 0]],
  ['floating', '', 1, [1, 0, 0]],
])('a %s joint %s at %d', (type, more, value, end) => {
  const robot = model(withJoint(type, more))
  setJoints(robot, [value, 9]) // it has no second joint
  expect(placeOf(robot, 'end')).toEqual(end)
})

test('a joint follows another one, but not itself', () => {
  const gripper = (leader: string) => `
    <robot name="gripper">
      <link name="palm"/><link name="left"/><link name="right"/>
      <joint name="a" type="prismatic"><parent link="palm"/><child link="left"/><mimic joint="${leader}"/></joint>
      <joint name="b" type="prismatic"><parent link="palm"/><child link="right"/>
        <mimic joint="a" multiplier="-2" offset="0.1"/></joint>
    </robot>`
  const robot = model(gripper('motor'))
  robot.setJoint('a', 0.3)
  expect([placeOf(robot, 'left')[0], placeOf(robot, 'right')[0]]).toEqual([0.3, -0.5])
  expect(() => model(gripper('b'))).toThrow('follows itself')
})

test('the calibration moves the joints of the drawing', () => {
  const difference = { theta: 0, d: 0.01, a: 0.02, alpha: 0 }
  expect(placeOf(model(withJoint('revolute'), [difference]), 'end')).toEqual([1.02, -0.01, 0])
})

test('what a description draws', () => {
  const { links, renderSettings, name } = readDescription(`
    <Robot name="arm">
      <material name="paint"><color rgba="1 0.5 0 0.4"/></material>
      <render_settings ambient_light_color="#fff"/><render_settings ambient_light_intensity="2"/>
      <link name="base">
        <collision><geometry><sphere radius="9"/></geometry></collision>
        <visual><origin xyz="0 0 1"/><geometry><cylinder radius="0.1" length="2"/></geometry><material name="paint"/></visual>
        <visual><geometry><mesh filename="package://arm/a.DAE" scale="1 1 -1"/></geometry></visual>
        <visual><geometry/></visual>
      </link>
    </Robot>`)
  const upright = { xyz: [0, 0, 0], rpy: [0, 0, 0] }
  expect({ name, renderSettings }).toEqual({
    name: 'arm',
    renderSettings: { ambient_light_color: '#fff', ambient_light_intensity: '2' },
  })
  expect(links[0].visuals).toEqual([
    {
      origin: { ...upright, xyz: [0, 0, 1] },
      shape: { kind: 'cylinder', radius: 0.1, length: 2 },
      paint: { rgba: [1, 0.5, 0, 0.4] },
    },
    { origin: upright, shape: { kind: 'mesh', file: 'package://arm/a.DAE', scale: [1, 1, -1] } },
  ])
  expect(readDescription('<link name="alone"/>')).toMatchObject({ name: 'virtual_robot' })
  expect(() => readDescription('no description')).toThrow()
})

test.each([
  ['package://arm/a.dae', 'http://box/packages', 'http://box/packages/arm/a.dae'],
  ['package://arm/a.dae', 'http://box/arm', 'http://box/arm/a.dae'],
  ['parts/a.dae', '', 'http://box/public/parts/a.dae'],
])('%s with the packages in "%s"', (file, packages, address) => {
  expect(fileAddress(file, 'http://box/public/arm.urdf', packages)).toBe(address)
})

test('tool spheres hang on the flange, wherever the tool centre point is', () => {
  const joints = [0.4, -0.7, 1.9, 0.3, -1.2, 2.5]
  const centre = [0.02, 0.03, 0.1, 0, 0, 0]
  const tool = [0, 0.2, 0.3, 1, 0, 0]
  const arm = new MovingArm()
  const parts = { description: readDescription(describeRobot('VR5')), bodies: new Map() }
  arm.become({ parts, differences: [], dof: 6, mounted: [] })
  const sphere = placedAt(new Group(), centre)
  arm.spheres.add(sphere)
  arm.follow(joints)
  arm.followTcp(forwardKinematics(joints, tool))
  arm.tryOffset(tool)
  for (const glide of arm.glides) glide.step(Infinity)

  const told = new Vector3(...forwardKinematics(joints, centre))
  expect(sphere.getWorldPosition(new Vector3()).distanceTo(told)).toBeCloseTo(0, 6)
})

test('a model whose files wait on a dead connection is asked for anew', async () => {
  const file =
    '<robot><link><visual><geometry><mesh filename="arm.3ds"/></geometry></visual></link></robot>'
  const ends: AbortSignal[] = []
  vi.stubGlobal('ProgressEvent', Event) // the loader of files wants it
  vi.stubGlobal('fetch', async (what: string | Request) => {
    if (typeof what === 'string')
      return Object.defineProperty(new Response(file), 'url', { value: what })
    ends.push(what.signal)
    if (ends.length > 1) return new Response(new ArrayBuffer(6))
    return new Promise((_, reject) => what.signal.addEventListener('abort', reject))
  })
  const loading = loadModel('http://127.0.0.1/arm.urdf', '')
  await expect.poll(() => ends.length).toBe(1)
  doubtDepartures()
  endDepartures()
  const { bodies } = await loading
  expect([bodies.size, ends.length, ends[0].aborted]).toEqual([1, 2, true])
})
