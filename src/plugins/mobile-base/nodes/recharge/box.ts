/*
 * Writes a recharge node as one `rechargeIfLow` call, with both charge limits, the two stations
 * and the speed limit.
 */
import { inBox } from '@box/kinds'
import type { Recharge } from '@box/subjects/base-tasks/trips'
import recharge from './kind'

export default inBox(recharge, {
  script: (v, lua) =>
    lua.call('rechargeIfLow', {
      min: v.auto_charge_min,
      max: v.auto_charge_max,
      charger: v.auto_dock_station,
      standby: v.auto_undock_station,
      speed: v.max_speed,
    } satisfies Recharge),
})
