import type { Code } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { Motion } from './arm-motion'
import type { ArmPower } from './arm-power'
import { jointJog, jointWay, type Limits, type Way } from './arm-ways'

/** The external axes that are wired to the controller, in m and rad. */
export const WIRED_AXES = [
  { name: 'Track', type: 1, min: -0.5, max: 1.5, fastest: 1 },
  { name: 'Turntable', type: 0, min: -Math.PI, max: Math.PI, fastest: 2 },
] as const

const ALL = [...WIRED_AXES.keys()]

/** Axes are named by their places among the wired ones, and values come in the order of those places. */
export class Axes {
  readonly motion: Motion
  limits: Limits = {
    min: WIRED_AXES.map(({ min }) => min),
    max: WIRED_AXES.map(({ max }) => max),
  }
  /** By their names. */
  groups = new Map<string, number[]>()

  constructor(
    private power: ArmPower,
    pace: number,
  ) {
    const fastest = WIRED_AXES.map((axis) => axis.fastest)
    this.motion = new Motion([0, 0], fastest, pace)
  }

  /** A group that isn't there has no axes. */
  placesIn(group: string) {
    return this.groups.get(group) ?? []
  }

  move(target: number[], acceleration: number, speed: number, places = ALL) {
    return this.go(speed, acceleration, () => {
      if (target.length !== places.length) return Refused.dimension
      const { joints } = this.motion
      const goal = joints.map((now, axis) => target[places.indexOf(axis)] ?? now)
      const { min, max } = this.limits
      const isAllowed = (to: number, axis: number) =>
        to === joints[axis] || (to >= min[axis] && to <= max[axis])
      return goal.every(isAllowed) ? jointWay(joints, goal) : Refused.limits
    })
  }

  jog(speeds: number[], acceleration: number, places = ALL) {
    const all = ALL.map((axis) => speeds[places.indexOf(axis)] ?? 0)
    return this.go(Math.max(...speeds.map(Math.abs)), acceleration, () =>
      speeds.length === places.length
        ? jointJog(this.motion.joints, all, this.limits)
        : Refused.dimension,
    )
  }

  setZero(axis: number): Code {
    if (!this.motion.isSteady) return Refused.notSteady
    this.motion.joints = this.motion.joints.with(axis, 0)
    return 0
  }

  private go(speed: number, acceleration: number, plan: () => Way | Code) {
    return this.motion.go(() => this.power.refusal || plan(), speed, acceleration)
  }
}
