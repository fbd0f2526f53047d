/*
 * Converts a bare number between standard and shown units, or names its unit. Each exported
 * function binds one quantity from units; a call picks the scale for the unit system and hands it
 * to convert, where the mode chooses the answer.
 */
import {
  acceleration,
  angle,
  angularAcceleration,
  angularSpeed,
  current,
  force,
  frequency,
  length,
  mass,
  millisecond,
  momentum,
  poseAngle,
  power,
  pressure,
  speed,
  time,
  torque,
  voltage,
  type Quantity,
  type Units,
} from './units'

type Mode = 'display' | 'standard' | 'name'
/**
 * Ties the result type to the mode: 'name' gives a string, the other two a number.
 */
type Answer<M> = M extends 'name' ? string : number

function convert<M extends Mode>(value: number, scale: ReturnType<Quantity>, mode: M) {
  // All three answers are worked out and one is picked, so 'display' reads the value as SI and
  // 'standard' reads it as shown.
  const answers = { display: scale.toShown(value), standard: scale.toSi(value), name: scale.unit }
  // The cast is needed because TypeScript cannot narrow Answer<M> by an index.
  return answers[mode] as Answer<M>
}

const withUnit =
  (quantity: Quantity) =>
  <M extends Mode>(value: number, system: Units['system'], mode: M) =>
    convert(value, quantity({ system, angle: 'angle' }), mode)

/** A quantity for a bare number: `lengthWithUnit(0.1, 'IMPERIAL', 'display')`. */
export const lengthWithUnit = withUnit(length)
export const speedWithUnit = withUnit(speed)
export const accelerationWithUnit = withUnit(acceleration)
export const angleWithUnit = withUnit(angle)
export const angularSpeedWithUnit = withUnit(angularSpeed)
export const angularAccelerationWithUnit = withUnit(angularAcceleration)
export const currentWithUnit = withUnit(current)
export const voltageWithUnit = withUnit(voltage)
export const forceWithUnit = withUnit(force)
export const torqueWithUnit = withUnit(torque)
export const massWithUnit = withUnit(mass)
export const momentumWithUnit = withUnit(momentum)
export const timeWithUnit = withUnit(time)
export const millisecondWithUnit = withUnit(millisecond)
export const powerWithUnit = withUnit(power)
export const frequencyWithUnit = withUnit(frequency)
export const pressureWithUnit = withUnit(pressure)
/**
 * Takes the angle setting instead of the system, which is fixed to METRIC.
 */
export const poseAngleWithUnit = <M extends Mode>(value: number, angle: Units['angle'], mode: M) =>
  convert(value, poseAngle({ system: 'METRIC', angle }), mode)
