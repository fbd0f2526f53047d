import {
  composed,
  cross,
  dot,
  frameOf,
  minus,
  product,
  times,
  transposed,
  turnOf,
  type Frame,
} from '@/shared/geometry/frame'
import { forwardKinematics, jointFrame } from '@/shared/geometry/kinematics'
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

/** What the joints must bear to hold the arm and its payload, in Nm. */
export function holdingTorques(joints: Joints, payload: number) {
  const frames: Frame[] = []
  for (const [joint, angle] of joints.entries()) {
    const own = jointFrame(joint, angle)
    frames.push(joint ? composed(frames[joint - 1], own) : own)
  }
  const weights = mass.map((link, i) => 9.81 * (i === 5 ? link + payload : link))
  return frames.map(({ rotation, place }, joint) => {
    const axis = rotation.map((row) => row[2])
    return frames
      .slice(joint)
      .map((link, i) => dot(axis, cross(minus(link.place, place), [0, 0, weights[joint + i]])))
      .reduce((sum, torque) => sum + torque)
  })
}

/** Drifts slowly about a value. */
export const drift = (value: number, range: number, phase = 0) =>
  value + range * Math.sin(performance.now() / 60_000 + phase)
