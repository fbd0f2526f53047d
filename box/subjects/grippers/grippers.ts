/*
 * Runs the gripper records of the installation against the devices that really hang on the ports.
 * A status isn't stored but worked out on demand from the record, the arm's power, the start time
 * and the matching device. Enabling only notes when the gripper is due; `look` has to be called
 * regularly, since it ends the start and makes the gripper's tip the default TCP. Orders pass
 * through `run`, which makes its checks before it touches the device.
 */
import { randomUUID } from 'node:crypto'
import { pose_trans } from '@/shared/geometry/pose'
import { controllerName, fitsModel, GripperStatus } from '@/shared/robot/grippers'
import { gates } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import type { GripperPresets } from '@/shared/wire/grippers'
import type { Identifier } from '@/shared/wire/identifier'
import type { Box } from '../../box'
import { failureText } from '../../controller/failure'
import { Refusal } from '../../doors/refusal'
import { infoOf, modelOf } from './catalogue'
import type { Device } from './device'
import type { GripperRecord } from './records'

const START_TIME = 2000 // ms from enabling until a gripper answers

/** What a node wants of a gripper. */
export type GripperOrder = Device['targets'] & { presets: GripperPresets }

export const outOfRange = () =>
  new Refusal(400, "A value lies outside the gripper's range", '数值超出夹爪的范围')

/**
 * The percentages are shares, as in the ranges of the models: half speed is 0.5, not 50.
 */
export function fitsPresets(model: string, presets: GripperPresets) {
  const info = infoOf(model) ?? {}
  return (
    fitsModel(info, 'force', presets.force) &&
    fitsModel(info, 'velocity', presets.velocityPercent) &&
    fitsModel(info, 'torque', presets.torquePercent) &&
    fitsModel(info, 'r_velocity', presets.rVelocityPercent)
  )
}

/** The grippers of the installation, as the controller runs them. */
export class Grippers {
  /** By their ids: from when on those that were just enabled answer. */
  private starting = new Map<Identifier, number>()

  constructor(private box: Box) {}

  /**
   * Read afresh from the installation, because `change` replaces the list instead of altering it.
   */
  get records() {
    return this.box.installation.data.grippers
  }

  /**
   * Throws for an unknown name, where `modelOf` gives undefined.
   */
  named(name: string) {
    const record = this.records.find((one) => one.name === name)
    if (!record)
      throw new Refusal(400, failureText('There is no gripper {}', name), `${name} 不存在`)
    return record
  }

  modelOf(name: string) {
    return infoOf(this.records.find((one) => one.name === name)?.model ?? '')
  }

  /**
   * The controller may know a gripper by another name than its record, depending on the interface
   * version. Names that go to it or come from it must pass through here.
   */
  controllerNameOf({ name }: { name: string }) {
    const isPlain = checkVersion(this.box.options.interfaceVersion, ...gates.plainGripperNames)
    return controllerName(name, isPlain)
  }

  /** The one that the record describes, if there is one. */
  deviceOf({ model, deviceName, slaveId }: GripperRecord) {
    return this.box.gripperDevices.find(
      (one) => one.model === model && one.port === deviceName && one.slaveId === Number(slaveId),
    )
  }

  /**
   * A gripper that is due and well still counts as inactive until `look` has ended its start. So
   * whoever sees status 0 after enabling also finds the tip's TCP in place. A failure such as a
   * missing device shows as soon as the gripper is due.
   */
  statusOf(record: GripperRecord) {
    const isStarting = this.starting.has(record.id)
    if (!record.enable || !this.box.arm.power.isUp || !this.isDue(record))
      return GripperStatus.inactive
    const status = this.answerOf(record)
    return isStarting && !status ? GripperStatus.inactive : status
  }

  /** Nothing unless it works. */
  working(record?: GripperRecord) {
    // Status 0 means that all is well, hence the negation.
    return record && !this.statusOf(record) ? this.deviceOf(record) : undefined
  }

