import { composed, frameOf } from '@/shared/geometry/frame'
import { CalibrationStatus as Status, isOwnKind } from '@/shared/robot/cameras'
import { pause } from '@/shared/waiting/pause'
import type { Joints } from '@/shared/wire/robot'
import type { Box } from '../../box'
import { reportFailure } from '../../timers'
import { boardFor, seesBoard } from './board'
import { solveHandEye, type Sighting } from './hand-eye'
import { flangeAt, type Mount } from './mounting'
import { seenBy } from './picture'
import { samplesFrom } from './samples'

const ACCELERATION = 0.6 // rad/s²
const SPEED = 0.2 // rad/s
const LOOK_EVERY = 20 // ms
const COMPUTING = 2000 // ms
/** Of a sighting: in m along, in rad about each axis. */
const NOISE = [2e-4, 2e-4, 4e-4, 8e-4, 8e-4, 4e-4]

/** The noise of a sample is alike in each run. */
const noiseOf = (sample: number) =>
  frameOf(NOISE.map((most, axis) => most * Math.sin((7 * sample + axis + 1) ** 2)))

interface Run {
  /** The count of the arm's orders after its own last one. Any later one, a stop too, is somebody else's. */
  order: number
  /** The pages that held the box at the start. */
  pages: string[]
  endWatch(): void
}

/** The hand-eye calibration of one camera at a time. */
export class Calibration {
  status: number = Status.idle
  result?: Mount
  private cameraId = ''
  private capture?: Joints
  private run?: Run

  constructor(private box: Box) {}

  get camera() {
    return this.box.cameras.find(this.cameraId)
  }

  select(id: string) {
    if (this.run || !this.isReady(this.box.cameras.found(id))) return false
    if (id !== this.cameraId) this.capture = undefined
    this.cameraId = id
    this.result = undefined
    this.status = Status.idle
    return true
  }

  recordCapturePose() {
    const { arm } = this.box
    if (this.run || !this.isReady() || !arm.motion.isSteady) return false
    this.capture = arm.joints
    return true
  }

  /** Nothing while the capture pose can't be used. */
  get samples() {
    const { cameraCell, arm } = this.box
    if (!this.capture || !this.isReady()) return undefined
    return samplesFrom(cameraCell.mount, this.capture, arm.limits)
  }

  start(type: number) {
    const { arm, clients, timers } = this.box
    const { samples } = this
    if (this.run || !samples || !this.isArmFree || !arm.motion.isSteady) return false
    if (!clients.ids.length) return false // its page has gone while the order was on its way
    const endWatch = timers.every(LOOK_EVERY, () => this.watch())
    this.run = { order: arm.motion.orders, pages: clients.ids, endWatch }
    this.status = Status.measuring
    this.result = undefined
    this.measure(this.run, type, samples).catch(reportFailure)
    return true
  }

  stop = () => this.end(Status.interrupted)

  apply() {
    const { camera, result } = this
    if (!camera || !result || !isOwnKind(camera)) return false
    this.box.cameras.replace({ ...camera, calibration: result })
    return true
  }

  /** All was about a camera of the installation that has gone. */
  forget() {
    this.stop()
    this.cameraId = ''
    this.capture = this.result = undefined
  }

  private isReady(camera = this.camera) {
    return !!camera && isOwnKind(camera) && this.box.cameras.answers(camera)
  }

  /** A simulated arm would leave the camera where it is. */
  private get isArmFree() {
    const { arm, program } = this.box
    return !arm.refusal && !arm.isSimulated && program.state === 'Stopped'
  }

  private watch() {
    const { arm, clients } = this.box
    const { order, pages } = this.run!
    const isWatched = pages.every((id) => clients.ids.includes(id))
    if (!isWatched || !this.isArmFree || arm.motion.orders !== order) this.stop()
    else if (!this.isReady()) this.end(Status.failed)
  }

  private async measure(run: Run, type: number, samples: Joints[]) {
    const { arm, cameras, cameraCell, options, timers } = this.box
    const sightings: Sighting[] = []
    for (const joints of samples) {
      if (!(await this.goTo(run, joints))) return
      if (!seesBoard(cameraCell.mount, arm.joints)) return this.end(Status.failed)
      const seen = seenBy(cameras.frame, boardFor(cameraCell.mount, arm.joints).frame)
      const board = composed(seen, noiseOf(sightings.length))
      sightings.push({ flange: flangeAt(arm.joints), board })
    }
    if (!(await this.goTo(run, samples[0]))) return

    this.status = Status.computing
    await pause(COMPUTING / options.pace, timers.signal)
    if (this.run !== run) return
    this.result = solveHandEye(type, sightings)
    this.end(this.result ? Status.finished : Status.failed)
  }

  /** Gives whether the run goes on. */
  private async goTo(run: Run, joints: Joints) {
    const { arm } = this.box
    const moving = arm.moveJoint(joints, ACCELERATION, SPEED)
    run.order = arm.motion.orders
    const hasArrived = !(await moving) && (await arm.motion.ended)
    if (this.run === run && hasArrived) this.watch()
    else if (this.run === run) this.stop()
    return this.run === run
  }

  private end(status: number) {
    const { run, box } = this
    if (!run) return
    this.run = undefined
    this.status = status
    run.endWatch()
    if (box.arm.motion.orders === run.order) void box.arm.stop()
  }
}
