/*
 * Answers the HTTP calls that lead a page through a hand-eye calibration: select a camera, record
 * a capture pose, start, poll, then read and apply the result. The state and its rules stay in the
 * box's calibration, and the handlers turn its answers into wire values or refusals.
 */
import { frameOf } from '@/shared/geometry/frame'
import type { CameraExtrinsics } from '@/shared/wire/cameras'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { TRUE_MOUNTS, type Mount } from './mounting'

const noResult = () => new Refusal(400, 'There is no calibration result', '没有标定结果')

function extrinsicsOf(mount?: Mount): CameraExtrinsics {
  // Empty arrays tell the page that there is no calibration yet.
  if (!mount) return { R_cam2gripper: [], t_cam2gripper: [] }
  const { rotation, place } = frameOf(mount.pose)
  // The rotation goes out as nine numbers in one flat array, the place in metres rounded to 1e-6.
  return { R_cam2gripper: rotation.flat(), t_cam2gripper: place.map((m) => +m.toFixed(6)) }
}

export const calibrationRoutes = ({ cameraCalibration: calibration }: Box): Routes => ({
  'POST /api/installation/general/camera/select-camera-calib': ({ id }) => calibration.select(id),
  'GET /api/installation/general/camera/get-camera-external-param': () =>
    extrinsicsOf(calibration.camera?.calibration),
  'POST /api/installation/general/camera/set-first-point': () =>
    calibration.recordCapturePose() ? 0 : 1,
  'POST /api/installation/general/camera/verify-pose-available': () => !!calibration.samples,
  'POST /api/installation/general/camera/start-auto-calib': ({ type }) =>
    type in TRUE_MOUNTS && calibration.start(type),
  'GET /api/installation/general/camera/query-calib-status': () => calibration.status,
  'POST /api/installation/general/camera/stop-calib'() {
    // Without a run this changes nothing, and the answer is still true.
    calibration.stop()
    return true
  },
  'GET /api/installation/general/camera/query-calib-res'() {
    if (!calibration.result) throw noResult()
    return extrinsicsOf(calibration.result)
  },
  'POST /api/installation/general/camera/apply-calib-res'() {
    if (!calibration.apply()) throw noResult()
    return true
  },
})
