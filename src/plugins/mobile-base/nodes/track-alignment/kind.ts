/*
 * Defines the track-alignment node, which has no fields: the config of a new one is an empty
 * object.
 */
import { kind } from '@/program/model/kind'
import { ofBase } from '../common/record'

export default kind({
  ...ofBase('VuroAlignRailway', 14, 'agv_ts_np.Track Alignment', 'railAlignmentNode'),
  icon: 'align-railway',
  fields: {},
  hasEmptyRecord: true,
  title: (_, { t }) => t('agv_ts_np.Track Alignment'),
})
