/*
 * Turns what a person enters about a gripper into the record that the installation keeps, and that
 * record into the form sent to clients. A setup counts as complete once its model is in the
 * catalogue and it has a port and an ID of 1 or more. newRecord uses this to decide whether the
 * variables get names, and configOf to fill hasDefined. The factory records and the simulated
 * devices share one port and meet by their IDs.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { hasSetting, scaleOf } from '@/shared/robot/grippers'
import type { GripperConfig, GripperPresets, GripperSetup } from '@/shared/wire/grippers'
import type { Identifier } from '@/shared/wire/identifier'
import { infoOf } from './catalogue'
import { Device } from './device'

/** As the installation has it: the rest follows from the catalogue. */
export type GripperRecord = Omit<GripperConfig, 'modelInfo' | 'hasDefined'>

export const VARIABLE_ENDS = {
  positionVariable: 'position',
  objectDetectionVariable: 'object_detection',
  motionStateVariable: 'motion_state',
} as const
export const VARIABLES = Object.keys(VARIABLE_ENDS) as (keyof typeof VARIABLE_ENDS)[]

/**
 * An empty slaveId becomes 0 and text that is no number becomes NaN, so both count as incomplete.
 */
export const isComplete = ({ model, deviceName, slaveId }: GripperSetup) =>
  !!infoOf(model) && !!deviceName && Number(slaveId) >= 1

export const configOf = (record: GripperRecord): GripperConfig => ({
  ...record,
  hasDefined: Number(isComplete(record)),
  modelInfo: infoOf(record.model),
})

/** Half of what the model can do. */
export function firstPresets(model: string): GripperPresets {
  const info = infoOf(model) ?? {}
  // A model that isn't in the catalogue has no force setting to scale and gets 0. With a scale
  // that ends at 40 the force starts at 20.
  const force = hasSetting(info, 'force') ? scaleOf(info, 'force').max / 2 : 0
  return { workMode: 0, force, velocityPercent: 0.5, torquePercent: 0.5, rVelocityPercent: 0.5 }
}

/** `nameFor` makes a free name of a variable's usual one. */
export function newRecord(id: Identifier, setup: GripperSetup, nameFor = (usual: string) => usual) {
  // An incomplete gripper gets empty variable names. A complete one called Electric asks nameFor
  // for Electric_position and its like.
  const variable = (end: string) => (isComplete(setup) ? nameFor(`${setup.name}_${end}`) : '')
  return {
    id,
    ...setup,
    ...firstPresets(setup.model),
    enable: false,
    positionVariable: variable(VARIABLE_ENDS.positionVariable),
    objectDetectionVariable: variable(VARIABLE_ENDS.objectDetectionVariable),
    motionStateVariable: variable(VARIABLE_ENDS.motionStateVariable),
  }
}

const TOOL_PORT = '/dev/ttyS2'

/**
 * An ID of 0 leaves port and ID empty, which makes the record incomplete.
 */
const factory = (name: string, model: string, slaveId: number, enable: boolean): GripperRecord => ({
  ...newRecord(name.toLowerCase(), {
    name,
    model,
    deviceName: slaveId ? TOOL_PORT : '',
    slaveId: slaveId || '',
    mountPose: NO_OFFSET,
    enableCollision: false,
  }),
  enable,
})

export const factoryGrippers = [
  factory('Electric', 'RG-50', 1, true),
  factory('Vacuum', 'VC-2', 2, true),
  factory('Spare', 'PG-20', 3, false),
  factory('Unfinished', 'PG-85', 0, false),
]

/** The devices of the factory's records, and two to be added. One of the two holds a part. */
export const devicesInCell = (pace: number) => [
  new Device('RG-50', TOOL_PORT, 1, pace),
  new Device('VC-2', TOOL_PORT, 2, pace),
  new Device('PG-20', TOOL_PORT, 3, pace),
  Object.assign(new Device('PG-85', TOOL_PORT, 5, pace), { object: 0.03 }),
  new Device('VC-1', TOOL_PORT, 9, pace),
]
