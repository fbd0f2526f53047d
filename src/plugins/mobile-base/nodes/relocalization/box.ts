/*
 * Writes a relocalization node as one `relocateBase` call with station and pose.
 */
import { inBox } from '@box/kinds'
import relocalization from './kind'

export default inBox(relocalization, {
  script: ({ station_name, x, y, yaw }, lua) =>
    lua.call('relocateBase', station_name, { x, y, yaw }),
})
