/*
 * Writes a case as a test of `_switched` against its number.
 */
import { inBox } from '@box/kinds'
import caseNode from './kind'

export default inBox(caseNode, {
  condition: (v) => `_switched == ${v.caseNumber}`,
  isLabelInside: true,
  script(_, lua) {
    // The label comes first, inside the condition, so only the case that runs reaches it.
    lua.label()
    lua.children()
  },
})
