/*
 * Writes a default case as its children alone, without a condition.
 */
import { inBox } from '@box/kinds'
import defaultCase from './kind'

export default inBox(defaultCase, { script: (_, lua) => lua.children() })
