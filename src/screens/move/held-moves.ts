/*
 * Describes the buttons that drive the arm while they are held. Each entry tells whether it is
 * barred or done, gives an order from the place known now, and prepares the move when pressed,
 * which may check the target and ask the arm where it stands. Home and Zero share `toJoints`,
 * Align repeats its check until the arm stands where it was assumed, and Auto builds its orders in
 * `toTarget`. They share `ownTarget`, the target in sight.
 */
import type { IconName } from '@/kit/icons'
import { externalAxes } from '@/link/installation/external-axes'
import type { Prepared } from '@/link/motion/hold'
import { moveOrder, type MoveOrder } from '@/link/motion/move-orders'
import { askPlace } from '@/link/motion/place'
import { solve } from '@/link/motion/solve'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { angle, show } from '@/shared/formats/units'
import { seenFrom } from '@/shared/geometry/move-frame'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { openRequest } from '@/shell/navigation/move'
import { state } from '@/store'
import { isArmKnown, isAutomatic } from '@/store/getters'
import { has } from '@/store/has'
import { units } from '@/store/units'
import type { TextKey } from '@/texts/rows'
import { moveAxis, movingGroup } from './axes/moves'
import { axisGroup, isAxisOnly, linkedAxes } from './control'
import { frame } from './frames'
import { home } from './installation'
import { mayGoTo } from './may-go-to'
import { isLocked } from './modes'
import { isAtPose } from './reached'
import { turnsAndPlace } from './shown'
import { isThere, ownTarget, shownPlace, target, type Target } from './target'

const HUNDREDTH = 0.0101 * (Math.PI / 180) // of a degree, as far as it is shown
const UPRIGHT = 0.002 // rad

const standsAt = (joints: Joints) =>
  arraysAlmostEqual(state.data.CURRENT_JOINT_POSITIONS, joints, HUNDREDTH)

/** The tool points straight down. */
function isAligned() {
  const [, , , rx, ry] = state.data.CURRENT_TCP_POSE
  // The angle between the tool's axis and straight down; RZ has no part in it. With RX at pi and
  // RY at 0 it is acos(1) = 0, with both at 0 it is pi.
  return Math.acos(-Math.cos(rx) * Math.cos(ry)) <= UPRIGHT
}

/** The target is seen while the button is held. That of a request stays in sight instead. */
function showWhile(press: AbortSignal, shown: Target) {
  ownTarget.value = shown
  press.addEventListener('abort', () => (ownTarget.value = undefined))
}

/**
 * The pose is turned into the chosen frame only for the shown values; `wanted` itself stays in the
 * base.
 */
const isReachable = (wanted: Target, press: AbortSignal) =>
  mayGoTo(
    wanted,
    wanted.pose
      ? turnsAndPlace(seenFrom(frame.value, wanted.pose))
      : wanted.joints.map((joint) => show(joint, angle, units.value)),
    press,
  )

/** One of the buttons that drive the arm to a certain place while they are held. */
interface HeldMove {
  text: TextKey
  icon: IconName
  /** The arm may not be moved so: that also ends a move. */
  isBarred: () => boolean
  /** There is nothing to do, or too little is known to do it. */
  isDone: () => boolean
  order: () => MoveOrder | undefined
  prepare: (press: AbortSignal) => Prepared | Promise<Prepared>
}

const isBarred = () => isLocked.value || isAutomatic.value

/** All joints turn at once. */
const toJoints = (joints: () => Joints | undefined) => ({
  isBarred,
  // `order` and `prepare` take the joints for granted, so this must be false before either is
  // called.
  isDone: () => !joints() || standsAt(joints()!),
  order: () => moveOrder('moveJoint', joints()!),
  prepare(press: AbortSignal) {
    showWhile(press, { joints: joints()! })
    return true
  },
})

/**
 * Position and RZ stay, and `with` leaves the given pose untouched: RX 3.0, RY 0.2, RZ 1.5 becomes
 * -pi, 0, 1.5.
 */
const aligned = (tool: readonly number[]): Pose => tool.with(3, -Math.PI).with(4, 0)

