/*
 * Derives the limits of a new box from the arm's configuration and a table of presets, and serves
 * them. Routes read either the stored limits or those in force. When safety settings are applied,
 * the normal joint range in force is handed to the arm.
 */
import type { JointLimitSet, RobotLimitProfile } from '@/shared/wire/safety'
import { armConfiguration } from '../controller/arm-configuration'
import { subject } from '../subject'

declare module '../subject' {
  interface Safety {
    jointLimits: JointLimitSet
    robotLimits: RobotLimitProfile
  }
}

const { joint } = armConfiguration.Joint
const lowest = joint.map(({ min_limit }) => min_limit)
const highest = joint.map(({ max_limit }) => max_limit)
const fastest = joint.map(({ v_max }) => v_max)

/**
 * The same array stands under several names, such as lowest in three places. Changing one in place
 * would change the others, so an edit must build a new array.
 */
const jointLimits: JointLimitSet = {
  jointMinPositions: lowest,
  jointMaxPositions: highest,
  jointMaxVelocity: fastest,
  normalMin: lowest,
  normalMax: highest,
  reducedMin: lowest,
  reducedMax: highest,
  speedlimitNormal: fastest,
  speedlimitReduced: fastest.map((speed) => speed / 2),
  reducedModeDisable: false,
}

/**
 * The share scales the full values, and reduced mode halves the result: for More, 300 becomes 150
 * and then 75.
 */
const limits = (type: string, share: number): RobotLimitProfile => {
  const normal = [300, 40, 0.4, 0.5, 1.5, 250, 1.5, 250].map((value) => value * share)
  return { type, normal, reduced: normal.map((value) => value / 2) }
}
/**
 * The smaller the share, the tighter the limits: the fifth value runs 0.375, 0.75, 1.125 and 1.5
 * from most to least.
 */
const limitPresets = {
  most: limits('Most', 0.25),
  more: limits('More', 0.5),
  less: limits('Less', 0.75),
  least: limits('Least', 1),
}
/**
 * Counted from 0, so it picks the 1.5 of the least preset.
 */
const TOOL_SPEED = 4 // its place among those limits
/**
 * Follows the order of the limits above: the tool speed at place 4 ranges from 0.1 to 5.
 */
const limitRange = {
  min: [10, 2, 0.05, 0.05, 0.1, 20, 0.1, 20],
  max: [600, 80, 0.8, 1, 5, 500, 5, 500],
}

export default subject({
  safety: { jointLimits, robotLimits: limitPresets.least },
  routes: ({ installation, arm }) => ({
    'GET /api/installation/safety/joint-limits': () => installation.data.safety.jointLimits,
    'GET /api/installation/safety/robot-limits': () => ({
      limitRange,
      factoryPreset: limitPresets,
      current: installation.data.safety.robotLimits,
    }),
    'GET /api/installation/safety/joint-tcp-limit'() {
      // The tool speed given is the lower of the limit in force and what the arm itself can do.
      const { jointLimits: joints, robotLimits } = installation.inForce
      return {
        jointMaxAcc: Math.max(...joint.map(({ a_max }) => a_max)),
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
      installation.setSafety({ jointLimits })
      return true
    },
  }),
  on: ({ arm, installation }) => ({
    safetyApplied() {
      // Read from what is in force, so an edit that is merely stored does not reach the arm here.
      const { normalMin, normalMax } = installation.inForce.jointLimits
      arm.limits = { min: normalMin, max: normalMax }
    },
  }),
})
