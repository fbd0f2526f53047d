import { poseAngle, show, withDigits, length } from '@/shared/formats/units'
import type { Pose } from '@/shared/wire/robot'
import { units } from '@/store/units'

/** Half a turn reads the same from either side: noise must not change its sign. */
export const withSteadySign = (turn: number) =>
  turn < 0.00005 - Math.PI ? turn + 2 * Math.PI : turn

/** The values of a pose as the operator reads them, turns first. */
export const turnsAndPlace = (pose: Pose) => [
  ...pose.slice(3).map((angle) => show(angle, withDigits(poseAngle, 3), units.value)),
  ...pose.slice(0, 3).map((distance) => show(distance, length, units.value)),
]
