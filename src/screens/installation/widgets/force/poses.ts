import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { getRobotProxy } from '@/link/sdk/sdk'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_axis_angle, pose_inverse, pose_trans } from '@/shared/geometry/pose'
import type { Joints, Pose } from '@/shared/wire/robot'
import type { Wrench } from '@/shared/wire/tool-io'
import { state } from '@/store'
import { resultText } from '@/texts/sdk-errors'
import type { TextKey } from '@/texts/rows'
import { logged } from './logged'

export interface ReferencePose {
  label: TextKey
  desc: TextKey
  /** The axis of the flange that points down, and along which the sensor feels the weight. */
  axis: number
  flange: Pose
  /** The posture that the picture shows. */
  example: Joints
  /** The arm reaches the pose near this posture; without one, near where it stands. */
  seed?: Joints
}

export const POSES: ReferencePose[] = [
  {
    label: 'Position 1',
    desc: 'Tool flange Z-axis downward',
    axis: 2,
    flange: [0.494206, -0.157854, 0.294193, -3.13488, 0.001394, 1.659642],
    example: [-0.06, -0.19, 1.9, 0.52, 1.57, -1.72],
  },
  {
    label: 'Position 2',
    desc: 'Tool flange X-axis downward',
    axis: 0,
    flange: [0.486499, -0.184011, 0.565889, -2.732277, 1.563508, -2.732659],
    example: [-0.14, -0.15, 1.74, 1.88, 1.71, 3.14],
    seed: [
      -0.1439896632895322, -0.5960299395560634, 0.6290166624187563, 1.2255702007504181,
      1.7174039839624204, -1.5700981950940989,
    ],
  },
  {
    label: 'Position 3',
    desc: 'Tool flange Y-axis downward',
    axis: 1,
    flange: [0.486499, -0.184011, 0.565889, -1.577513, 0.077, -1.570552],
    example: [-0.14, -0.15, 1.74, 1.88, 1.71, 1.65],
  },
]

/** A reading, and where the flange was. The tool may be another one by the time it is used. */
export interface ForcePoseEntry {
  flange: Pose
  force: Wrench
}

const WIDEST_ANGLE = Math.PI / 6
const SHORT_BY = 0.15 // rad

export const flangeAt = (pose: Pose, tool: Pose = NO_OFFSET) => pose_trans(pose, pose_inverse(tool))

export const activeTool = () =>
  logged('getTcpOffset', getRobotProxy().getRobotConfig().getTcpOffset())

/** Readings and poses as a calibration takes them: it counts with the active tool. */
export async function forcesAndPoses(entries: ForcePoseEntry[]): Promise<[Wrench[], Pose[]]> {
  const tool = await activeTool()
  return [entries.map(({ force }) => force), entries.map(({ flange }) => pose_trans(flange, tool))]
}

export function isNearReference(flange: Pose, reference: ReferencePose) {
  const angle = pose_axis_angle(flange, reference.flange, reference.axis)
  writeLog(`rmath_pose_axis_angle => ${angle}`)
  return angle < WIDEST_ANGLE
}

async function jointsFor({ flange, seed }: ReferencePose, tool: Pose) {
  const pose = await logged('poseTrans', getRobotProxy().getMath().poseTrans(flange, tool))
  const { robotDof, CURRENT_JOINT_POSITIONS } = state.data
  const from = seed ?? CURRENT_JOINT_POSITIONS
  const near = Array.from({ length: robotDof }, (_, joint) => from[joint] ?? 0)
  const solving = getRobotProxy().getRobotAlgorithm().inverseKinematics(near, pose)
  const [joints, code] = await logged('inverseKinematics', solving, near, pose)
  if (!code) return joints

  const text = resultText(code, 'inverseKinematics')
  writeLog(`No joints for ${pose} near ${near}: ${code}, ${text}`, { level: 'WARN' })
  toast(text, 'error')
  return undefined
}

/** With the base, the elbow and the wrist on the same sides. The last joint only turns the tool. */
const isPostureOf = (joints: Joints, seed: Joints) =>
  seed.slice(0, -1).every((angle, joint) => Math.abs(joints[joint] - angle) < Math.PI / 2)

/**
 * Where the last joint can't turn as far as Position 2 asks, the controller answers with the arm swung over its base.
 * A little short of it, towards Position 3, only that joint moves between the two, and the measurement is as good.
 */
function withoutSwing([, second, third]: Joints[], tool: Pose) {
  const [, reference] = POSES
  if (isPostureOf(second, reference.seed!)) return second
  const flange = pose_trans(reference.flange, [0, 0, 0, 0, 0, -SHORT_BY])
  return jointsFor({ ...reference, flange, seed: third }, tool)
}

/** The joints of each reference pose. Nothing when one can't be reached, or isn't told. */
export async function findTargets() {
  const targets: Joints[] = []
  const tool = await activeTool()
  for (const reference of POSES) {
    const joints = await jointsFor(reference, tool)
    if (!joints?.length) return undefined
    targets.push(joints)
  }
  const second = await withoutSwing(targets, tool)
  return second?.length ? targets.with(1, second) : undefined
}
