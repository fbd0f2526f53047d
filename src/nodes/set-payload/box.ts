/*
 * Emits one script call: a payload's name, or mass and cog.
 */
import { inBox } from '@box/kinds'
import setPayload from './kind'

export default inBox(setPayload, {
  script(v, lua) {
    if (v.type === 'PAYLOAD_SELECTION') lua.call('selectPayload', v.payload)
    else lua.call('setPayload', v.mass, v.cog)
  },
})
