import type { JointLimitSet, RobotLimitSet } from '../wire/safety'

/** Less than any screen shows, and more than a value loses on its way through other units. */
const TOLERANCE = 1e-4

/** For each value: whether it lies above one of its bounds. */
const above = (values: number[], ...bounds: number[][]) =>
  values.map((value, at) => bounds.some((bound) => value > bound[at] + TOLERANCE))
const below = (values: number[], ...bounds: number[][]) =>
  values.map((value, at) => bounds.some((bound) => value < bound[at] - TOLERANCE))

/** For each column and joint: whether the value is illegal. */
export const jointLimitFaults = (set: JointLimitSet) => ({
  normalMin: below(set.normalMin, set.jointMinPositions),
  normalMax: above(set.normalMax, set.jointMaxPositions),
  reducedMin: below(set.reducedMin, set.normalMin, set.jointMinPositions),
  reducedMax: above(set.reducedMax, set.normalMax, set.jointMaxPositions),
  speedlimitNormal: above(set.speedlimitNormal, set.jointMaxVelocity),
  speedlimitReduced: above(set.speedlimitReduced, set.speedlimitNormal, set.jointMaxVelocity),
})

const PRESETS = ['most', 'more', 'less', 'least'] as const

/** The preset that the robot's limits stand for. None: they are custom. */
export const presetOf = ({ current, factoryPreset }: RobotLimitSet) =>
  PRESETS.find((name) => factoryPreset[name].type === current.type)

/** For each mode and row of the robot's limits: whether the value is illegal. A preset is always legal. */
export function robotLimitFaults(set: RobotLimitSet): Record<'normal' | 'reduced', boolean[]> {
  if (presetOf(set)) return { normal: [], reduced: [] }
  const { current, limitRange } = set
  const { min, max } = limitRange
  const outside = (values: number[]) =>
    below(values, min).map((isBelow, at) => isBelow || above(values, max)[at])
  const normal = outside(current.normal)
  const isLooser = above(current.reduced, current.normal)
  const reduced = outside(current.reduced).map(
    (isOut, at) => isOut || (!normal[at] && isLooser[at]),
  )
  return { normal, reduced }
}

export const areLimitsLegal = (joints: JointLimitSet, robot: RobotLimitSet) =>
  [jointLimitFaults(joints), robotLimitFaults(robot)].every(
    (faults) => !Object.values(faults).flat().includes(true),
  )
