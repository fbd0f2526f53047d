/*
 * Turns a gripper's model and its live state into what can be shown: a status text with its tone,
 * live facts, rows for variables and rows for controls. The model's flags and settings decide
 * which rows appear, and its scales give the quantity in which a value is measured. The lists of
 * facts and variables are written out in full and then filtered, so their order here is the order
 * given back.
 */
import type { Fact } from '@/kit/layout/facts'
import type { Tone } from '@/kit/look'
import { voltage, type Units } from '@/shared/formats/units'
import {
  DriveMode,
  GripperStatus,
  hasSetting,
  scaleOf,
  type Setting,
} from '@/shared/robot/grippers'
import type {
  GripperModelInfo as Model,
  GripperPresets,
  GripperStateEntry,
  GripperVariables,
  LocalizedText,
} from '@/shared/wire/grippers'
import { state } from '@/store'
import { measured } from '@/store/units'
import { t } from '@/texts'

// What the page shows of a gripper, by what its model has.

export const localized = (text?: LocalizedText) => text?.[state.app.i18N] || text?.en || ''

/**
 * The keys are status codes; the negative ones are quoted because a bare negative number can't be
 * a property name. Some codes share a text, as -7 and -8 do.
 */
const STATUS_TEXTS = {
  0: 'Normal',
  '-2': 'gripper.Gripper Fault',
  '-3': 'gripper.Current Abnormal',
  '-4': 'gripper.Voltage Abnormal',
  '-5': 'gripper.Overheat',
  '-6': 'gripper.Gripper Fault',
  '-7': 'Comm Fault',
  '-8': 'Comm Fault',
  '-9': 'gripper.Enable Failed',
} as const

export function statusLook(code: number): { text: string; tone?: Tone } {
  // The cast only satisfies the type check: a code without an entry gives undefined at run time
  // and takes the fallback text.
  const text = t(STATUS_TEXTS[code as keyof typeof STATUS_TEXTS] ?? 'gripper.Inactive')
  // Being inactive is neither a success nor an error, so it gets no tone.
  if (code === GripperStatus.inactive) return { text }
  return { text, tone: code === GripperStatus.normal ? 'success' : 'error' }
}

const isVacuum = (model: Model) => model.drive_mode === DriveMode.vacuum

/**
 * Needs both the model's flag and a drive mode of vacuum or fingers; the flag alone is not enough.
 */
const showsTarget = (model: Model) =>
  !!model.position_visible && (isVacuum(model) || model.drive_mode === DriveMode.fingers)

const targetCaption = (model: Model) => (isVacuum(model) ? t('Vacuum:') : t('gripper.Position:'))

/** A gripper that is silent, on its way or wide open has not failed to grasp. */
function graspOf(model: Model, live: Partial<GripperStateEntry>) {
  // A reported detection wins over everything below. Without one, failure is stated only for a
  // working gripper at rest below its full stroke: with a maximum of 0.1, a position of 0.04 reads
  // as failed and 0.1 as "--". A missing position counts as 0.
  if (live.object_detection) return t('Grasp Success')
  const isOpen = (live.position ?? 0) >= scaleOf(model, 'stroke').max
  const isWorking = live.status_code === GripperStatus.normal
  return !isWorking || live.motion_state || isOpen ? '--' : t('Grasp Failed')
}

export function liveFacts(model: Model, live: Partial<GripperStateEntry>): Fact[] {
  // The default value steps in when a live value is undefined, so a gripper without a live entry
  // shows zeros and not gaps.
  const of = (setting: Setting, value = 0) => measured(value, scaleOf(model, setting).quantity)
  // The first element may be undefined, since a model can lack a flag; the filter below drops such
  // a row just as it drops false.
  const rows: [isShown: boolean | undefined, caption: string, Omit<Fact, 'caption'>][] = [
    [showsTarget(model), targetCaption(model), of('stroke', live.position)],
    [model.angle_visible, t('Rot Angle:'), of('angle', live.angle)],
    [model.velocity_visible, t('gripper.Speed:'), of('velocity', live.velocity)],
    [model.r_velocity_visible, t('Rot Speed:'), of('r_velocity', live.r_velocity)],
    [model.force_visible, t('Grip Force:'), of('force', live.force)],
    [model.torque_visible, t('Rot Torque:'), of('torque', live.torque)],
    [model.temperature_visible, t('Temp:'), { value: live.temperature ?? 0, unit: '°C' }],
    [true, t('Motion:'), { value: live.motion_state ? t('In Motion') : t('gripper.Idle') }],
    [model.voltage_visible, t('Voltage:'), measured(live.voltage ?? 0, voltage)],
    [model.object_detection_visible, t('gripper.Target:'), { value: graspOf(model, live) }],
  ]
  return rows.filter(([isShown]) => isShown).map(([, caption, fact]) => ({ caption, ...fact }))
}

/**
 * `key` names the field in which the variable's name is kept, the same kind of key that
 * `renameVariable` takes.
 */
export function variableRows(model: Model) {
  const rows: [isShown: boolean | undefined, caption: string, keyof GripperVariables][] = [
    [showsTarget(model), targetCaption(model), 'positionVariable'],
    [model.object_detection_visible, t('gripper.Target:'), 'objectDetectionVariable'],
    [true, t('Motion:'), 'motionStateVariable'],
  ]
  return rows.filter(([isShown]) => isShown).map(([, caption, key]) => ({ caption, key }))
}

/** Where a gripper is to go. */
export type Targets = Partial<Record<'position' | 'angle', number>>

/** What "Execute Now" sends: of the targets only those that the operator has entered. */
export type Order = GripperPresets & Targets

/**
 * Links a model's setting to its field in an order, which can have another name: `stroke` fills
 * `position` and `velocity` fills `velocityPercent`. The %1 in a caption takes the unit.
 */
const CONTROLS = {
  stroke: { key: 'position', caption: 'gripper.Position: (%1)' },
  angle: { key: 'angle', caption: 'Rot Angle: (%1)' },
  force: { key: 'force', caption: 'Grip Force: (%1)' },
  velocity: { key: 'velocityPercent', caption: 'gripper.Speed: (%1)' },
  torque: { key: 'torquePercent', caption: 'Rot Torque: (%1)' },
  r_velocity: { key: 'rVelocityPercent', caption: 'Rot Speed: (%1)' },
} as const

export const controlRows = (model: Model, units: Units, ...settings: Setting[]) =>
  settings
    .filter((setting) => (setting === 'stroke' ? showsTarget(model) : hasSetting(model, setting)))
    .map((setting) => {
      // The rows come in the order in which the settings were passed, not in that of the table.
      const { key, caption } = CONTROLS[setting]
      const { unit } = scaleOf(model, setting).quantity(units)
      // A vacuum gripper shares the `stroke` setting and the `position` field with the fingers;
      // only its caption differs.
      const text = setting === 'stroke' && isVacuum(model) ? 'Vacuum: (%1)' : caption
      return { setting, key, caption: t(text, unit) }
    })
