import { cameraApi } from '@/shared/paths'
import { Mounting } from '@/shared/robot/cameras'
import { Refusal } from '../../doors/refusal'
import { subject } from '../../subject'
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
  }
  interface Switches {
    /** 1: on the flange. 2: above the table, with the board on the flange. */
    mountCamera(type: number): void
  }
}

export default subject({
  installation: { cameras: factoryCameras },
  fieldDevices: DEVICES,
  publicFiles: catalogueFiles,
  lasting: () => ({ cameraCell: { mount: TRUE_MOUNTS[Mounting.onFlange] } }),
  live: (box) => ({ cameras: new Cameras(box) }),
  routes,
  switches: ({ cameraCell }) => ({
    mountCamera(type) {
      if (!TRUE_MOUNTS[type]) throw new Refusal(400, 'There is no such mounting', '安装方式不存在')
      cameraCell.mount = TRUE_MOUNTS[type]
    },
  }),
  since: {
    cameras: ['/api/installation/general/camera/'],
    cameraTest: [cameraApi.testDriverConnect, cameraApi.takePhoto],
  },
})
