/*
 * Defines the track-motion node. Speed and distance start unset, which differs from 0: a speed of
 * 0 is stored as a number, an unset distance as an empty text.
 */
import { bool } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { resultVariable, unsetNumber } from '../common/fields'
import { ofBase } from '../common/record'

export default kind({
  ...ofBase('VuroOpenLoop', 12, 'agv_ts_np.Track Motion', 'railMotionNodes'),
  icon: 'open-loop',
  fields: {
    linear_speed: unsetNumber(),
    vision_enable: bool(true), // "Job Retrace"
    vision_result: resultVariable(),
    vision_distance: unsetNumber(),
  },
  title: (_, { t }) => t('agv_ts_np.Track Motion'),
})
