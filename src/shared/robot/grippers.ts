import { escapeVariableName } from '../formats/names'
import {
  angle,
  asHeld,
  force,
  fraction,
  length,
  pressure,
  withDigits,
  type Quantity,
  type Units,
} from '../formats/units'
import type { GripperModelInfo } from '../wire/grippers'

export const DriveMode = { vacuum: 0, fingers: 1 } as const

export const GripperStatus = { normal: 0, inactive: -1, noAnswer: -7, notEnabled: -9 } as const

export const controllerName = (name: string, isPlain: boolean) =>
  isPlain ? name : escapeVariableName(name)

/** What can be set of a gripper, by the name of its range. */
export type Setting = 'stroke' | 'angle' | 'force' | 'velocity' | 'r_velocity' | 'torque'

const share = { quantity: withDigits(fraction, 2), min: 0.01, max: 1 }

/** The bounds hold where a model gives none. */
const SETTINGS: Record<Setting, { quantity: Quantity; min: number; max: number }> = {
  stroke: { quantity: length, min: 0, max: 1000 },
  angle: { quantity: angle, min: 0, max: 1000 },
  force: { quantity: force, min: 0, max: 1000 },
  velocity: share,
  r_velocity: share,
  torque: share,
}

const asStored = asHeld('')

export const hasSetting = (model: GripperModelInfo, setting: Setting) => !!model[setting]?.length

export const hasWorkModes = ({ work_mode }: GripperModelInfo) => (work_mode?.length ?? 0) > 1

/** The quantity and the bounds of a setting. A bound of 0 is none, but for the end of a range below it. */
export function scaleOf(model: GripperModelInfo, setting: Setting) {
  const { drive_mode: mode } = model
  const isVacuum = setting === 'stroke' && mode === DriveMode.vacuum
  if (setting === 'stroke' && !isVacuum && mode !== DriveMode.fingers)
    return { quantity: asStored, min: 0, max: 9999 }

  const usual = SETTINGS[setting]
  const [least, most] = model[setting] ?? []
  return {
    quantity: isVacuum ? pressure : usual.quantity,
    min: least || usual.min,
    max: most === 0 && least < 0 ? 0 : most || usual.max,
  }
}

/** For its slider, which moves by hundredths of the unit that is shown. */
export function sliderOf(model: GripperModelInfo, setting: Setting, units: Units) {
  const scale = scaleOf(model, setting)
  return { ...scale, step: scale.quantity(units).toSi(0.01), typedExactly: true }
}

/** A setting that the model lacks fits with any value. */
export function fitsModel(model: GripperModelInfo, setting: Setting, value: number) {
  const { min, max } = scaleOf(model, setting)
  return !hasSetting(model, setting) || (value >= min && value <= max)
}
