import { choice, float64 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { jointAcceleration, jointSpeed } from '../common/motion'

export default kind({
  type: { tree: 'ProgramHomeNode', document: 'Home' },
  icon: 'home',
  tile: { tab: 'basic', order: 6, label: 'node.Home' },
  fields: {
    joint_acceleration: jointAcceleration,
    joint_speed: jointSpeed,
    motion_time: float64(0), // s
    motion_type: choice(['JOINT', 'TIME']),
  },
  isStartPoint: true,
  title: (_, { t }) => t('node.Home'),
})
