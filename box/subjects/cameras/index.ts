/*
 * Assembles the camera subject of the box: its data, state, routes, test switches and the API
 * paths that depend on a version. The camera records belong to the installation, whereas the real
 * mounting is kept apart in the lasting state, so that a calibration has something true to find.
 * Photos are drawn from that mounting and the arm's joints, not from what a record claims.
 */
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { cameraApi } from '@/shared/paths'
import { Mounting } from '@/shared/robot/cameras'
import type { Joints, Pose } from '@/shared/wire/robot'
import { armConfiguration } from '../../controller/arm-configuration'
import { Refusal } from '../../doors/refusal'
import { subject } from '../../subject'
import { Calibration } from './calibration'
import { calibrationRoutes } from './calibration-routes'
import { Cameras } from './cameras'
import { catalogueFiles, DEVICES } from './catalogue'
import { TRUE_MOUNTS, type Mount } from './mounting'
import { factoryCameras, type CameraRecord } from './records'
import { routes } from './routes'

declare module '../../subject' {
  interface InstallationData {
    cameras: CameraRecord[]
  }
  interface LastingState {
    /** How the cameras are really mounted. */
    cameraCell: { mount: Mount }
  }
  interface LiveState {
    cameras: Cameras
    cameraCalibration: Calibration
  }
  interface Switches {
    /** 1: on the flange. 2: above the table, with the board on the flange. */
    mountCamera(type: number): void
    /** A pose that will do for a calibration, with either mounting. */
    getCapturePose(): { joints: Joints; pose: Pose }
  }
}

/** The pose from which the cameras see the board. */
const HOME = armConfiguration.Geometry.q_home

export default subject({
  installation: { cameras: factoryCameras },
  files: () => ({ '/example.cam': 'The simulated box never loads a driver.\n' }),
  fieldDevices: DEVICES,
  publicFiles: catalogueFiles,
  // Starts on the flange, the same kind of mounting as in the factory calibration of the first
  // camera.
  lasting: () => ({ cameraCell: { mount: TRUE_MOUNTS[Mounting.onFlange] } }),
  live: (box) => ({ cameras: new Cameras(box), cameraCalibration: new Calibration(box) }),
  routes: (box) => ({ ...routes(box), ...calibrationRoutes(box) }),
  // The camera records are part of the installation, so a calibration begun on the old ones must
  // not outlive them.
  on: ({ cameraCalibration }) => ({ installationReplaced: () => cameraCalibration.forget() }),
  switches: ({ cameraCell, arm }) => ({
    // The joints stay the same, but the pose is worked out at each call, since it depends on the
    // tool offset of that moment.
    getCapturePose: () => ({ joints: HOME, pose: forwardKinematics(HOME, arm.tcpOffset) }),
    mountCamera(type) {
      // Refused before the assignment, so an unknown type leaves the present mounting in place.
      if (!TRUE_MOUNTS[type]) throw new Refusal(400, 'There is no such mounting', '安装方式不存在')
      // Set inside the object, not by replacing `cameraCell`: the routes have taken that object
      // out of the box once and would go on with the old one.
      cameraCell.mount = TRUE_MOUNTS[type]
    },
  }),
  since: {
    cameras: ['/api/installation/general/camera/'],
    cameraTest: [cameraApi.testDriverConnect, cameraApi.takePhoto],
    cameraCalibration: [
      cameraApi.selectCameraCalib,
      cameraApi.getCameraExternalParam,
      cameraApi.setFirstPoint,
      cameraApi.verifyPoseAvailable,
      cameraApi.startAutoCalib,
      cameraApi.queryCalibStatus,
      cameraApi.stopCalib,
      cameraApi.queryCalibRes,
      cameraApi.applyCalibRes,
    ],
  },
})
