import { angle, angularSpeed, withDigits, type Quantity } from '@/shared/formats/units'

// The base is shown in metres and degrees, whatever the unit system.

const asItIs =
  (unit: string, digits?: number): Quantity =>
  () => ({ unit, digits, toShown: (value) => value, toSi: (value) => value })

export const metres = asItIs('m', 2)
export const metresPerSecond = asItIs('m/s', 3)
export const degrees = withDigits(angle, 2)
export const degreesPerSecond = withDigits(angularSpeed, 2)

// These are stored as they are shown.
export const storedMillimetres = asItIs('mm')
export const storedDegrees = asItIs('°')
