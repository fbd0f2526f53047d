/*
 * Defines the recharge node, by default with charge limits of 0.3 and 0.8.
 */
import { float32, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { ofBase } from '../common/record'
import { orNotSet } from '../common/titles'

export default kind({
  ...ofBase('VuroRecharge', 11, 'Recharge'),
  icon: 'recharge',
  fields: {
    auto_charge_max: float32(0.8),
    auto_charge_min: float32(0.3),
    auto_dock_station: text(''), // without one the base chooses
    auto_undock_station: text(''),
    max_speed: float32(0.8, { alsoNone: 0 }),
  },
  // Only the steering edition names the charging station, or "Not Set" without one; the standard
  // title is the same for all nodes.
  title: (v, { t, isSteering }) =>
    isSteering
      ? t('agv_ts_np.Low battery recharge:') + orNotSet(v.auto_dock_station, { t })
      : t('Low battery recharge'),
})
