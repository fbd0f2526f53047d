import { asHeld, withDigits } from '@/shared/formats/units'
import { pose_inverse, pose_trans, unit_trans, type OrientationMode } from '@/shared/geometry/pose'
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

export const shownOrientation = (offset: Pose, { modes }: Unit) =>
  converted(offset.slice(3), modes.at(0)).map((value) => value || 0)

/** The offset after one of the three shown values was typed. */
export function withTypedOrientation(offset: Pose, unit: Unit, place: number, typed: number) {
  const shown = shownOrientation(offset, unit).with(place, typed)
  return [...offset.slice(0, 3), ...converted(shown, unit.modes.at(1))]
}

export type TaughtPoint = Pick<MovePageResult, 'changePose' | 'changeTcpOffset'>

/** The angles of a tool centre point that is parallel to the feature at the taught point. */
export function anglesAlong(feature: Pose, { changePose, changeTcpOffset }: TaughtPoint) {
  const baseInFlange = pose_trans(changeTcpOffset, pose_inverse(changePose))
  return pose_trans(baseInFlange, [...changePose.slice(0, 3), ...feature.slice(3, 6)]).slice(3)
}
