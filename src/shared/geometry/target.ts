import type { Joints, Pose } from '../wire/robot'
import { NO_OFFSET } from './kinematics'
import { isSamePose, pose_inverse, pose_trans } from './pose'

/** Every arm has them. Documents store them in the language in which they were made. */
export const BASE_NAMES = ['Base', '基座', 'ベース', '베이스', 'Основание']
export const TOOL_NAMES = ['Tool', '工具', 'ツール', '툴', 'Инструмент']
export const isOwnFeature = (name: string) => BASE_NAMES.includes(name) || TOOL_NAMES.includes(name)

export const isSameFeature = (a: string, b: string) =>
  a === b || [BASE_NAMES, TOOL_NAMES].some((names) => names.includes(a) && names.includes(b))

/** What a Move chooses for its waypoints. Without a Move: the active TCP, in the base. */
export interface FrameChoice {
  type?: string
  useJoints?: boolean
  useActiveTCP?: boolean
  tcp?: string
  feature?: string
}

export interface Installed {
  tcps: readonly { name: string; offset: Pose; isDefault?: boolean | number }[]
  features: readonly { name: string; pose: Pose; hasDefined?: boolean }[]
}

/** The frame of a move, as poses. */
export interface MoveFrame {
  /** Zeros for "Base" and "Tool". */
  feature: Pose
  tool: Pose
  usesJoints: boolean
}

/** Nothing: the installation lacks it, or it isn't taught. */
export const featurePoseOf = (name: string | undefined, features: Installed['features']) =>
  !name || isOwnFeature(name)
    ? NO_OFFSET
    : features.find((one) => one.name === name && one.hasDefined)?.pose

/** A run begins with the default TCP as the active one. Nothing: the feature or the TCP is lost. */
export function moveFrameOf(choice: FrameChoice, installed: Installed): MoveFrame | undefined {
  const { type, useJoints, useActiveTCP = true, tcp } = choice
  const { tcps, features } = installed
  const unnamed = (useActiveTCP && tcps.find(({ isDefault }) => isDefault)?.offset) || NO_OFFSET
  const tool = !useActiveTCP && tcp ? tcps.find(({ name }) => name === tcp)?.offset : unnamed
  const feature = featurePoseOf(choice.feature, features)
  const usesJoints = !!useJoints && (type === 'MOVE_J' || type === 'MOVE_S')
  return feature && tool && { feature, tool, usesJoints }
}

/** Files may have numbers as texts, and an empty list for zeros. */
const whole = (pose?: Pose) => (pose?.length === 6 ? pose.map(Number) : NO_OFFSET)

/**
 * Where a taught waypoint is now: `pose` is that of the frame's tool, in the base. It follows its feature from
 * `baseToFeature`, where that was when it was taught. `solve` gives the joints for a pose of the flange, at once or
 * later, and an empty list for one out of reach. With nothing changed they are the taught ones exactly.
 */
export function targetOf<Solved extends Joints | Promise<Joints>>(
  taught: { pose: Pose; position: Joints; tcpOffset?: Pose },
  baseToFeature: Pose | undefined,
  { feature, tool, usesJoints }: MoveFrame,
  solve: (near: Joints, flange: Pose) => Solved,
): { pose: Pose; joints: Joints | Solved } {
  const [then, was, joints] = [
    whole(taught.pose),
    whole(baseToFeature),
    taught.position.map(Number),
  ]
  const taughtFlange = pose_trans(then, pose_inverse(whole(taught.tcpOffset)))
  if (usesJoints) return { pose: pose_trans(taughtFlange, tool), joints }

  const pose = isSamePose(was, feature)
    ? then
    : pose_trans(feature, pose_trans(pose_inverse(was), then))
  const flange = pose_trans(pose, pose_inverse(tool))
  return { pose, joints: isSamePose(flange, taughtFlange) ? joints : solve(joints, flange) }
}
