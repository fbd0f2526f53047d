/*
 * Defines the gripper node and the rules that tie its fields to the chosen model. hasRotation and
 * hasPositionChoice read what a model can do, and missing compares the stored values with it, so a
 * change of gripper can turn fields that were fine into missing ones.
 */
import { bool, float64, int32, nameOf } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import {
  DriveMode,
  fitsModel,
  hasSetting,
  hasWorkModes,
  type Setting,
} from '@/shared/robot/grippers'
import type { GripperModelInfo } from '@/shared/wire/grippers'

/** The field of each setting. */
export const FIELD_OF = {
  stroke: 'gripper_position',
  velocity: 'gripper_velocity',
  force: 'gripper_force',
  angle: 'gripper_rotation_angle',
  r_velocity: 'gripper_rotation_velocity',
  torque: 'gripper_rotation_torque',
} as const

/**
 * One rotation setting is enough, and so are work modes without any.
 */
export const hasRotation = (model: GripperModelInfo) =>
  (['angle', 'r_velocity', 'torque'] as const).some((setting) => hasSetting(model, setting)) ||
  hasWorkModes(model)

/** Whether a node can leave the fingers as they are. */
export const hasPositionChoice = (model: GripperModelInfo) =>
  model.drive_mode === DriveMode.fingers && hasRotation(model)

export default kind({
  type: { tree: 'GripperNode', document: 'Gripper' },
  icon: 'gripper',
  tile: { tab: 'templates', order: 7, label: 'gripper.Gripper', gate: { document: false } },
  only: 'tree', // a document's has other keys
  fields: {
    gripper_name: nameOf('gripper'),
    gripper_position: float64(0), // m, or Pa of a vacuum
    gripper_velocity: float64(0.3), // of its highest
    gripper_force: float64(30), // N
    gripper_rotation_angle: float64(0), // rad
    gripper_rotation_velocity: float64(0.3),
    gripper_rotation_torque: float64(0.3),
    gripper_work_mode: int32(0),
    gripper_enable_position_control: bool(true),
    gripper_enable_rotation_control: bool(false),
    gripper_enable_motion_completed: bool(true),
  },
  title: ({ gripper_name: name }, { t }) =>
    name ? `${t('gripper.Gripper')}: ${name}` : t('gripper.Gripper'),
  needs: () => ['gripper_name'],
  // When no model is known, the checks run against an empty one rather than fail.
  missing(v, known) {
    const model = known.gripperModel?.(v.gripper_name) ?? {}
    // Object.keys returns plain strings, hence the cast. Each setting is tested with its own
    // field's value, and the misfits are then named by field.
    const misfits = (Object.keys(FIELD_OF) as Setting[])
      .filter((setting) => !fitsModel(model, setting, v[FIELD_OF[setting]]))
      .map((setting) => FIELD_OF[setting])
    // The work mode is not in FIELD_OF and is checked apart. If a model offers ids 1 and 2 and the
    // node has 0, gripper_work_mode is reported. The ! relies on hasWorkModes being tested first.
    const isModeLost =
      hasWorkModes(model) && !model.work_mode!.some(({ id }) => id === v.gripper_work_mode)
    return isModeLost ? [...misfits, 'gripper_work_mode'] : misfits
  },
})
