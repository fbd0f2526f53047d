import { minus, times } from '@/shared/geometry/frame'
import { pause } from '@/shared/waiting/pause'
import type { Code, Joints } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { after, legOf, refusalOf, startOf, timeOf, type Course } from './arm-course'
import type { Way } from './arm-ways'

/** What is left of the speed, by the level to which an input slows the arm down. */
export const SLOW_DOWN = [1, 0.5, 0.25]

const PERIOD = 10 // ms
const LONGEST_STEP = 0.05 // s: after a hang the arm goes on, it does not jump
const BRAKING = 10 // rad/s² or m/s²

/** Joints that turn along one course at a time: they speed up, keep their own limits and brake. */
export class Motion {
  speeds: number[]
  speedFraction = 1
  slowDownLevel = 0
  /** Of the last way, from 0 to 1. */
  progress = 0
  isSteady = true
  /** True when the last way was gone to its end. */
  ended: Promise<boolean> = Promise.resolve(true)
  /** Asked before each step. Where it gives joints, the way ends there at once. */
  stopBetween: (from: Joints, to: Joints) => Joints | undefined = () => undefined
  /** How many times faster than the safety settings allow a step would be. */
  overLimit = (_from: Joints, _to: Joints, _seconds: number) => 0
  private braking = 0
  private orders = 0

  /** `pace`: how much faster than real time all goes. */
  constructor(
    public joints: Joints,
    private fastest: Joints,
    readonly pace: number,
  ) {
    this.speeds = times(joints, 0)
  }

  /** What is left of every speed. */
  get fraction() {
    return this.speedFraction * SLOW_DOWN[this.slowDownLevel]
  }

  /** Resolves as soon as the joints are on their way, which is planned from where they stand then. */
  async go(plan: () => Way | Code, speed: number, acceleration: number): Promise<Code> {
    const course = () => {
      const way = plan()
      return typeof way === 'number' ? way : { legs: [legOf(way, speed, acceleration)] }
    }
    return refusalOf(speed, acceleration) || this.start(course)
  }

  /** The same for a course. What is gone is taken from its legs, and more may be added on the way. */
  async start(plan: () => Course | Code): Promise<Code> {
    const order = ++this.orders
    await this.brake(BRAKING)
    if (order !== this.orders) return Refused.ignored
    const course = plan()
    if (typeof course === 'number') return course
    this.ended = this.follow(course)
    return 0
  }

  /** Resolves when the joints stand. An order that was about to begin is dropped. */
  async stop(deceleration = BRAKING) {
    this.orders++
    await this.brake(deceleration > 0 ? deceleration : BRAKING) // a stop always stops
  }

  private async brake(deceleration: number) {
    this.braking = Math.max(deceleration, this.braking)
    await this.ended
  }

  private async follow(course: Course) {
    this.isSteady = false
    this.braking = 0
    let gone = 0 // s at full speed
    let rate = 0 // of the full speed
    let stoppedAt: Joints | undefined
    let last = performance.now()
    while (timeOf(course.legs) > 0 && !(this.braking && !rate)) {
      await pause(PERIOD)
      const now = performance.now()
      const seconds = Math.min((now - last) / 1000, LONGEST_STEP) * this.pace
      last = now

      const { legs } = course
      if (!this.braking && course.waitsBefore?.(after(legs, this.fraction * seconds))) continue
      const [leg, final] = [legs[0], legs.at(-1)!]
      const wanted = this.braking ? 0 : this.fraction
      const change = ((this.braking || leg.acceleration) / leg.speed) * seconds
      const ending = Math.sqrt((2 * final.deceleration * timeOf(legs)) / final.speed)
      rate = Math.min(ending, rate + Math.max(-change, Math.min(change, wanted - rate)))
      rate = Math.min(rate, timeOf(legs) / seconds) // or the last step would hide its excess
      rate /= this.excess(startOf(after(legs, rate * seconds)), seconds)

      const rest = after(legs, rate * seconds)
      const joints = startOf(rest)
      stoppedAt = this.stopBetween(this.joints, joints)
      if (stoppedAt) break
      course.legs = rest
      this.speeds = times(minus(joints, this.joints), 1 / seconds)
      this.joints = joints
      gone += rate * seconds
      this.progress = gone / (gone + timeOf(rest)) || 0
    }
    this.joints = stoppedAt ?? this.joints
    this.speeds = times(this.speeds, 0)
    this.isSteady = true
    return !(timeOf(course.legs) > 0)
  }

  /** How many times too fast the quickest joint would be, at least 1. */
  private excess(next: Joints, seconds: number) {
    const speeds = times(minus(next, this.joints), 1 / seconds).map(Math.abs)
    return Math.max(
      1,
      this.overLimit(this.joints, next, seconds),
      ...speeds.map((speed, i) => speed / this.fastest[i]),
    )
  }
}
