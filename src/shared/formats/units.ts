import { toFixed } from './format'

export interface Units {
  system: 'METRIC' | 'IMPERIAL'
  angle: 'angle' | 'radian' // of the rotations in a pose
}

/** Values are SI wherever they are kept or sent; a quantity says how people see them. */
export type Quantity = (units: Units) => Scale

interface Scale {
  unit: string
  digits?: number
  toShown: (si: number) => number
  toSi: (shown: number) => number
}

const plain = (unit: string): Scale => ({ unit, toShown: (v) => v, toSi: (v) => v })
const milli = (unit: string): Scale => ({ unit, toShown: (v) => 1000 * v, toSi: (v) => v / 1000 })
const kilo = (unit: string): Scale => ({ unit, toShown: (v) => v / 1000, toSi: (v) => 1000 * v })
const inch = (unit: string): Scale => ({
  unit,
  toShown: (v) => (1000 * v) / 25.4,
  toSi: (v) => (25.4 * v) / 1000,
})
const degree = (unit: string): Scale => ({
  unit,
  toShown: (v) => (180 * v) / Math.PI,
  toSi: (v) => (v / 180) * Math.PI,
})

const quantity =
  (metric: Scale, imperial = metric): Quantity =>
  ({ system }) =>
    system === 'IMPERIAL' ? imperial : metric

/** For a value that travels in the unit in which it is shown. */
export const asHeld = (unit: string) => quantity(plain(unit))

export const length = quantity(milli('mm'), inch('in'))
export const speed = quantity(milli('mm/s'), inch('in/s'))
export const acceleration = quantity(milli('mm/s²'), inch('in/s²'))
export const angle = quantity(degree('°'))
export const angularSpeed = quantity(degree('°/s'))
export const angularAcceleration = quantity(degree('°/s²'))
export const poseAngle: Quantity = (units) =>
  units.angle === 'radian' ? plain('rad') : degree('°')
/** How the turns of a pose are shown: a tenth of a degree is some thousandths of a radian. */
export const poseTurn: Quantity = (units) => ({
  ...poseAngle(units),
  digits: units.angle === 'radian' ? 3 : 2,
})
export const current = quantity(kilo('A')) // the one that is not SI: it travels in mA
export const milliampere = quantity(plain('mA')) // of an analog signal
export const ampere = quantity(plain('A')) // of a welder's own settings
export const voltage = quantity(plain('V'))
export const power = quantity(plain('W'))
export const frequency = quantity(plain('HZ'))
export const time = quantity(plain('s'))
export const millisecond = quantity(milli('ms'))
export const percent = quantity({ ...plain('%'), digits: 0 })
export const fraction = quantity({
  ...plain('%'),
  digits: 0,
  toShown: (v) => 100 * v,
  toSi: (v) => v / 100,
})
export const force = quantity(plain('N'), {
  unit: 'lbf',
  toShown: (v) => v / 4.45,
  toSi: (v) => 4.45 * v,
})
export const torque = quantity(plain('N·m'), {
  unit: 'lb·ft',
  toShown: (v) => 0.737562 * v,
  toSi: (v) => 1.355818 * v,
})
export const mass = quantity(plain('Kg'), {
  unit: 'lb',
  toShown: (v) => v / 0.45359237,
  toSi: (v) => 0.45359237 * v,
})
export const momentum = quantity(plain('Kg m/s'), {
  unit: 'lb in/s',
  toShown: (v) => 39.3700787 * v * 2.20462262185,
  toSi: (v) => v / 39.3700787 / 2.20462262185,
})
export const pressure = quantity(kilo('kPa'), {
  unit: 'psi',
  toShown: (v) => v / 6894.76,
  toSi: (v) => 6894.76 * v,
})

/** `withDigits(mass, 3)` */
export const withDigits =
  (quantity: Quantity, digits: number): Quantity =>
  (units) => ({ ...quantity(units), digits })

export function show(si: number, quantity: Quantity, units: Units) {
  const { toShown, digits } = quantity(units)
  return toFixed(toShown(si), digits)
}

/** NaN when the text is no number. */
export const parseQuantity = (text: string, quantity: Quantity, units: Units) =>
  text.trim() === '' ? NaN : quantity(units).toSi(Number(text))
