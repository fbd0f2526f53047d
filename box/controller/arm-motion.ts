import { clamp } from '@/shared/formats/numbers'
import { minus, times } from '@/shared/geometry/frame'
import { pause } from '@/shared/waiting/pause'
import type { Code, Joints } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { after, legOf, refusalOf, startOf, timeOf, type Course } from './arm-course'
import type { Overlay, StepBy } from './arm-offsets'
import type { Way } from './arm-ways'

/** What is left of the speed, by the level to which an input slows the arm down. */
export const SLOW_DOWN = [1, 0.5, 0.25]

const PERIOD = 10 // ms
const LONGEST_STEP = 0.05 // s: after a hang the arm goes on, it does not jump
const OFFSET_STEP = 0.02 // s
const MOST_STEPS = 25 // in one period
const GENTLE_CUTS = 3 // of one step: after them it is halved, since its way must have a jerk
const MOST_CUTS = 20
const SPEED_SLACK = 0.001 // of a limit
const BRAKING = 10 // rad/s² or m/s²

/** Asked before each step. Where it gives joints, the way ends there at once. */
export type Guard = (from: Joints, to: Joints) => Joints | undefined

/** A course while it is followed. */
interface Trip {
  course: Course
  /** In s at full speed. */
  gone: number
  /** Of the full speed. */
  rate: number
  end(hasArrived: boolean): void
}

/** Joints that turn along one course at a time: they speed up, keep their own limits and brake. */
export class Motion {
  speeds: number[]
  speedFraction = 1
  slowDownLevel = 0
  /** Of the last way, from 0 to 1. */
  progress = 0
  /** True when the last way was gone to its end. */
  ended: Promise<boolean> = Promise.resolve(true)
  readonly guards: Guard[] = []
  /** Each guard is asked about what the one before it has left of the step. */
  stopBetween: Guard = (from, to) =>
    this.guards.reduce<Joints | undefined>((end, guard) => guard(from, end ?? to) ?? end, undefined)
  /** How many times faster than the safety settings allow a step would be. */
  overLimit = (_from: Joints, _to: Joints, _seconds: number) => 0
  /** Counts the orders to move and to stop. */
  orders = 0
  private trip?: Trip
  private overlay?: Overlay
  private isRunning = false
  private braking = 0

  /** `pace`: how much faster than real time all goes. */
  constructor(
    public joints: Joints,
    private fastest: Joints,
    readonly pace: number,
  ) {
    this.speeds = times(joints, 0)
  }

  get isOnCourse() {
    return !!this.trip
  }

  get isSteady() {
    return !this.trip && !this.overlay
  }

  /** Where the joints would be without the offsets. Every way is planned from here. */
  get onWay() {
    return this.overlay?.onWay ?? this.joints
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

  /** Follows a course. What is gone is taken from its legs, and more may be added on the way. */
  async start(plan: () => Course | Code): Promise<Code> {
    const order = ++this.orders
    await this.brake(BRAKING)
    if (order !== this.orders) return Refused.ignored
    const course = plan()
    if (typeof course === 'number') return course
    this.ended = this.follow(course)
    return 0
  }

  /** The overlay's offsets lie on top of every way from now on, and go on between the ways. */
  lay(overlay: Overlay) {
    this.overlay = overlay
    this.update()
    void this.run()
  }

  /** An offset has ended. */
  update() {
    if (!this.trip) this.settle()
  }

  /** Resolves when the joints stand. An order that was about to begin is dropped. */
  async stop(deceleration?: number) {
    this.overlay?.stop()
    this.update()
    await this.stopWay(deceleration)
  }

  /** Ends the way, while the offsets go on. */
  async stopWay(deceleration = BRAKING) {
    this.orders++
    await this.brake(deceleration > 0 ? deceleration : BRAKING) // a stop always stops
  }

  private async brake(deceleration: number) {
    this.braking = Math.max(deceleration, this.braking)
    await this.ended
  }

  private follow(course: Course) {
    this.braking = 0
    return new Promise<boolean>((end) => {
      this.trip = { course, gone: 0, rate: 0, end }
      this.settle()
      void this.run()
    })
  }

  private async run() {
    if (this.isRunning) return
    this.isRunning = true
    let last = performance.now()
    while (!this.isSteady) {
      await pause(PERIOD)
      const now = performance.now()
      const seconds = Math.min((now - last) / 1000, LONGEST_STEP) * this.pace
      last = now
      // An offset answers to where the arm is, so its steps stay short at any pace.
      const longest = this.overlay ? OFFSET_STEP : seconds
      const count = Math.ceil(seconds / longest)
      for (let done = 0; done < Math.min(count, MOST_STEPS) && !this.isSteady; done++)
        this.step(seconds / count)
    }
    this.isRunning = false
  }

  private step(seconds: number) {
    const { trip, overlay, onWay } = this
    const legs = trip?.course.legs
    if (legs && !this.braking && trip.course.waitsBefore?.(after(legs, this.fraction * seconds)))
      return

    const time = trip ? this.rateOf(trip, seconds) * seconds : 0
    const wayAt = (share: number) => (legs ? startOf(after(legs, time * share)) : onWay)
    const stepBy: StepBy = overlay?.plan(wayAt, seconds) ?? ((share) => ({ joints: wayAt(share) }))
    const { next, share } = this.slowEnough(stepBy, seconds)
    const stoppedAt = next ? this.stopBetween(this.joints, next.joints) : this.joints
    if (stoppedAt) {
      this.joints = stoppedAt
      return this.settle(true)
    }

    this.speeds = times(minus(next!.joints, this.joints), 1 / seconds)
    this.joints = next!.joints
    next!.take?.()
    if (trip) this.advance(trip, time * share, seconds)
    this.settle()
  }

  /** The share of a step that keeps the speed limits. The start of a step may be its fastest part: one cut isn't enough then. */
  private slowEnough(stepBy: StepBy, seconds: number) {
    for (let share = 1, cuts = 0; ; cuts++) {
      const next = stepBy(share)
      const excess = next ? this.excess(next.joints, seconds) : 1
      if (excess <= (cuts ? 1 + SPEED_SLACK : 1) || cuts === MOST_CUTS) return { next, share }
      share /= cuts < GENTLE_CUTS ? excess : Math.max(excess, 2)
    }
  }

  /** Of the full speed, for the next step. */
  private rateOf({ course: { legs }, rate }: Trip, seconds: number) {
    const [leg, final] = [legs[0], legs.at(-1)!]
    const wanted = this.braking ? 0 : this.fraction
    const change = ((this.braking || leg.acceleration) / leg.speed) * seconds
    return Math.min(
      rate + clamp(wanted - rate, -change, change),
      Math.sqrt((2 * final.deceleration * timeOf(legs)) / final.speed),
      timeOf(legs) / seconds, // or the last step would hide its excess
    )
  }

  private advance(trip: Trip, time: number, seconds: number) {
    trip.course.legs = after(trip.course.legs, time)
    trip.rate = time / seconds
    trip.gone += time
    this.progress = trip.gone / (trip.gone + timeOf(trip.course.legs)) || 0
  }

  /** Ends a course that is gone, braked or stopped. Only without one is the overlay taken off, so nothing jumps. */
  private settle(isStopped = false) {
    const { trip } = this
    if (trip) {
      const hasArrived = !(timeOf(trip.course.legs) > 0)
      if (!hasArrived && !isStopped && !(this.braking && !trip.rate)) return
      this.trip = undefined
      trip.end(hasArrived)
    }
    if (!this.overlay?.settle()) this.overlay = undefined
    if (this.isSteady) this.speeds = times(this.speeds, 0)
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
