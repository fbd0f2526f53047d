import { bool, float64, int32, nameOf } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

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
})
