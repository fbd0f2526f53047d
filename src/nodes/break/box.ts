/*
 * Writes one loop exit, a continue or a break, depending on keywordType.
 */
import { inBox } from '@box/kinds'
import breakNode from './kind'

export default inBox(breakNode, {
  script: (v, lua) => lua.leaveLoop(v.keywordType ? 'continue' : 'break'),
})
