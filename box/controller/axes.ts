/*
 * Moves the external axes that are wired beside the arm, with a motion of their own but under the
 * arm's power and safety state. Moves and jogs may name just some axes by place; they are widened
 * to a value for every wired axis, planned as a joint way and handed to the motion. Refusals come
 * back as codes.
 */
import { LIFT_AXIS } from '@/shared/robot/lift'
import type { Customization } from '@/shared/robot/machine'
import type { Code } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { Motion } from './arm-motion'
import type { ArmPower } from './arm-power'
import { jointJog, jointWay, type Limits, type Way } from './arm-ways'

/** In m and rad. */
export interface WiredAxis {
  name: string
  /**
   * 1 for an axis that slides, in m, and 0 for one that turns, in rad.
   */
  type: 0 | 1
  min: number
  max: number
  fastest: number
}

/** The external axes that are wired to every controller. */
export const USUAL_AXES: WiredAxis[] = [
  { name: 'Track', type: 1, min: -0.5, max: 1.5, fastest: 1 },
  { name: 'Turntable', type: 0, min: -Math.PI, max: Math.PI, fastest: 2 },
]

/** The column on a mobile base. */
const LIFT: WiredAxis = { name: LIFT_AXIS, type: 1, min: 0, max: 1.5, fastest: 0.25 }

/**
 * The lift comes last, so the usual axes keep places 0 and 1 with or without it.
 */
export const axesOf = ({ enableAgv }: Customization) =>
  enableAgv ? [...USUAL_AXES, LIFT] : USUAL_AXES

/** Axes are named by their places among the wired ones, and values come in the order of those places. */
export class Axes {
  readonly motion: Motion
  limits: Limits
  /** By their names. */
  groups = new Map<string, number[]>()

  constructor(
    private power: ArmPower,
    pace: number,
    readonly wired = USUAL_AXES,
  ) {
    const each = (key: 'min' | 'max' | 'fastest') => wired.map((axis) => axis[key])
    this.limits = { min: each('min'), max: each('max') }
    this.motion = new Motion(
      wired.map(() => 0),
      each('fastest'),
      pace,
    )
  }

  /** -1 for one that isn't wired. */
  placeOf(name: string) {
    return this.wired.findIndex((axis) => axis.name === name)
  }

  /** A group that isn't there has no axes. */
  placesIn(group: string) {
    return this.groups.get(group) ?? []
  }

  move(target: number[], acceleration: number, speed: number, places = [...this.wired.keys()]) {
    return this.go(speed, acceleration, () => {
      if (target.length !== places.length) return Refused.dimension
      const { joints } = this.motion
      // Axes that aren't named stay put: target [0.3] with places [1] gives [now, 0.3], as place 0
      // isn't found and falls back to its present value.
      const goal = joints.map((now, axis) => target[places.indexOf(axis)] ?? now)
      const { min, max } = this.limits
      // An axis that doesn't move passes even outside its limits, so it can't block the others.
      const isAllowed = (to: number, axis: number) =>
        to === joints[axis] || (to >= min[axis] && to <= max[axis])
      return goal.every(isAllowed) ? jointWay(joints, goal) : Refused.limits
    })
  }

  jog(speeds: number[], acceleration: number, places = [...this.wired.keys()]) {
    const all = this.wired.map((_, axis) => speeds[places.indexOf(axis)] ?? 0)
    return this.go(Math.max(...speeds.map(Math.abs)), acceleration, () =>
      speeds.length === places.length
        ? jointJog(this.motion.joints, all, this.limits)
        : Refused.dimension,
    )
  }

  /**
   * Calls the present position 0. The limits keep their numbers and so count from the new zero.
   */
  setZero(axis: number): Code {
    if (!this.motion.isSteady) return Refused.notSteady
    this.motion.joints = this.motion.joints.with(axis, 0)
    return 0
  }

  private go(speed: number, acceleration: number, plan: () => Way | Code) {
    // The power is asked inside the plan, so a stop that came before planning still refuses the
    // order.
    return this.motion.go(() => this.power.refusal || plan(), speed, acceleration)
  }
}
