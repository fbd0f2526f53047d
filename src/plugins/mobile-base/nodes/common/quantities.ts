import { angle, angularSpeed, asHeld, withDigits } from '@/shared/formats/units'

// The base is shown in metres and degrees, whatever the unit system.

export const metres = withDigits(asHeld('m'), 2)
export const metresPerSecond = withDigits(asHeld('m/s'), 3)
export const degrees = withDigits(angle, 2)
export const degreesPerSecond = withDigits(angularSpeed, 2)

// For values that are stored as they are shown.
export const storedMillimetres = asHeld('mm')
export const storedDegrees = asHeld('°')