  /**
   * The record passed in stays as it was, so a caller that goes on afterwards must read the new
   * one.
   */
  change({ id }: GripperRecord, part: Partial<GripperRecord>) {
    const grippers = this.records.map((one) => (one.id === id ? { ...one, ...part } : one))
    this.box.installation.set({ grippers })
    return true
  }

  enable(record: GripperRecord, enable: boolean) {
    this.deviceOf(record)?.stop()
    // Noted before the record changes: an enabled record without a start time would count as due
    // at once. At pace 20 the gripper is due after 100 ms.
    if (enable) this.starting.set(record.id, performance.now() + START_TIME / this.box.options.pace)
    else this.starting.delete(record.id)
    return this.change(record, { enable })
  }

  /** Begins the move, or says why not. */
  run(name: string, { presets, ...targets }: GripperOrder) {
    const record = this.named(name)
    const device = this.working(record)
    const info = infoOf(record.model) ?? {}
    // A disabled gripper has no working device either, so this check must precede the next for the
    // error to name the real cause.
    if (!record.enable)
      throw new Refusal(400, failureText('The gripper {} is disabled', name), `夹爪 ${name} 未使能`)
    if (!device)
      throw new Refusal(
        400,
        failureText('The gripper {} is not ready', name),
        `夹爪 ${name} 未就绪`,
      )
    const { position, angle } = targets
    if (
      !fitsPresets(record.model, presets) ||
      (position !== undefined && !fitsModel(info, 'stroke', position)) ||
      (angle !== undefined && !fitsModel(info, 'angle', angle))
    )
      throw outOfRange()
    // By now nothing can be refused any more, so a refused order leaves the presets and targets of
    // the device alone. `move` uses up the targets.
    Object.assign(device, { presets, targets })
    device.move()
    return device
  }

  /** Again and again: devices go off with the arm's power, and those that were enabled come up. */
  look() {
    // While the power is off this happens at each look; repeating it does no harm, as a device at
    // rest stays where it is.
    for (const device of this.box.arm.power.isUp ? [] : this.box.gripperDevices) {
      device.isSilent = false
      device.stop()
    }
    for (const record of this.records) {
      if (!this.starting.has(record.id) || !this.isDue(record)) continue
      // The start stays pending without power, without an answer or with a fault. The gripper thus
      // comes up by itself once the cause is gone, for example when its record gets the right ID.
      if (!this.box.arm.power.isUp || this.answerOf(record)) continue
      // Ended before the TCP is set, so this happens once per start and a default chosen later
      // isn't overruled.
      this.starting.delete(record.id)
      if (record.enable && record.enableCollision) this.makeTipDefault(record)
    }
  }

  forgetStarts() {
    this.starting.clear()
  }

  /**
   * Needs a model that is in the catalogue. The tip lies along the z axis of the mount: a mount at
   * 0.01 and a tip of 0.13 give 0.14. A TCP that already has the name is replaced in its place and
   * keeps its id, so repeated calls add no second one.
   */
  makeTipDefault({ name: gripper, model, mountPose }: GripperRecord) {
    const { installation } = this.box
    const name = `${gripper}_TCP`
    const offset = pose_trans(mountPose, [0, 0, modelOf(model)!.tip, 0, 0, 0])
    const others = installation.data.tcps.map((tcp) => ({ ...tcp, isDefault: false }))
    const old = others.findIndex((tcp) => tcp.name === name)
    const tip = { id: others[old]?.id ?? randomUUID(), name, offset, isDefault: true }
    installation.set({ tcps: old < 0 ? [...others, tip] : others.with(old, tip) })
  }

  /**
   * Without a start time the gripper is due, which is the normal state of one that came up
   * earlier.
   */
  private isDue({ id }: GripperRecord) {
    return performance.now() >= (this.starting.get(id) ?? 0)
  }

  /**
   * The first cause found wins: no answer, then not enabled, then the device's own fault, which is
   * 0 if there is none.
   */
  private answerOf(record: GripperRecord) {
    const device = this.deviceOf(record)
    if (!device || device.isSilent) return GripperStatus.noAnswer
    return device.neverEnables ? GripperStatus.notEnabled : device.fault
  }
}
