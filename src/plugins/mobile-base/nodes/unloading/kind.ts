/*
 * Describes the node's kind: its one field, a station, and its title.
 */
import { text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { ofBase } from '../common/record'
import { hasShortTitle } from '../common/titles'

export default kind({
  ...ofBase('VuroBasketUnload', 17, 'agv_ts_np.Bin Unloading', 'harvestNodes'),
  icon: 'unbox',
  fields: { unload_station: text('') },
  title({ unload_station: station }, wording, parent) {
    const title = wording.t('agv_ts_np.Bin Unloading')
    // Station "A1" gives the translated title with ":A1" behind it; an empty station adds nothing.
    return station && !hasShortTitle(wording, parent) ? `${title}:${station}` : title
  },
})
