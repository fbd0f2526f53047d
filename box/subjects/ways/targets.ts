/*
 * Turns the target of a move into a tool pose in the base and the joints that reach it. Targets
 * given as joints go through forward kinematics, and those given as a pose go through the arm's
 * solver, which starts from joints close by. An offset first resolves the target it starts from by
 * calling the same function again. Unknown TCPs or features, and values that are not six numbers,
 * throw a failure.
 */
import {
  frameOf,
  minus,
  plus,
  poseOf,
  product,
  rotated,
  rotationOf,
  times,
  transposed,
} from '@/shared/geometry/frame'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_inverse, pose_trans } from '@/shared/geometry/pose'
import { featurePoseOf, targetOf, TOOL_NAMES } from '@/shared/geometry/target'
import type { Joints, Pose } from '@/shared/wire/robot'
import { featuresOf } from '../../backend/features'
import type { Box } from '../../box'
import { isSixNumbers } from '../../controller/arm'
import { failure } from '../../controller/failure'
import type { Six, Target, ToolChoice } from './order'

/** A pose of the tool, and the joints for it. Those are empty where it is out of reach. */
export interface Spot {
  pose: Pose
  joints: Joints
}

/**
 * A string is looked up among the TCPs of the installation. Any other choice is a switch between
 * the active tool and no tool at all.
 */
export function toolOf({ installation }: Box, choice: ToolChoice, active: Pose) {
  if (typeof choice !== 'string') return choice ? active : NO_OFFSET
  const tcp = installation.data.tcps.find(({ name }) => name === choice)
  if (!tcp) throw failure('There is no TCP {}', choice)
  return tcp.offset
}

/**
 * A feature that has been moved takes precedence over the pose kept with the installation's
 * features.
 */
function featureOf(box: Box, name = '') {
  const pose = box.movedFeatures.get(name) ?? featurePoseOf(name, featuresOf(box))
  if (!pose) throw failure('There is no feature {}', name)
  return pose
}

/** The rotation of a feature. That of "Tool" is the one of the tool at `pose`. */
export const axesOf = (box: Box, name: string, pose: Pose) =>
  frameOf(TOOL_NAMES.includes(name) ? pose : featureOf(box, name)).rotation

/** A waypoint variable holds both a pose in the base and joints. */
function sixOf(box: Box, given: Six, part: 'pose' | 'joint') {
  if ('feature' in given) return { six: featureOf(box, given.feature), isInBase: true }
  // Object() turns null and undefined into an empty object, so the lookup yields undefined instead
  // of throwing.
  const own: unknown = Object(given.value)[part]
  const six = own ?? given.value
  if (!isSixNumbers(six)) throw failure('A pose, an offset or a joint position is six numbers')
  return { six, isInBase: own !== undefined }
}

/** Where a target is now, for an arm that comes from these joints. */
export function spotOf(box: Box, target: Target, from: Joints, tool: Pose): Spot {
  const byJoints = (joints: Joints) => ({ joints, pose: forwardKinematics(joints, tool) })
  const byPose = (pose: Pose, near: Joints) => ({
    pose,
    joints: box.arm.solve(near, pose, tool)[0],
  })

  switch (target.kind) {
    case 'previous':
      return byJoints(from)
    case 'home':
      return byJoints(box.installation.data.home)
    case 'taught': {
      const { anchor, feature, usesJoints = false } = target
      const frame = { feature: featureOf(box, feature), tool, usesJoints }
      return targetOf(target, anchor, frame, (near, to) => box.arm.solve(near, to, NO_OFFSET)[0])
    }
    case 'joints':
      return byJoints(sixOf(box, target.of, 'joint').six)
    case 'pose': {
      const { six, isInBase } = sixOf(box, target.of, 'pose')
      // Six plain numbers count in the feature the target lies within, so they are carried into
      // the base. A feature or the pose part of a variable is there already.
      return byPose(isInBase ? six : pose_trans(featureOf(box, target.within), six), from)
    }
    case 'difference': {
      const [a, b, here] = [target.from, target.to, byJoints(from).pose].map(frameOf)
      const place = plus(here.place, minus(b.place, a.place))
      // Multiplied from the left: undo the rotation of a, apply that of b, and put the result in
      // front of the present one. Equal rotations of a and b leave the tool as it is.
      const rotation = [b.rotation, transposed(a.rotation), here.rotation].reduce(product)
      return byPose(poseOf({ place, rotation }), from)
    }
    case 'offset': {
      const { pose, joints } = spotOf(box, target.from, from, tool)
      const { six } = sixOf(box, target.by, 'pose')
      // Typed numbers are millimetres and degrees, so 80 becomes 0.08 m and 20 becomes about 0.349
      // rad. Others are taken as metres and radians.
      const [length, angle] = target.isTyped ? [0.001, Math.PI / 180] : [1, 1]
      // Without named axes the offset runs along the flange, found by taking the tool off the
      // pose.
      const axes = target.axes
        ? axesOf(box, target.axes, pose)
        : frameOf(pose_trans(pose, pose_inverse(tool))).rotation
      const start = frameOf(pose)
      const place = plus(start.place, rotated(axes, times(six.slice(0, 3), length)))
      const turn = rotationOf(times(six.slice(3), angle))
      // The turn is made about the chosen axes but expressed in the base, hence the axes on one
      // side and their transpose on the other. The place is computed apart from it, so a pure turn
      // leaves the tip where it was.
      const rotation = [axes, turn, transposed(axes), start.rotation].reduce(product)
      // A start that is out of reach has no joints to solve from, yet the offset from it may be
      // reachable, so the arm's own joints serve instead.
      return byPose(poseOf({ place, rotation }), joints.length ? joints : from)
    }
  }
}
