import { clamp } from '../formats/numbers'
import {
  composed,
  cross,
  dot,
  frameOf,
  inverted,
  lengthOf,
  minus,
  plus,
  poseOf,
  rotated,
  rotationOf,
  times,
  transposed,
  type Frame,
} from './frame'
import type { Joints, Kinematics, Pose } from '../wire/robot'

/**
 * The arm, in m and rad: each joint's frame stands in the one before at Rx(alpha)·Tx(a)·Tz(d)·Rz(theta), and the joint
 * turns about its z. At zero the arm points straight up. Everything else about its shape follows from here.
 */
export const armKinematics: Kinematics = {
  theta: [0, Math.PI / 2, 0, -Math.PI / 2, 0, Math.PI / 2],
  beta: [0, 0, 0, 0, 0, 0],
  d: [0.152, 0.136, 0.118, 0.11, 0.104, 0.096],
  a: [0, 0, 0.43, 0.366, 0, 0],
  alpha: [0, Math.PI / 2, Math.PI, Math.PI, -Math.PI / 2, Math.PI / 2],
}

export const NO_OFFSET: Pose = [0, 0, 0, 0, 0, 0]

/** A joint's frame in the one before, with the joint at an angle. */
export function jointFrame(joint: number, angle = 0): Frame {
  const { theta, d, a, alpha } = armKinematics
  const tilt = rotationOf([alpha[joint], 0, 0])
  return composed(
    { rotation: tilt, place: rotated(tilt, [a[joint], 0, d[joint]]) },
    { rotation: rotationOf([0, 0, theta[joint] + angle]), place: [0, 0, 0] },
  )
}

/** Each joint's frame in the arm's base. The last one is the flange. */
export function jointFrames(joints: readonly number[]) {
  const frames: Frame[] = []
  for (const [joint, angle] of joints.entries()) {
    const own = jointFrame(joint, angle)
    frames.push(joint ? composed(frames[joint - 1], own) : own)
  }
  return frames
}

/** Where the tool centre point is, in the arm's base. */
export const forwardKinematics = (joints: Joints, tcpOffset = NO_OFFSET): Pose =>
  poseOf(
    [...joints.map((angle, joint) => jointFrame(joint, angle)), frameOf(tcpOffset)].reduce(
      composed,
    ),
  )

/** All postures that hold the tool centre point there, up to eight, with angles from -π to π. */
export function armPostures(near: Joints, pose: Pose, tcpOffset = NO_OFFSET): Joints[] {
  const { theta, d, a } = armKinematics
  const flange = composed(frameOf(pose), inverted(frameOf(tcpOffset)))
  const [flangeX, flangeY, flangeZ] = transposed(flange.rotation)
  const wrist = minus(flange.place, times(flangeZ, d[5]))

  // The axes of joints 2 to 4 are parallel: the wrist lies aside of the base by the same length in every posture.
  const aside = (d[1] - d[2] + d[3]) / Math.hypot(wrist[0], wrist[1])
  if (!(Math.abs(aside) <= 1)) return []
  const towards = Math.atan2(wrist[1], wrist[0])

  return [towards + Math.asin(aside), towards + Math.PI - Math.asin(aside)].flatMap((base) => {
    const ahead = [Math.cos(base), Math.sin(base), 0]
    const axis = [Math.sin(base), -Math.cos(base), 0]
    const bend = Math.acos(asCosine(dot(flangeZ, axis)))

    return [bend, -bend].flatMap((wrist2) => {
      const sine = Math.sin(wrist2)
      // With joint 6 parallel to joints 2 to 4 its angle is free: it stays where it is.
      const last = Math.abs(sine) < 1e-6 ? near[5] + theta[5] : undefined
      const upright =
        last === undefined
          ? times(cross(axis, flangeZ), 1 / sine)
          : plus(times(flangeX, Math.sin(last)), times(flangeY, Math.cos(last)))
      const wrist3 = last ?? Math.atan2(dot(upright, flangeX), dot(upright, flangeY))
      const tilt = Math.atan2(dot(upright, ahead), upright[2])

      const end = minus(wrist, times(upright, d[4]))
      const [out, up] = [dot(end, ahead), end[2] - d[0]]
      const cosine = (out * out + up * up - a[2] * a[2] - a[3] * a[3]) / (2 * a[2] * a[3])
      if (Math.abs(cosine) > 1 + 1e-9) return []
      const fold = Math.acos(asCosine(cosine))

      return [fold, -fold].map((elbow) => {
        const shoulder =
          Math.atan2(a[3] * Math.sin(elbow), a[2] + a[3] * Math.cos(elbow)) - Math.atan2(out, up)
        const joints = [base, shoulder, elbow, elbow - shoulder - tilt, wrist2, wrist3 - theta[5]]
        return joints.map((angle) => Math.atan2(Math.sin(angle), Math.cos(angle)))
      })
    })
  })
}

const asCosine = (value: number) => clamp(value, -1, 1)

/** Codes of the SDK: the pose is out of reach, or only within reach of joints that may not turn so far. */
const OUT_OF_REACH = -24
const OUT_OF_LIMITS = -27

/** The posture nearest to given joints. */
export function inverseKinematics(
  near: Joints,
  pose: Pose,
  tcpOffset = NO_OFFSET,
  mayTurnTo: (joints: Joints) => boolean = () => true,
): [joints: Joints, code: number] {
  const postures = armPostures(near, pose, tcpOffset)
  if (!postures.length) return [[], OUT_OF_REACH]
  const distance = (joints: Joints) => lengthOf(minus(joints, near))
  const [nearest] = postures.filter(mayTurnTo).toSorted((a, b) => distance(a) - distance(b))
  return nearest ? [nearest, 0] : [[], OUT_OF_LIMITS]
}
