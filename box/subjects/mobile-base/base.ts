import {
  CHARGING,
  type AgvRealTimeData,
  type BaseSpeeds,
  type NavStatus,
} from '@/shared/wire/mobile-base'
import type { Box } from '../../box'
import { failure, failureText } from '../../controller/failure'
import { MAIN_TASK } from '../../controller/lua/protocol'
import type { Caller } from '../../controller/lua/run'
import { PROGRAM_SPEAKS } from '../../controller/reports'
import { GRID } from './hall'
import { steer, type Step, type Way } from './steering'
import { STANDING } from './vehicle'

const JOG_LASTS = 500 // ms after its last frame
const FIRST_FEED = 5000 // ms that a new link waits for it
const LONGEST_STEP = 0.02 // s
const BACK_OFF_SPEED = 0.1 // m/s
const LOW_BATTERY = 30 // percent
export const COLLISION_QUESTION = 1101
const AWAY = failureText('The controller of the mobile base does not answer')

interface Task {
  caller: Caller
  step: Step
  /** The operator has been asked about this contact of the touch strip. */
  hasAsked?: boolean
  end(status: NavStatus, error?: Error): void
}

/** The base's controller: its link, the jog, and the one task of a program. */
export class MobileBase {
  navInfo = { goalStation: '', status: 'NONE' as NavStatus }
  isAway = false
  refusesLink = false
  private linkedUntil = 0
  private jog = { speeds: STANDING, until: 0 }
  private task?: Task

  constructor(private box: Box) {}

  /**
   * Resolves when the base stands at the end of the way, or the caller has given up. It halts while the program is
   * held, waits behind an obstacle, and pauses the program at a contact. `goal` is the name that pages show.
   */
  drive(caller: Caller, goal: string, way: Way) {
    if (!(way.speed > 0 && way.turnSpeed > 0)) throw failure('A speed of the mobile base is 0')
    return this.run(caller, goal, steer(this.box.vehicle, way))
  }

  /** Stands at the charger to which it has driven, until the battery has that many percent. */
  charge(caller: Caller, level: number) {
    const { vehicle } = this.box
    return this.run(caller, this.navInfo.goalStation, (seconds) => {
      vehicle.roll(seconds, STANDING)
      if (vehicle.isStanding && !vehicle.isAtCharger) throw failure('There is no charger here')
      return vehicle.battery >= Math.min(level, 100)
    })
  }

  /** For what a program asks of the base beside driving. */
  mustAnswer() {
    if (this.isAway) throw new Error(AWAY)
  }

  get isLinked() {
    return performance.now() < this.linkedUntil
  }

  link() {
    if (this.isAway || this.refusesLink) return false
    if (!this.isLinked) this.box.baseLog.add('The teach pendant is linked')
    this.linkedUntil = performance.now() + FIRST_FEED
    return true
  }

  feed(timeout: number) {
    if (this.isLinked) this.linkedUntil = performance.now() + timeout
    return this.isLinked
  }

  unlink() {
    if (this.isLinked) this.box.baseLog.add('The teach pendant is unlinked')
    this.linkedUntil = 0
  }

  setAway(isAway: boolean) {
    this.isAway = isAway
    if (!isAway) return
    this.unlink()
    this.task?.end('FAILED', new Error(AWAY))
  }

  setJog(speeds: BaseSpeeds) {
    if (!this.isTaskDriving) this.jog = { speeds, until: performance.now() + JOG_LASTS }
  }

  get record(): AgvRealTimeData {
    const { vehicle } = this.box
    const { battery, speeds, isAtCharger } = vehicle
    return {
      pose: vehicle.pose,
      mapId: GRID.id,
      runningInfo: {
        remainingVoltage: Math.floor(battery),
        voltage: 44 + battery / 10,
        current: isAtCharger && battery < 100 ? 15 : -1.2 - 6 * Math.abs(speeds.v),
        ...speeds,
        locationScore: vehicle.confidence,
        pause: this.navInfo.status === 'PAUSED',
        lowBattery: battery < LOW_BATTERY,
        emergencyStop: this.isEmergencyStop,
        blocked: vehicle.isBlocked,
        safetyEdgeStatus: vehicle.touchStrip,
        batteryStatus: isAtCharger ? CHARGING : 1,
      },
      navInfo: this.navInfo,
    }
  }

  /** A task goes at the box's pace, a jog in real time. */
  advance(seconds: number) {
    const { vehicle, options } = this.box
    if (this.task) this.tell(this.isTaskDriving ? 'RUNNING' : 'PAUSED')
    for (let left = seconds; left > 1e-6;) {
      const pace = this.isTaskDriving ? options.pace : 1
      const step = Math.min(left * pace, LONGEST_STEP)
      if (this.task && this.isTaskDriving) this.work(this.task, step)
      else vehicle.roll(step, this.jogSpeeds)
      left -= step / pace
    }
  }

  private get isEmergencyStop() {
    return this.box.arm.power.emergencyStopSource !== 0
  }

  /** A sequence drives while the program is held. */
  private get isTaskDriving() {
    return !!this.task && (this.task.caller.task < MAIN_TASK || !this.box.program.moves.isHeld)
  }

  private get jogSpeeds() {
    const isHeard = this.isLinked && performance.now() < this.jog.until
    return isHeard && !this.isEmergencyStop ? this.jog.speeds : STANDING
  }

  private run(caller: Caller, goalStation: string, step: Step) {
    this.mustAnswer()
    if (this.task) throw failure('The mobile base is busy with another task')
    this.setJog(STANDING)
    this.navInfo = { goalStation, status: 'NONE' }
    this.tell('RUNNING')
    return new Promise<void>((resolve, reject) => {
      const cancel = () => end('CANCELED')
      const end: Task['end'] = (status, error) => {
        caller.signal.removeEventListener('abort', cancel)
        this.task = undefined
        this.tell(status)
        if (error) reject(error)
        else resolve()
      }
      this.task = { caller, step, end }
      caller.signal.addEventListener('abort', cancel)
      if (caller.signal.aborted) cancel()
    })
  }

  private work(task: Task, seconds: number) {
    if (this.box.vehicle.touchStrip) return this.handleContact(task, seconds)
    task.hasAsked = false
    try {
      if (task.step(seconds)) task.end('FINISHED')
    } catch (error) {
      task.end('FAILED', error as Error)
    }
  }

  /** The run pauses and asks. If it is to go on, the base first backs free. */
  private handleContact(task: Task, seconds: number) {
    const { vehicle, program, reports } = this.box
    if (task.hasAsked)
      return vehicle.roll(seconds, { v: vehicle.awayFromContact * BACK_OFF_SPEED, w: 0 })
    task.hasAsked = true
    if (program.pause()) return task.end('FAILED', failure('The mobile base has touched something'))
    const args = ['Collision', vehicle.touchStrip, COLLISION_QUESTION]
    const question = reports.send(PROGRAM_SPEAKS, 'ERROR', 'Program', ...args)
    reports.states.set(COLLISION_QUESTION, question)
  }

  private tell(status: NavStatus) {
    const { goalStation, status: before } = this.navInfo
    if (status === before) return
    this.navInfo = { goalStation, status }
    this.box.baseLog.add(`Task${goalStation && ` to ${goalStation}`}: ${status.toLowerCase()}`)
  }
}
