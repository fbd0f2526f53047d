import {
  composed,
  frameOf,
  inverted,
  minus,
  plus,
  poseOf,
  product,
  rotationAbout,
  times,
  type Frame,
  type Vector,
} from '@/shared/geometry/frame'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { lineTowards, postureAfter, type Limits } from './arm-ways'

/** What an offset is asked before each step. The frames are those of its tool, in the base. */
export interface OffsetStep {
  /** At most 0.02, whatever the pace. The speed slider isn't in it: that is `motion.fraction`. */
  seconds: number
  /** What the offset is so far. */
  now: Vector
  /** Where the tool is with that. */
  here: Frame
  /** Where the step leads without this offset. */
  onWay: Frame
}

/** What lies on top of the way: a shift along the axes of the base, and a turn about them as a vector. In m and rad. */
export interface Offset {
  /** The offset turns about the centre point of this tool. */
  tool: Pose
  /** Six numbers, a short way from `now`. Where the limits slow the arm down, it gets only a part of that way. It may throw. */
  next(step: OffsetStep): Vector
  /** However it has ended. */
  ended?(): void
}

/** What keeps the arm from following, or what an offset has thrown. */
export type Fault = Code | Error

interface Layer {
  offset: Offset
  value: Vector
  isOver?: boolean
}

/** Nothing: the arm can't get there. `take` is called when it has. */
export type StepBy = (share: number) => { joints: Joints; take?(): void } | undefined

const flangeAt = (joints: Joints) => frameOf(forwardKinematics(joints, NO_OFFSET))
const toolOn = (flange: Frame, { tool }: Offset) => composed(flange, frameOf(tool))

function shifted(flange: Frame, offset: Offset, value: Vector) {
  const { place, rotation } = toolOn(flange, offset)
  const tool = {
    place: plus(place, value.slice(0, 3)),
    rotation: product(rotationAbout(value.slice(3)), rotation),
  }
  return composed(tool, inverted(frameOf(offset.tool)))
}

/** The offsets that lie on the arm's ways together, the latest innermost. `Motion` steps them. */
export class Overlay {
  onWay: Joints = []
  /** Where the offsets have brought the arm. */
  joints: Joints = []
  /** The offsets stay as they are while the arm brakes, and are then taken off it. */
  isResting = false
  private layers: Layer[] = []

  /** `interrupted` hears that the arm was stopped, or why it can't go on. */
  constructor(
    private arm: { joints: Joints; limits: Limits },
    private interrupted: (fault?: Fault) => void,
  ) {}

  get isEmpty() {
    return this.layers.every(({ isOver }) => isOver)
  }

  add(offset: Offset) {
    if (this.isResting) this.settle() // what has ended in a pause
    if (!this.layers.length) this.onWay = this.joints = this.arm.joints
    this.layers.unshift({ offset, value: NO_OFFSET })
  }

  /** The arm stays where it is. Without an offset given, all end. */
  end(offset?: Offset) {
    for (const layer of this.layers) {
      if (layer.isOver || (offset && offset !== layer.offset)) continue
      layer.isOver = true
      layer.offset.ended?.()
    }
  }

  stop(fault?: Fault) {
    if (this.isResting) return
    this.isResting = true
    if (!this.isEmpty) this.interrupted(fault)
  }

  /** Plans one step, or a share of it. `wayAt` says where the way is then. */
  plan(wayAt: (share: number) => Joints, seconds: number): StepBy {
    const { layers } = this
    const changes = this.changesFor(wayAt(1), seconds)
    return (share) => {
      const onWay = wayAt(share)
      const values = layers.map(({ value }, i) => plus(value, times(changes[i], share)))
      const joints = this.jointsFor(onWay, values)
      if (typeof joints === 'number') return void this.stop(joints)
      const take = () => {
        layers.forEach((layer, i) => (layer.value = values[i]))
        Object.assign(this, { onWay, joints })
      }
      return { joints, take }
    }
  }

  /** Between two ways: what has ended becomes part of where the next one begins. False: nothing lies on the arm now. */
  settle() {
    const left = this.layers.filter(({ isOver }) => !isOver)
    if (left.length && left.length < this.layers.length) this.startFrom(left)
    this.layers = left
    return left.length > 0 && !this.isResting
  }

  private changesFor(next: Joints, seconds: number) {
    let [from, to] = [this.onWay, next].map(flangeAt)
    return this.layers.map(({ offset, value: now, isOver }) => {
      from = shifted(from, offset, now)
      const step = { seconds, now, here: toolOn(from, offset), onWay: toolOn(to, offset) }
      const wanted = isOver || this.isResting ? now : this.ask(offset, step)
      to = shifted(to, offset, wanted)
      return minus(wanted, now)
    })
  }

  private ask(offset: Offset, step: OffsetStep) {
    try {
      return offset.next(step)
    } catch (error) {
      this.stop(error as Error)
      return step.now
    }
  }

  private jointsFor(onWay: Joints, values: Vector[]) {
    if (!values.flat().some(Boolean)) return onWay // which may be a singular posture
    const flange = this.layers.reduce(
      (frame, { offset }, i) => shifted(frame, offset, values[i]),
      flangeAt(onWay),
    )
    return postureAfter(this.joints, flange, { tcpOffset: NO_OFFSET, limits: this.arm.limits })
  }

  /** Finds the place on the way from which these alone lead to where the arm is. */
  private startFrom(layers: Layer[]) {
    const flange = layers.reduceRight(
      (frame, { offset, value }) => shifted(frame, offset, times(value, -1)),
      flangeAt(this.joints),
    )
    const { way, code } = lineTowards(this.onWay, poseOf(flange), {
      tcpOffset: NO_OFFSET,
      limits: this.arm.limits,
    })
    this.onWay = way.at(way.length)
    if (code) this.stop(code)
  }
}
