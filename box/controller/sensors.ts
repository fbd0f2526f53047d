import {
  cross,
  dot,
  frameOf,
  minus,
  pointIn,
  product,
  times,
  transposed,
  turnOf,
} from '@/shared/geometry/frame'
import { forwardKinematics, jointFrames } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'
import type { Arm } from './arm'
import { armConfiguration } from './arm-configuration'

const { mass } = armConfiguration.Link
const MOMENT = 0.001 // s

/** Speed of the tool centre point along and about the axes of the base. */
export function tcpSpeed({ joints, motion, tcpOffset }: Arm) {
  const next = joints.map((angle, i) => angle + motion.speeds[i] * MOMENT)
  const [from, to] = [joints, next].map((at) => frameOf(forwardKinematics(at, tcpOffset)))
  const turn = turnOf(product(to.rotation, transposed(from.rotation)))
  return times([...minus(to.place, from.place), ...turn], 1 / MOMENT)
}

/** What hangs on the flange: kg, and its centre of gravity in the flange's frame in m. */
export interface Load {
  mass: number
  cog: number[]
}

/** What the joints must bear to hold the arm and its load, in Nm. */
export function holdingTorques(joints: Joints, load: Load) {
  const frames = jointFrames(joints)
  const flange = frames.at(-1)!
  const bodies = [
    ...frames.map(({ place }, link) => ({ place, mass: mass[link] })),
    { place: pointIn(flange, load.cog), mass: load.mass },
  ]
  return frames.map(({ rotation, place }, joint) => {
    const axis = rotation.map((row) => row[2])
    return bodies
      .slice(joint)
      .map((body) => dot(axis, cross(minus(body.place, place), [0, 0, 9.81 * body.mass])))
      .reduce((sum, torque) => sum + torque)
  })
}

/** Drifts slowly about a value. */
export const drift = (value: number, range: number, phase = 0) =>
  value + range * Math.sin(performance.now() / 60_000 + phase)
