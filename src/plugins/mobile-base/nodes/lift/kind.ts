/*
 * Declares the lift column node, which only a document holds, with its height and speed in
 * millimetres.
 */
import { float64 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { ofBase } from '../common/record'

export default kind({
  ...ofBase('VuroRisingBollards', 18, 'agv_ts_np.Lift Column', 'harvestNodes'),
  icon: 'rising-bollards',
  fields: {
    height: float64(0, { key: 'Float64_rising_bollards_target_height' }), // mm
    speed: float64(100, { key: 'Float64_rising_bollards_speed' }), // mm/s
  },
  // A height of 0 is left out of the title; 250 adds ':250mm'.
  title: ({ height }, { t }) => t('agv_ts_np.Lift Column') + (height ? `:${height}mm` : ''),
})
