/*
 * Serves the joint and robot limits, takes edits of them and leaves their enforcement to
 * enforceLimits. An edit is checked and completed by the record functions, then stored through
 * setSafety. Routes with ssb in their path read what is in force, so their answers can differ from
 * the stored ones. The switches call setSafety directly, past the checks on edits.
 */
import { mapJointLimits } from '@/shared/robot/limit-entries'
import type { JointLimitSet, RobotLimitProfile } from '@/shared/wire/safety'
import { armConfiguration } from '../../controller/arm-configuration'
import { subject } from '../../subject'
import { enforceLimits } from './enforce'
import {
  editedJointLimits,
  editedRobotLimits,
  jointLimits,
  limitPresets,
  robotLimitSet,
  TOOL_SPEED,
} from './records'

declare module '../../subject' {
  interface Safety {
    jointLimits: JointLimitSet
    robotLimits: RobotLimitProfile
  }
  interface Switches {
    /** Edits: the first joint's reduced maximum and the reduced power lie above the normal ones. */
    breakLimits(): void
    addSeventhJoint(): void
  }
}

/**
 * A new box starts with the loosest preset.
 */
export default subject({
  safety: { jointLimits, robotLimits: limitPresets.least },
  routes: ({ installation, arm }) => ({
    'GET /api/installation/safety/joint-limits': () => installation.data.safety.jointLimits,
    'GET /api/installation/safety/robot-limits': () =>
      robotLimitSet(installation.data.safety.robotLimits),
    'PUT /api/installation/safety/joint-limits'(sent) {
      // The stored limits supply what an edit may not change, and the number of joints that each
      // sent list must have.
      const stored = installation.data.safety.jointLimits
      installation.setSafety({ jointLimits: editedJointLimits(stored, sent) })
      return true
    },
    'PATCH /api/installation/safety/robot-limits'(sent) {
      // Needs no stored set: the robot limits are replaced whole, by the sent values or by the
      // preset of that name.
      installation.setSafety({ robotLimits: editedRobotLimits(sent) })
      return true
    },
    'GET /api/installation/safety/joint-tcp-limit'() {
      // The normal limits are used here even while the arm is in reduced mode.
      const { jointLimits: joints, robotLimits } = installation.inForce
      return {
        jointMaxAcc: Math.max(...armConfiguration.Joint.joint.map(({ a_max }) => a_max)),
        jointMaxSpeed: Math.max(...joints.speedlimitNormal),
        tcpMaxAcc: armConfiguration.Tool.a_tool_limit,
        tcpMaxSpeed: Math.min(robotLimits.normal[TOOL_SPEED], armConfiguration.Tool.v_tool_limit),
      }
    },
    'GET /api/installation/safety/joint-limits/ssb/position': () =>
      installation.inForce.jointLimits,
    'GET /api/installation/safety/joint-limits/ssb/speed': () => installation.inForce.jointLimits,
    'GET /api/installation/safety/robot-limits/ssb': () => installation.inForce.robotLimits,
    'GET /api/installation/safety/verify-data-available': () => ({
      jointLimit: installation.data.safety.jointLimits.normalMin.length !== arm.joints.length,
      robotLimit: false,
    }),
    'POST /api/installation/safety/make-data-available'() {
      // Puts the default joint limits back in place of the stored ones. The robot limits are not
      // part of this call.
      installation.setSafety({ jointLimits })
      return true
    },
  }),
  switches: ({ installation }) => ({
    breakLimits() {
      const { jointLimits: joints, robotLimits: robot } = installation.data.safety
      // The lists are copied by with, so the defaults and presets that they may share stay as they
      // are. From the least preset the reduced power becomes 310 against a normal 300. The type
      // turns to Custom because a preset's name stands for its own values.
      installation.setSafety({
        jointLimits: {
          ...joints,
          reducedMax: joints.reducedMax.with(0, joints.normalMax[0] + 0.1),
        },
        robotLimits: {
          ...robot,
          type: 'Custom',
          reduced: robot.reduced.with(0, robot.normal[0] + 10),
        },
      })
    },
    // Starts from the defaults, so repeated calls do not add an eighth. With six joints the length
    // is then 7 against 6, which verify-data-available reports as jointLimit true.
    addSeventhJoint() {
      installation.setSafety({
        jointLimits: mapJointLimits(jointLimits, (list) => [...list, list[0]]),
      })
    },
  }),
  on: enforceLimits,
})
