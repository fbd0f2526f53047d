/*
 * Turns the gripper fields into a GripperOrder, used both for the script's moveGripper call and
 * for the test function that runs the gripper directly.
 */
import type { Box } from '@box/box'
import { inBox } from '@box/kinds'
import type { GripperOrder } from '@box/subjects/grippers/grippers'
import type { Values } from '@/program/model/fields'
import { valuesOf } from '@/program/model/values'
import { hasSetting } from '@/shared/robot/grippers'
import gripper, { hasPositionChoice } from './kind'

function gripperOrder({ grippers }: Box, v: Values<typeof gripper.fields>): GripperOrder {
  // An unknown model becomes an empty one. It has no position choice, so the position is still
  // sent.
  const model = grippers.modelOf(v.gripper_name) ?? {}
  // The position flag counts only where the model leaves a choice; elsewhere the position is sent
  // even if the flag is false.
  const grips = v.gripper_enable_position_control || !hasPositionChoice(model)
  const turns = v.gripper_enable_rotation_control && hasSetting(model, 'angle')
  return {
    position: grips ? v.gripper_position : undefined,
    angle: turns ? v.gripper_rotation_angle : undefined,
    presets: {
      workMode: v.gripper_work_mode,
      force: v.gripper_force,
      velocityPercent: v.gripper_velocity,
      torquePercent: v.gripper_rotation_torque,
      rVelocityPercent: v.gripper_rotation_velocity,
    },
  }
}

export default inBox(gripper, {
  script(v, lua) {
    lua.call(
      'moveGripper',
      v.gripper_name,
      gripperOrder(lua.box, v),
      v.gripper_enable_motion_completed,
    )
  },
  functions: (box) => ({
    'GripperNode.test'(id) {
      // The test takes the values from the tree by id, and does not use
      // gripper_enable_motion_completed.
      const v = valuesOf(box.tree.nodeOf(id, gripper), gripper)
      box.grippers.run(v.gripper_name, gripperOrder(box, v))
      return true
    },
  }),
})
