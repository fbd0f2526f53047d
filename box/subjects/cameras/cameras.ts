import { composed, type Frame } from '@/shared/geometry/frame'
import { CUSTOM_BRAND, isFilledIn } from '@/shared/robot/cameras'
import type { CameraConfig } from '@/shared/wire/cameras'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { modelOf, referenceTypeOf } from './catalogue'
import { cameraAt } from './mounting'
import { seenBy } from './picture'
import { configOf, type CameraRecord } from './records'

/** The cameras of the installation, and what is true of them in the cell. All look from the same place. */
export class Cameras {
  constructor(private box: Box) {}

  get records() {
    return this.box.installation.data.cameras
  }

  find = (id: string) => this.records.find((record) => record.id === id)

  found(id: string) {
    const record = this.find(id)
    if (!record) throw new Refusal(400, 'There is no such camera', '相机不存在')
    return record
  }

  /** As a page sees it, once it has asked for the pose reference type. */
  configOf(id: string): CameraConfig | undefined {
    const record = this.find(id)
    return (
      record && {
        ...configOf(record),
        poseReferenceType: record.poseReferenceType || referenceTypeOf(record),
      }
    )
  }

  replace(record: CameraRecord) {
    const cameras = this.records.map((old) => (old.id === record.id ? record : old))
    this.box.installation.set({ cameras })
  }

  /** A device is plugged in at its address and port, and its driver is the one for that device. */
  answers(camera: CameraRecord) {
    const device = this.box.fieldDevices.atAddress(camera.ip, Number(camera.port))
    if (!isFilledIn(camera) || !device) return false
    return camera.brand === CUSTOM_BRAND || modelOf(camera)?.name === device.record.name
  }

  /** Where they really are now, in the base. */
  get frame() {
    return cameraAt(this.box.cameraCell.mount, this.box.arm.joints)
  }

  /** Where a camera says that a thing is: it sees it truly, and goes by its calibration if it has one. */
  reported({ calibration }: CameraRecord, thing: Frame) {
    if (!calibration) return thing
    return composed(cameraAt(calibration, this.box.arm.joints), seenBy(this.frame, thing))
  }
}
