import { DriveMode, scaleOf } from '@/shared/robot/grippers'
import type { GripperPresets } from '@/shared/wire/grippers'
import { infoOf, RELATIVE_MODE } from './catalogue'

const STROKE_TIME = 0.6 // s from end to end, at full speed
const TURN_SPEED = 2 * Math.PI // rad/s, at full speed

/** A value on its way to another, evenly. Times are those of `performance.now`. */
class Travel {
  private began = 0
  private ends = 0
  private from: number

  constructor(private to: number) {
    this.from = to
  }

  get isUnderWay() {
    return performance.now() < this.ends
  }

  get value() {
    const share = (performance.now() - this.began) / (this.ends - this.began)
    return share < 1 ? this.from + share * (this.to - this.from) : this.to
  }

  go(to: number, perSecond: number) {
    this.from = this.value
    this.to = to
    this.began = performance.now()
    this.ends = this.began + (1000 * Math.abs(to - this.from)) / perSecond
  }

  stop() {
    this.go(this.value, Infinity)
  }
}

/** A gripper that really hangs on a serial port, whatever the installation says. */
export class Device {
  presets: GripperPresets = {
    workMode: 0,
    force: 30,
    velocityPercent: 0.5,
    torquePercent: 0.5,
    rVelocityPercent: 0.5,
  }
  /** For the next move. What has none stays. */
  targets: { position?: number; angle?: number } = {}
  /** The width of what lies between its fingers, in m. Any lies under a suction cup. */
  object: number | null = null
  /** A status below 0, which it tells in place of "normal". */
  fault = 0
  neverEnables = false
  /** From a change of its ID until the power has been off. */
  isSilent = false
  private isOnObject = false
  private stroke: Travel
  private turn = new Travel(0)
  private info

  constructor(
    readonly model: string,
    readonly port: string,
    public slaveId: number,
    private pace: number,
  ) {
    this.info = infoOf(model)!
    this.stroke = new Travel(scaleOf(this.info, 'stroke').max) // open
  }

  get isMoving() {
    return this.stroke.isUnderWay || this.turn.isUnderWay
  }

  get readings() {
    const { presets, stroke, turn } = this
    const isHolding = this.isOnObject && this.object !== null && !stroke.isUnderWay
    return {
      position: stroke.value,
      angle: turn.value,
      velocity: stroke.isUnderWay ? presets.velocityPercent : 0,
      r_velocity: turn.isUnderWay ? presets.rVelocityPercent : 0,
      torque: turn.isUnderWay ? presets.torquePercent : 0,
      force: isHolding ? presets.force : 0,
      temperature: 34,
      voltage: 24,
      motion_state: this.isMoving,
      object_detection: isHolding,
    }
  }

  move() {
    const { position, angle } = this.targets
    const { workMode, rVelocityPercent } = this.presets
    this.targets = {}
    if (position !== undefined) this.grip(position)
    if (angle === undefined) return
    const to = workMode === RELATIVE_MODE ? this.turn.value + angle : angle
    this.turn.go(to, TURN_SPEED * rVelocityPercent * this.pace)
  }

  stop() {
    if (this.stroke.isUnderWay) this.isOnObject = false
    this.stroke.stop()
    this.turn.stop()
  }

  private grip(target: number) {
    const { info, object, stroke } = this
    const { min, max } = scaleOf(info, 'stroke')
    const isVacuum = info.drive_mode === DriveMode.vacuum
    const meets = (width: number) =>
      isVacuum ? target < 0 : target < width && width <= stroke.value
    this.isOnObject = object !== null && meets(object)
    const share = isVacuum ? 1 : this.presets.velocityPercent
    const end = this.isOnObject && !isVacuum ? object! : target
    stroke.go(end, ((max - min) / STROKE_TIME) * share * this.pace)
  }
}
