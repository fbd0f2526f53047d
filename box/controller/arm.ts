import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { forwardKinematics, inverseKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { armConfiguration } from './arm-configuration'
import { timedLeg, type Course } from './arm-course'
import { Motion } from './arm-motion'
import { ArmPower } from './arm-power'
import { isWithin, jointJog, jointWay, lineJog, lineWay, type Limits, type Way } from './arm-ways'
import { Axes, type WiredAxis } from './axes'
import { NO_PAYLOAD } from './payload'
import type { Reports } from './reports'

const ALL_AXES = [1, 1, 1, 1, 1, 1]
const NEAR = 0.01 // rad
const configured = armConfiguration.Joint.joint

interface HandGuide {
  isOn: boolean
  /** Six numbers: 1 for each axis of the frame along or about which a hand can move the arm. */
  axes: number[]
  /** Empty: the tool's. */
  frame: Pose | []
}

/** The arm: where it is, what it holds, and the orders that move it. All in m and rad. */
export class Arm {
  readonly motion: Motion
  readonly power: ArmPower
  readonly axes: Axes
  limits: Limits = {
    min: configured.map((joint) => joint.min_limit),
    max: configured.map((joint) => joint.max_limit),
  }
  tcpOffset: Pose = NO_OFFSET
  /** The one that was mounted last. Within a Move with a TCP of its own, `tcpOffset` is that. */
  activeTcp: Pose = NO_OFFSET
  payload = NO_PAYLOAD
  collisionLevel = 3
  /** Over the safety settings that are in force. */
  safetyChecksum = 0
  handGuide: HandGuide = { isOn: false, axes: ALL_AXES, frame: NO_OFFSET }
  /** Called when power or safety make the arm stand. */
  whenHalted: (isOff: boolean) => void = () => {}
  /** Where the real arm stands while only a simulated one moves. */
  private parked?: Joints

  /** `pace`: how much faster than real time all goes. */
  constructor(
    private reports: Reports,
    pace: number,
    wired?: WiredAxis[],
  ) {
    this.motion = new Motion(
      armConfiguration.Geometry.q_home,
      configured.map((joint) => joint.v_max),
      pace,
    )
    this.power = new ArmPower(pace, async (isOff) => {
      this.whenHalted(isOff)
      this.guideByHand(false)
      await this.stop()
    })
    this.axes = new Axes(this.power, pace, wired)
  }

  get joints() {
    return this.motion.joints
  }

  get onWay() {
    return this.motion.onWay
  }

  get pose() {
    return forwardKinematics(this.joints, this.tcpOffset)
  }

  /** `tolerance`: of each joint, in rad. */
  standsAt(joints: unknown, tolerance = NEAR) {
    return Array.isArray(joints) && arraysAlmostEqual(this.joints, joints, tolerance)
  }

  get isSimulated() {
    return this.parked !== undefined
  }

  /** Resolves when all stands. Orders that were about to begin are dropped. */
  async stop(deceleration?: number) {
    await Promise.all([this.motion.stop(deceleration), this.axes.motion.stop(deceleration)])
    return 0
  }

  /** Stops a move of a program, whose offsets go on. */
  async stopWay(deceleration?: number) {
    await Promise.all([this.motion.stopWay(deceleration), this.axes.motion.stop(deceleration)])
  }

  moveJoint(target: Joints, acceleration: number, speed: number) {
    return this.go(target, speed, acceleration, () =>
      isWithin(this.limits, target) ? jointWay(this.onWay, target) : Refused.limits,
    )
  }

  moveLine(target: Pose, acceleration: number, speed: number) {
    return this.go(target, speed, acceleration, () => lineWay(this.onWay, target, this))
  }

  speedJoint(speeds: number[], acceleration: number) {
    return this.go(speeds, Math.max(...speeds.map(Math.abs)), acceleration, () =>
      jointJog(this.onWay, speeds, this.limits),
    )
  }

  /** Along and about the axes of the base. */
  speedLine(speeds: number[], acceleration: number) {
    const speed = Math.hypot(...speeds.slice(0, 3)) || Math.hypot(...speeds.slice(3))
    return this.go(speeds, speed, acceleration, () => lineJog(this.onWay, speeds, this))
  }

  /** Through joint positions that lie `interval` s apart. The arm must stand at the first. */
  async followPath(points: Joints[], interval: number) {
    if (!isSixNumbers(points[0])) return Refused.dimension
    return this.follow(() => {
      if (!arraysAlmostEqual(this.onWay, points[0], NEAR)) return Refused.awayFromStart
      if (!points.every((point) => isWithin(this.limits, point))) return Refused.limits
      return { legs: [timedLeg(points.with(0, this.onWay), interval)] }
    })
  }

  /** The course is planned once the arm stands, and keeps what is left of it. */
  async follow(plan: () => Course | Code) {
    return this.refusal || this.motion.start(() => this.refusal || plan())
  }

  mount(tcpOffset: Pose): Code {
    if (!isSixNumbers(tcpOffset)) return Refused.dimension
    this.tcpOffset = this.activeTcp = tcpOffset
    return 0
  }

  /** The posture for a pose that is nearest to given joints. */
  solve(near: Joints, pose: Pose, tool = this.tcpOffset) {
    return inverseKinematics(near, pose, tool, (joints) => isWithin(this.limits, joints))
  }

  guideByHand(isOn: boolean, axes = this.handGuide.axes, frame = this.handGuide.frame): Code {
    if (isOn && this.power.refusal) return this.power.refusal
    if (isOn && this.isSimulated) return Refused.simulation
    if (isOn && !this.motion.isSteady) return Refused.notSteady
    if (isOn !== this.handGuide.isOn) this.reports.send(30083, 'INFO', 'Robot', isOn)
    this.handGuide = { isOn, axes: axes.length === 6 ? axes : ALL_AXES, frame }
    return 0
  }

  simulate(isOn: boolean): Code {
    if (!this.motion.isSteady) return Refused.notSteady
    if (isOn === this.isSimulated) return 0
    if (this.parked) this.motion.joints = this.parked
    this.parked = isOn ? this.joints : undefined
    return 0
  }

  /** A protective stop with its message. While the arm brakes for another stop, that one stays the reason. */
  protect(code: number, subject: string | number) {
    if (this.power.refusal) return
    this.power.protectiveStop()
    this.reports.send(code, 'ERROR', 'Safety', subject)
  }

  /** Something is in the way of a joint. */
  collide(joint = 3) {
    if (this.power.refusal) return
    this.power.protectiveStop()
    this.reports.unheardCollision = this.reports.send(30014, 'ERROR', 'Safety', joint)
  }

  private async go(
    values: number[],
    speed: number,
    acceleration: number,
    plan: () => Way | Code,
  ): Promise<Code> {
    if (!isSixNumbers(values)) return Refused.dimension
    return this.refusal || this.motion.go(() => this.refusal || plan(), speed, acceleration)
  }

  /** 0: it takes orders to move. */
  get refusal() {
    return this.power.refusal || (this.handGuide.isOn ? Refused.freeDrive : 0)
  }
}

/** What comes over the wire or from a script can be anything. */
export const isSixNumbers = (values: unknown): values is number[] =>
  Array.isArray(values) && values.length === 6 && values.every(Number.isFinite)
