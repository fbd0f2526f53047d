import { composed, frameOf, plus, pointIn, times, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { LASER_COUNTS_PER_METRE, LASER_SIGNALS, laserOnValue } from '@/shared/wire/line-laser'
import type { Joints } from '@/shared/wire/robot'
import type { Box } from '../../../box'
import { failure } from '../../../controller/failure'
import type { DeviceRecord } from '../../field-devices'
import type { DeviceSignal } from '../../modbus/polling'
import { cutOfJoint } from './workpiece'

export const DEVICE = { name: 'Line laser', ip: '192.168.1.81', port: 502 } satisfies DeviceRecord

/** The brand at which the sensor answers makes no difference but for its on-value. */
export class LineLaser {
  isConnected = false
  isOn = false
  job = 0

  constructor(private box: Box) {}

  private get setup() {
    return this.box.installation.data.lineLaser
  }

  private get isReachable() {
    const { device_ip, device_port } = this.setup.connection
    return this.box.fieldDevices.atAddress(device_ip, device_port)?.record.name === DEVICE.name
  }

  get isAnswering() {
    return this.isConnected && this.isReachable
  }

  /** False: nothing answers at its address. */
  connect() {
    if (!this.isReachable) return false
    if (!this.isConnected) this.job = this.setup.connection.task_number
    this.isConnected = true
    return true
  }

  disconnect() {
    this.isConnected = this.isOn = false
  }

  /** The joint in the sensor's plane, as finely as its registers tell it. */
  private reading(joints: Joints) {
    if (!this.isOn) return undefined
    const cut = cutOfJoint(frameOf(forwardKinematics(joints)), this.box.weldWorkpiece.shift)
    return cut?.map((value) => Math.round(value * LASER_COUNTS_PER_METRE))
  }

  /** For a program: it needs the sensor now, with this job. */
  prepare(job = this.job) {
    if (!this.setup.calibration) throw failure('The line laser is not calibrated')
    if (!this.connect()) throw failure('The line laser does not answer')
    Object.assign(this, { isOn: true, job })
  }

  /** Where the controller takes the joint to be, in the base: by the stored calibration and global offset. */
  locate(joints: Joints): Vector | undefined {
    const { calibration, offset } = this.setup
    if (!this.isAnswering) throw failure('The line laser does not answer')
    const counts = this.reading(joints)
    if (!counts || !calibration) return undefined
    const tool = frameOf(forwardKinematics(joints, calibration.tool))
    const sensor = composed(tool, frameOf(calibration.result))
    const found = pointIn(sensor, times(counts, 1 / LASER_COUNTS_PER_METRE))
    return plus(found, times([offset.offset_x, offset.offset_y, offset.offset_z], 0.001))
  }

  /** What connecting adds to the controller's Modbus signals. */
  signals(): DeviceSignal[] {
    if (!this.isConnected) return []
    const on = laserOnValue(this.setup.connection.laser_brand)
    const counts = this.reading(this.box.arm.joints)
    const [x, y, z] = (counts ?? [0, 0, 0]).map((count) => count & 0xffff)
    const values = {
      operate: this.isOn ? on : 0,
      job: this.job,
      validity: counts ? on : 0,
      x,
      y,
      z,
    }
    return Object.entries(LASER_SIGNALS).map(([key, name]) => ({
      name,
      value: this.isReachable ? values[key as keyof typeof values] : undefined,
    }))
  }
}
