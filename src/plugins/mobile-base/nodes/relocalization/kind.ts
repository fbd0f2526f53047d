/*
 * Defines the relocalization node, which starts at pose zero without a station. The steering
 * edition adds the station, or "Not Set", to its title.
 */
import { float64, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { ofBase } from '../common/record'
import { orNotSet } from '../common/titles'

export default kind({
  ...ofBase('VuroRelocation', 13, 'agv_ts_np.Relocalization', 'railMotionNodes'),
  icon: 'relocation',
  fields: { x: float64(0), y: float64(0), yaw: float64(0), station_name: text('') },
  title: (v, { t, isSteering }) =>
    isSteering
      ? t('agv_ts_np.Relocalization:') + orNotSet(v.station_name, { t })
      : t('agv_ts_np.Relocalization'),
})
