import { asHeld, withDigits } from '@/shared/formats/units'
import {
  isSamePose,
  pose_inverse,
  pose_trans,
  unit_trans,
  type OrientationMode,
} from '@/shared/geometry/pose'
import type { MovePageResult } from '@/shared/robot/move-request'
import type { Pose } from '@/shared/wire/robot'

const RADIANS = { quantity: withDigits(asHeld('rad'), 3), bound: 3.14159265358979 }
const DEGREES = { quantity: withDigits(asHeld('°'), 2), bound: 180 }

/** The ways to write an orientation. `modes` lead there from a pose's angles, and back. */
export const ORIENTATION_UNITS = [
  { label: 'Rotation Vector [rad]', ...RADIANS, modes: [1, 4] },
  { label: 'Rotation Vector [°]', ...DEGREES, modes: [2, 5] },
  { label: 'RPY[rad]', ...RADIANS, modes: [] },
  { label: 'RPY[°]', ...DEGREES, modes: [3, 6] },
] as const
type Unit = (typeof ORIENTATION_UNITS)[number]

const converted = ([a, b, c]: number[], mode?: OrientationMode) =>
  mode ? unit_trans(a, b, c, mode) : [a, b, c]

/** The three values as the operator has left them. */
export interface TypedOrientation {
  unit: Unit
  values: number[]
}

export const withOrientation = (offset: Pose, { unit, values }: TypedOrientation) => [
  ...offset.slice(0, 3),
  ...converted(values, unit.modes.at(1)),
]

/** Several vectors say the same. What was typed stays for as long as it says what is stored, or the next value would change another one. */
export function shownOrientation(offset: Pose, unit: Unit, typed: TypedOrientation[] = []) {
  const isStored = (one: TypedOrientation) =>
    one.unit === unit && isSamePose(withOrientation(offset, one), offset)
  return (
    typed.find(isStored)?.values ??
    converted(offset.slice(3), unit.modes.at(0)).map((value) => value || 0)
  )
}

export type TaughtPoint = Pick<MovePageResult, 'changePose' | 'changeTcpOffset'>

/** The angles of a tool centre point that is parallel to the feature at the taught point. */
export function anglesAlong(feature: Pose, { changePose, changeTcpOffset }: TaughtPoint) {
  const baseInFlange = pose_trans(changeTcpOffset, pose_inverse(changePose))
  return pose_trans(baseInFlange, [...changePose.slice(0, 3), ...feature.slice(3, 6)]).slice(3)
}
