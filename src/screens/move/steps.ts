import { shallowReactive } from 'vue'
import { DEGREE } from '@/shared/formats/numbers'
import { length, parseQuantity, show, type Units } from '@/shared/formats/units'

const defaults = { position: 0.005, attitude: 0.017, joint: DEGREE }

/** How far a tap moves the arm in step mode: in m, and in rad. */
export const steps = shallowReactive({ ...defaults })

export const stepLimits = {
  position: { min: 0.00001, max: 0.1 },
  attitude: { min: 0.001, max: 0.2 },
  joint: { min: 0.1 * DEGREE, max: 10 * DEGREE },
} as const

export const resetSteps = () => Object.assign(steps, defaults)

/** A linear axis goes as far as the step reads: 5 mm read "0.20 in". One that reads 0 stays what it is. */
export const slideStep = (units: Units) =>
  parseQuantity(show(steps.position, length, units), length, units) || steps.position

/** Short steps begin gently. In m/s² or rad/s². */
export const stepAcceleration = (size: number, usual: number) =>
  size < 0.0051 && usual > 0.4 ? 80 * size : usual
