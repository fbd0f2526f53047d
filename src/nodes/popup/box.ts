/*
 * Writes the popup call, then a halt if one is wanted; a type without an entry is shown as a plain
 * message.
 */
import { inBox } from '@box/kinds'
import popup from './kind'

const LOOKS = {
  MESSAGE: ['Message', 'INFO'],
  WARNING: ['Warning', 'WARNING'],
  ERROR: ['Error', 'ERROR'],
}

export default inBox(popup, {
  script(v, lua) {
    const [title, level] = LOOKS[v.type] ?? LOOKS.MESSAGE
    lua.call('popup', title, v.useVariable ? lua.variable(v.variable) : v.message, level)
    if (v.haltAtHere) lua.call('halt')
  },
})
