import { sdkErrorText } from '@/shared/messages/error-texts'
import { pause } from '@/shared/waiting/pause'
import type { Code, Joints } from '@/shared/wire/robot'
import type { Arm } from './arm'
import { Refused } from './arm-codes'
import {
  endOf,
  joined,
  startOf,
  timeOf,
  wayBack,
  type Course,
  type Leg,
  type Passing,
} from './arm-course'
import { failureText } from './failure'
import { MAIN_TASK } from './lua/protocol'
import type { Caller } from './lua/run'

const LOOK = 10 // ms between two looks whether a pause is over
const LEAD = 0.1 // s that the script has to come up with the next move
const PATIENCE = 1000 // ms that the arm waits for that on a busy machine
export const DISTURBED = failureText('Something else moved the arm')

export const refusalText = (code: Code) => sdkErrorText(code) ?? `Error ${code}`

/** A move that is worked out once, whatever pauses come. */
export interface PlannedMove {
  leg: Leg
  /** The script goes on before its end, so that the next move can follow without a stand. */
  passing?: Passing
}

/** `before`: how the move before it is passed, if the arm is still on that. It may throw. */
type Plan = (from: Joints, before?: Passing) => PlannedMove

/** A course of the program that the arm hasn't gone to its end. */
interface Journey {
  task: number
  /** How often a script had stopped the arm when the journey began. */
  stops: number
  course: Course
  /** Of its last move, once that is planned. */
  passing?: Passing
  /** From when on the arm no longer waits for the next move. */
  impatientAt?: number
  giveUp: AbortController
  isOver: boolean
  /** True: the arm has arrived. */
  ended: Promise<boolean>
}

/** The moves of a running program. */
export class Moves {
  /** Only a sequence may move the arm. */
  isHeld = false
  /** How often a script has stopped the arm. */
  stops = 0
  private holds = 0
  /** The script has gone on, and the arm is still on its way. */
  private ahead?: Journey

  constructor(private arm: Arm) {}

  /**
   * Moves the arm to the end of its way. After a pause it begins anew from where it stands then. When the caller gives the
   * move up, the arm brakes, and this resolves when it stands.
   */
  async go(caller: Caller, begin: () => Promise<Code>, deceleration?: number) {
    if (this.ahead && caller.task >= MAIN_TASK) await this.finish(caller)
    await this.drive(caller, begin, deceleration)
  }

  /** Like `go`, for external axes alone: how the arm's last move has ended doesn't count. */
  async goAxes(caller: Caller, begin: () => Promise<Code>) {
    if (this.ahead && caller.task >= MAIN_TASK) await this.finish(caller)
    await this.drive(caller, begin, undefined, () => this.arm.axes.motion.ended)
  }

  /**
   * Makes a move that is planned once, from where the one before it ends. After a pause the arm returns to where it left
   * its way, and goes the rest. `beside` starts what moves with the arm. False: the arm was stopped on its way.
   */
  async follow(caller: Caller, plan: Plan, beside?: () => Promise<Code>) {
    const { task } = caller
    const isSequence = task < MAIN_TASK
    const { ahead } = this
    const mayJoin = !beside && ahead?.task === task && !ahead.isOver && ahead.stops === this.stops
    if (ahead && !mayJoin && !isSequence) await this.finish(caller)

    const journey = mayJoin ? this.extend(plan) : this.begin(caller, plan, beside)
    const mayLeave = () => this.isNearItsEnd(journey, journey.course.legs, LEAD)
    await this.accompany(caller, journey, mayLeave)
    if (journey.isOver || caller.signal.aborted) return journey.ended
    this.ahead = journey
    return true
  }

  /** Whether the arm still goes a move that this task has left behind. */
  isBehind(task: number) {
    return this.ahead?.task === task
  }

  /** Resolves when the arm has caught up with the script. */
  async finish(caller: Caller) {
    const journey = this.ahead
    this.ahead = undefined
    if (!journey) return
    journey.passing = undefined
    await this.accompany(caller, journey, () => false)
    await journey.ended
  }

