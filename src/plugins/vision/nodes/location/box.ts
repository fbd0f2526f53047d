/*
 * Writes the node as one `findMarker` call; an offset of 100 mm goes in as 0.1.
 */
import { inBox } from '@box/kinds'
import location from './kind'

export default inBox(location, {
  script: (v, lua) =>
    lua.call('findMarker', v.vp_cal_feature_coord, v.max_attempts, v.max_offset / 1000),
})
