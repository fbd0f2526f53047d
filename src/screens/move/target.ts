import { computed, shallowRef, watch } from 'vue'
import { externalAxes } from '@/link/installation/external-axes'
import { askPlace, type Place } from '@/link/motion/place'
import { solve } from '@/link/motion/solve'
import { isInTime } from '@/link/sdk/topics'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { seenFrom, type MoveAxis } from '@/shared/geometry/move-frame'
import { isSamePose, pose_trans } from '@/shared/geometry/pose'
import type { Joints, Pose } from '@/shared/wire/robot'
import { openRequest } from '@/shell/navigation/move'
import { state } from '@/store'
import { units } from '@/store/units'
import { isAxisOnly, linkedAxes } from './control'
import { frame, frameName, isFrameKnown } from './frames'
import { isAtPose, isAxisAt, showsJoints, showsPose } from './reached'

/** Where Auto drives the arm: its joints turn to a posture, or its tool goes straight to a pose of the base. */
export interface Target {
  /** The posture at the end; empty while it isn't known, or when the arm can't be there. */
  joints: Joints
  pose?: Pose
  /** Typed, and not driven to yet: what is a hundredth of a degree away is not there. */
  isNew?: boolean
  /** The pose as it was typed. Other angles can say the same. */
  typed?: Pose
}

/** What the open request wants to be reached. */
export const askedTarget = shallowRef<Target>()
/** What the operator has typed, or where a button drives the arm. */
export const ownTarget = shallowRef<Target>()

export const target = computed(() => askedTarget.value ?? ownTarget.value)

/** As it is drawn. */
export const shownPlace = (): Place => ({
  joints: [...state.data.CURRENT_JOINT_POSITIONS],
  pose: [...state.data.CURRENT_TCP_POSE],
  axes: externalAxes.positions,
})

/** Nothing is left to do for Auto. Only its own target counts while a request is open. */
export function isAtTarget(place: Place) {
  const axisNow = (name: string) => place.axes[externalAxes.names.indexOf(name)]
  const { type, targetAxisInfo: axis } = openRequest.value ?? {}
  if (type === 'moveExternalAxis' && axis) return isAxisAt(axisNow(axis.name), axis.position)
  if (!target.value) return true
  if (!linkedAxes.value.every(({ name, target }) => Math.abs(axisNow(name) - target) <= 0.001))
    return false
  if (isAxisOnly.value) return true

  const { joints, pose, isNew } = target.value
  const { joints: now, pose: tool } = place
  if (!pose) return isNew ? showsJoints(now, joints, units.value) : arraysAlmostEqual(now, joints)
  return tool.length === 6 && (isNew ? showsPose : isAtPose)(tool, pose, units.value)
}
export const isThere = computed(() => isAtTarget(shownPlace()))

// What was reached is over: who then moves the arm away, and types one value, doesn't want the others back.
watch(
  () => isThere.value && !state.data.buttonIsPress && ownTarget.value,
  (reached) => reached && (ownTarget.value = undefined),
)

/** What is shown as a target: nothing once the arm is there. */
export const shownTarget = computed(() => (isThere.value ? undefined : target.value))

/** The tool in the chosen frame, and the pose to which it goes. */
export const toolInFrame = computed(() => {
  const { CURRENT_TCP_POSE: pose } = state.data
  return pose.length === 6 && isFrameKnown.value ? seenFrom(frame.value, [...pose]) : undefined
})
export const targetInFrame = computed(() => {
  const { pose, typed } = shownTarget.value ?? {}
  if (!pose || !isFrameKnown.value) return undefined
  return typed && isSamePose(pose_trans(frame.value, typed), pose)
    ? typed
    : seenFrom(frame.value, pose)
})

/** What isn't typed stays as it is: Auto would drive back to what a gap has left on the screen. */
const placeNow = async () => (isInTime('actual_q') ? shownPlace() : askPlace())

export async function typeJoint(joint: number, angle: number) {
  const now = await placeNow()
  const { pose, joints } = shownTarget.value ?? {}
  const start = pose || !joints?.length ? now.joints : joints
  ownTarget.value = { joints: start.with(joint, angle), isNew: true }
}

export async function typePose(axis: MoveAxis, value: number) {
  const shownIn = frameName.value
  const { pose: tool } = await placeNow()
  if (frameName.value !== shownIn || !isFrameKnown.value) return
  const base = shownIn === 'Tool' ? tool : frame.value
  const typed = (targetInFrame.value ?? seenFrom(base, tool)).with(axis, value)
  const pose = pose_trans(base, typed)
  const wanted: Target = { pose, typed, joints: [], isNew: true }
  ownTarget.value = wanted
  const outcome = await solve(pose).catch(() => undefined) // a move asks again, and tells
  if (outcome?.[1] === 0 && ownTarget.value === wanted)
    ownTarget.value = { ...wanted, joints: outcome[0] }
}
