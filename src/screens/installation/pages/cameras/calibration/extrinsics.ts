import type { CameraExtrinsics } from '@/shared/wire/cameras'

const AXES = [0, 1, 2]

/** Towards zero, by its digits: 0.000251 times a million is a little less than 251. */
function cutToSixPlaces(value: number) {
  if (!(Math.abs(value) >= 1e-6)) return '0'
  return String(Number(String(value).replace(/(\.\d{6})\d+$/, '$1')))
}

export const matrixOf = (result?: CameraExtrinsics) =>
  AXES.map((row) =>
    AXES.map((column) => cutToSixPlaces(result?.R_cam2gripper?.[3 * row + column] ?? 0)),
  )

export const translationOf = (result?: CameraExtrinsics) =>
  `{${(result?.t_cam2gripper?.length ? result.t_cam2gripper : [0, 0, 0]).join(' , ')}}`
