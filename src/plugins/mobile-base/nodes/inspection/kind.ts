/*
 * Declares the visual inspection node, which only a document holds. A pasted copy gets a new
 * waypoint but shares the result variable.
 */
import { kind } from '@/program/model/kind'
import { resultVariable, taughtPoint } from '../common/fields'
import { ofBase } from '../common/record'

export default kind({
  ...ofBase('VuroVisionInspection', 15, 'agv_ts_np.Visual Inspection', 'harvestNodes'),
  icon: 'visual-inspection',
  fields: {
    result_variable: resultVariable(),
    inspection_waypoint: taughtPoint('inspection_waypoint'),
  },
  title: (_, { t }) => t('agv_ts_np.Visual Inspection'),
})
