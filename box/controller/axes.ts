import type { Code } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { Motion } from './arm-motion'
import type { ArmPower } from './arm-power'
import { isWithin, jointJog, jointWay, type Way } from './arm-ways'

/** The external axes of the arm: a linear track and a turntable, in m and rad. */
export const axisGroup = {
  name: 'Positioner',
  axes: ['Track', 'Turntable'],
  limits: { min: [-0.5, -Math.PI], max: [1.5, Math.PI] },
} as const

const FASTEST = [1, 2]

export class Axes {
  readonly motion: Motion

  constructor(
    private power: ArmPower,
    pace: number,
  ) {
    this.motion = new Motion([0, 0], FASTEST, pace)
  }

  move(target: number[], acceleration: number, speed: number) {
    return this.go(speed, acceleration, () =>
      target.length === axisGroup.axes.length && isWithin(axisGroup.limits, target)
        ? jointWay(this.motion.joints, target)
        : Refused.limits,
    )
  }

  jog(speeds: number[], acceleration: number) {
    return this.go(Math.max(...speeds.map(Math.abs)), acceleration, () =>
      speeds.length === axisGroup.axes.length
        ? jointJog(this.motion.joints, speeds, axisGroup.limits)
        : Refused.dimension,
    )
  }

  private go(speed: number, acceleration: number, plan: () => Way | Code) {
    return this.motion.go(() => this.power.refusal || plan(), speed, acceleration)
  }
}