  private begin({ task, over }: Caller, plan: Plan, beside?: () => Promise<Code>) {
    const { arm } = this
    const giveUp = new AbortController()
    const course: Course = { legs: [], waitsBefore: (left) => this.waitsForScript(journey, left) }
    const rest = () => {
      if (course.legs.length) course.legs = [...wayBack(arm, startOf(course.legs)), ...course.legs]
      else {
        const { leg, passing } = plan(arm.onWay)
        course.legs = [leg]
        journey.passing = task < MAIN_TASK || beside ? undefined : passing
      }
      return course
    }
    async function start() {
      const refusal = await arm.follow(rest)
      if (refusal || !beside) return refusal
      const code = await beside()
      if (code) await arm.stopWay()
      return code
    }
    const end = () => giveUp.abort()
    over.addEventListener('abort', end)
    const ended = this.drive({ task, signal: giveUp.signal }, start).finally(() => {
      over.removeEventListener('abort', end)
      journey.isOver = true
    })
    const journey: Journey = { task, stops: this.stops, course, giveUp, isOver: false, ended }
    ended.catch(() => {}) // the script hears of it when it next waits for the arm
    return journey
  }

  private extend(plan: Plan) {
    const journey = this.ahead!
    const { course, passing: before } = journey
    const { leg, passing } = plan(endOf(course.legs), before)
    course.legs = joined(course.legs, leg, before!)
    journey.passing = passing
    journey.impatientAt = undefined
    this.ahead = undefined
    return journey
  }

  /** Meanwhile the caller can give the journey up. */
  private async accompany({ signal }: Caller, journey: Journey, mayLeave: () => boolean) {
    const giveUp = () => journey.giveUp.abort()
    if (signal.aborted) giveUp()
    signal.addEventListener('abort', giveUp)
    let wake = () => {}
    void journey.ended.catch(() => {}).then(() => wake())
    while (!journey.isOver && !mayLeave()) {
      await new Promise<void>((resolve) => {
        wake = resolve
        setTimeout(resolve, LOOK)
      })
    }
    signal.removeEventListener('abort', giveUp)
  }

  /** The next move must be there before the blend begins, and before the arm would brake. */
  private isNearItsEnd({ passing }: Journey, legs: Leg[], lead: number) {
    if (!passing) return false
    const { fraction, pace } = this.arm.motion
    const { speed, deceleration } = legs.at(-1)!
    const braking = (fraction ** 2 * speed) / (2 * deceleration)
    return timeOf(legs) <= Math.max(passing.rest / speed, braking) + lead * pace * fraction
  }

  /** A busy machine may bring the next move late: the way must not depend on that. */
  private waitsForScript(journey: Journey, left: Leg[]) {
    if (!journey.passing?.isFollowed || !this.isNearItsEnd(journey, left, 0)) return false
    journey.impatientAt ??= performance.now() + PATIENCE
    return performance.now() < journey.impatientAt
  }

  private async drive(
    { task, signal }: Pick<Caller, 'task' | 'signal'>,
    begin: () => Promise<Code>,
    deceleration?: number,
    haveArrived = () => this.haveArrived(),
  ) {
    const { arm, stops } = this
    // After a pause or a stop the operator may have taken the arm.
    if (task < MAIN_TASK && arm.motion.isOnCourse) throw new Error(DISTURBED)
    const brake = () => void arm.stopWay(deceleration)
    for (;;) {
      while (this.isHeld && task >= MAIN_TASK) await pause(LOOK, signal)
      if (signal.aborted || stops !== this.stops) return false

      const { holds } = this
      signal.addEventListener('abort', brake)
      const code = await begin()
      const hasArrived = !code && (await haveArrived())
      signal.removeEventListener('abort', brake)

      if (hasArrived || signal.aborted || stops !== this.stops) return hasArrived
      if (code && code !== Refused.ignored) throw new Error(refusalText(code))
      if (holds === this.holds) throw new Error(DISTURBED)
    }
  }

  /** The external axes count where they are on their way too. */
  private async haveArrived() {
    const { motion, axes } = this.arm
    const ends = await Promise.all([motion.ended, axes.motion.isSteady || axes.motion.ended])
    return ends.every(Boolean)
  }

  /** Ends the move that runs, of whichever thread. That one goes on behind it. */
  async stop(deceleration?: number) {
    this.stops++
    await this.arm.stopWay(deceleration)
  }

  /** Resolves when the arm stands. */
  async hold() {
    this.isHeld = true
    this.holds++
    await this.arm.stop()
  }

  release() {
    this.isHeld = false
  }

  /** For a new run. */
  reset() {
    this.ahead = undefined
    this.release()
  }
}
