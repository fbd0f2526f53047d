import { DEGREE } from '../formats/numbers'
import type { JointLimitSet, RobotLimitProfile, RobotLimitSet } from '../wire/safety'

// What may be typed into a cell of the limits, and what follows from it. All in SI units.

const LEAST_SPAN = 7 * DEGREE
const SAME = 1e-9

export interface Bounds {
  min: number
  max: number
}

export type JointLimitList = Exclude<keyof JointLimitSet, 'reducedModeDisable'>
export type JointLimitName = Exclude<JointLimitList, `joint${string}`>
type OneJoint = Record<JointLimitList, number>

interface EntryRule {
  bounds(now: OneJoint): Bounds
  /** A reduced limit follows the normal one if it would lie beyond that, or if the two were equal. */
  follows?(now: OneJoint, value: number): Partial<OneJoint> | false
}

const isSame = (a: number, b: number) => Math.abs(a - b) < SAME

const RULES: Record<JointLimitName, EntryRule> = {
  normalMin: {
    bounds: (now) => ({ min: now.jointMinPositions, max: now.normalMax - LEAST_SPAN }),
    follows: ({ normalMin, reducedMin, reducedMax }, value) =>
      (reducedMin < value || isSame(reducedMin, normalMin)) && {
        reducedMin: value,
        reducedMax: Math.max(reducedMax, value + LEAST_SPAN),
      },
  },
  normalMax: {
    bounds: (now) => ({ min: now.normalMin + LEAST_SPAN, max: now.jointMaxPositions }),
    follows: ({ normalMax, reducedMin, reducedMax }, value) =>
      (reducedMax > value || isSame(reducedMax, normalMax)) && {
        reducedMax: value,
        reducedMin: Math.min(reducedMin, value - LEAST_SPAN),
      },
  },
  reducedMin: { bounds: (now) => ({ min: now.normalMin, max: now.reducedMax - LEAST_SPAN }) },
  reducedMax: { bounds: (now) => ({ min: now.reducedMin + LEAST_SPAN, max: now.normalMax }) },
  speedlimitNormal: {
    bounds: (now) => ({ min: 15 * DEGREE, max: now.jointMaxVelocity }),
    follows: ({ speedlimitNormal, speedlimitReduced }, value) =>
      (speedlimitReduced > value || isSame(speedlimitReduced, speedlimitNormal)) && {
        speedlimitReduced: value,
      },
  },
  speedlimitReduced: { bounds: (now) => ({ min: DEGREE, max: now.speedlimitNormal }) },
}

/** The record with each of its lists made anew. */
export const mapJointLimits = <Made>(
  set: JointLimitSet,
  make: (list: number[], name: JointLimitList) => Made,
) =>
  Object.fromEntries(
    Object.entries(set).map(([name, list]) => [
      name,
      Array.isArray(list) ? make(list, name as JointLimitList) : list,
    ]),
  ) as Record<JointLimitList, Made> & Omit<JointLimitSet, JointLimitList>

const ofJoint = (set: JointLimitSet, joint: number) => mapJointLimits(set, (list) => list[joint])

export const jointLimitBounds = (set: JointLimitSet, name: JointLimitName, joint: number) =>
  RULES[name].bounds(ofJoint(set, joint))

export function withJointLimit(
  set: JointLimitSet,
  name: JointLimitName,
  joint: number,
  value: number,
): JointLimitSet {
  const changed = { [name]: value, ...RULES[name].follows?.(ofJoint(set, joint), value) }
  return mapJointLimits(set, (list, one) =>
    one in changed ? list.with(joint, changed[one]!) : list,
  )
}

export type LimitMode = Exclude<keyof RobotLimitProfile, 'type'>

/** The reduced value bounds the normal one and the other way round, unless it is out of range itself. */
export function robotLimitBounds(
  { current, limitRange }: RobotLimitSet,
  mode: LimitMode,
  row: number,
): Bounds {
  const range = { min: limitRange.min[row], max: limitRange.max[row] }
  const other = current[mode === 'normal' ? 'reduced' : 'normal'][row]
  if (other < range.min || other > range.max) return range
  return { ...range, [mode === 'normal' ? 'min' : 'max']: other }
}