/** What is drawn is checked while the arm is asked. Only if that stands elsewhere it takes another round. */
async function align(seen: Pose, press: AbortSignal): Promise<Prepared> {
  const pose = aligned(seen)
  showWhile(press, { pose, joints: [] })
  const [mayGo, now] = await Promise.all([isReachable({ pose, joints: [] }, press), askPlace()])
  // A listener added after the abort never runs, so another round would leave its target in sight
  // for good.
  press.throwIfAborted()
  // The check was made for another place, so its outcome is dropped and the round starts again
  // from where the arm really stands.
  if (!isAtPose(now.pose, seen, units.value)) return align(now.pose, press)
  const showPosture = ([joints, code]: [Joints, Code]) => {
    // The solution may come after the button was let go, and must not bring back a target that is
    // already cleared.
    if (!press.aborted && !code) ownTarget.value = { pose, joints }
  }
  solve(pose, now.joints).then(showPosture, () => {}) // nobody waits for that
  return mayGo && moveOrder('moveLine', aligned(now.pose))
}

const auto: HeldMove = {
  text: 'Auto',
  icon: 'target',
  // A paused program doesn't bar this move although the modes are locked, and `isAutomatic` isn't
  // asked here.
  isBarred: () => !isArmKnown.value || (isLocked.value && state.data.runStatusNow !== 'Paused'),
  isDone: () => isThere.value || !toTarget(),
  order: () => toTarget(),
  async prepare(press) {
    press.addEventListener('abort', () => {
      if (ownTarget.value) ownTarget.value = { ...ownTarget.value, isNew: false }
    })
    const isForAxis = openRequest.value?.type === 'moveExternalAxis'
    // What stays must be ordered to its present place, so that place is asked for afresh: the
    // other axes of a group that moves together, or the arm when only axes move.
    const staysInPart = isForAxis ? has.axisGroupMoves : isAxisOnly.value
    const [mayGo, now] = await Promise.all([
      isForAxis || isReachable(target.value!, press),
      staysInPart ? askPlace({ withAxes: isForAxis }) : undefined,
    ])
    // Without a fresh place this is just the outcome of the check; with one, the order is built
    // anew from it.
    return mayGo && (!now || toTarget(now))
  },
}
export const isAutoDone = auto.isDone

export const heldMoves: HeldMove[] = [
  { text: 'Home', icon: 'home-position', ...toJoints(() => home.value) },
  {
    text: 'Zero',
    icon: 'zero',
    ...toJoints(() => Array<number>(state.data.robotDof).fill(0)),
  },
  {
    text: 'Align',
    icon: 'align',
    isBarred,
    // The length is tested first, as `isAligned` reads angles that a shorter pose lacks.
    isDone: () => state.data.CURRENT_TCP_POSE.length !== 6 || isAligned(),
    order: () => moveOrder('moveLine', aligned(state.data.CURRENT_TCP_POSE)),
    prepare: (press) => align([...state.data.CURRENT_TCP_POSE], press),
  },
  auto,
]

/** What isn't to move is told to stay where it is. */
function toTarget(now = shownPlace()) {
  // A request for a single axis goes its own way and needs no target of the arm.
  const { type, targetAxisInfo: axis } = openRequest.value ?? {}
  if (type === 'moveExternalAxis' && axis) return toAxisTarget(axis, now.axes)
  if (!target.value) return undefined
  const { joints, pose } = target.value
  if (!linkedAxes.value.length)
    return pose ? moveOrder('moveLine', pose) : moveOrder('moveJoint', joints)

  // Three wanted positions for a group with two defined axes leave the third without a name. Then
  // nothing is ordered, rather than a list that doesn't fit the group.
  if (!axisGroup.value || linkedAxes.value.some(({ name }) => !name)) return undefined
  const { groupName } = axisGroup.value
  const axes = linkedAxes.value.map(({ target }) => target)
  // The order for arm and group always names a place for the arm, so an arm that stays gets its
  // own.
  const stays = isAxisOnly.value
  return pose
    ? moveOrder('moveLineWithAxisGroup', stays ? now.pose : pose, groupName, axes)
    : moveOrder('moveJointWithAxisGroup', stays ? now.joints : joints, groupName, axes)
}

function toAxisTarget(
  wanted: { name: string; groupName: string; position: number },
  positions: number[],
) {
  // The request names group and axis by name. If either isn't found, or a needed position is
  // unknown, there is no order.
  const found = externalAxes.groups.find(({ groupName }) => groupName === wanted.groupName)
  const group =
    found && movingGroup(found, { names: externalAxes.names, positions }, has.axisGroupMoves)
  const axis = group?.axes.find(({ name }) => name === wanted.name)
  return axis && moveAxis(group!, axis, wanted.position)
}
