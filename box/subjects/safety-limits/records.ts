/*
 * Builds the default limits and presets, and judges limits at two levels. The edit functions
 * refuse what cannot be used at all, such as a list of the wrong length, and return a complete
 * record to store. The full rules are applied by refuseIllegalLimits to a whole safety set, so
 * limits that pass as an edit can still be refused there.
 */
import { areLimitsLegal } from '@/shared/robot/limit-faults'
import type { JointLimitSet, RobotLimitProfile } from '@/shared/wire/safety'
import { armConfiguration } from '../../controller/arm-configuration'
import { Refusal } from '../../doors/refusal'
import type { Safety } from '../../subject'

const { joint } = armConfiguration.Joint
const lowest = joint.map(({ min_limit }) => min_limit)
const highest = joint.map(({ max_limit }) => max_limit)
const fastest = joint.map(({ v_max }) => v_max)

/**
 * Several fields share one array, so treat these as read-only and copy before a change.
 */
export const jointLimits: JointLimitSet = {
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
 * For Most, the first value 300 becomes 75, and 37.5 in reduced mode.
 */
const limits = (type: string, share: number): RobotLimitProfile => {
  const normal = [300, 40, 0.4, 0.5, 1.5, 250, 1.5, 250].map((value) => value * share)
  return { type, normal, reduced: normal.map((value) => value / 2) }
}
export const limitPresets = {
  most: limits('Most', 0.25),
  more: limits('More', 0.5),
  less: limits('Less', 0.75),
  least: limits('Least', 1),
}
/**
 * In the Less preset this place holds 1.125, and 0.5625 in reduced mode.
 */
export const TOOL_SPEED = 4 // its place among those limits
const limitRange = {
  min: [10, 2, 0.05, 0.05, 0.1, 20, 0.1, 20],
  max: [600, 80, 0.8, 1, 5, 500, 5, 500],
}

/**
 * The route and refuseIllegalLimits both use this, so the range shown is also the range judged.
 */
export const robotLimitSet = (current: RobotLimitProfile) => ({
  limitRange,
  factoryPreset: limitPresets,
  current,
})

const noLimits = () =>
  new Refusal(400, 'These are no limits for this arm', '这些限制不适用于此机械臂')

/** What the arm can do stays as it is stored. A value beyond that is kept, to be flagged. */
export function editedJointLimits(stored: JointLimitSet, sent: JointLimitSet): JointLimitSet {
  const { normalMin, normalMax, reducedMin, reducedMax, speedlimitNormal, speedlimitReduced } = sent
  // Picked by name, so values sent for what the arm can do are left out.
  const edited = {
    normalMin,
    normalMax,
    reducedMin,
    reducedMax,
    speedlimitNormal,
    speedlimitReduced,
  }
  const count = stored.jointMinPositions.length
  // Must come before the comparisons below: a missing value would compare as false and pass.
  if (Object.values(edited).some(({ length }) => length !== count)) throw noLimits()
  // A minimum equal to its maximum passes.
  if (normalMin.some((min, at) => min > normalMax[at] || reducedMin[at] > reducedMax[at]))
    throw noLimits()
  // Zero is refused too: enforceLimits divides by these speeds and leaves out what is not finite,
  // so a zero would act as no limit.
  if ([...speedlimitNormal, ...speedlimitReduced].some((speed) => speed <= 0)) throw noLimits()
  return { ...stored, ...edited, reducedModeDisable: sent.reducedModeDisable }
}

/** A preset is never judged, so its name brings its own values. */
export function editedRobotLimits({ type, normal, reduced }: RobotLimitProfile) {
  if ([normal, reduced].some(({ length }) => length !== limitRange.min.length)) throw noLimits()
  const preset = Object.values(limitPresets).find((one) => one.type === type)
  return preset ?? { type, normal, reduced }
}

export function refuseIllegalLimits(safety: Safety) {
  if (!areLimitsLegal(safety.jointLimits, robotLimitSet(safety.robotLimits)))
    throw new Refusal(400, 'The safety limits break the rules', '安全限制不符合规则')
}
