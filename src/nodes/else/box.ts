/*
 * Writes an Else as its children alone, without a condition.
 */
import { inBox } from '@box/kinds'
import elseNode from './kind'

export default inBox(elseNode, { script: (_, lua) => lua.children() })
