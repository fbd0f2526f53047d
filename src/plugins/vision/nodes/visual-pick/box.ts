/*
 * Adds no command of its own: the script is that of its steps.
 */
import { inBox } from '@box/kinds'
import visualPick from './kind'

export default inBox(visualPick, { script: (_, lua) => lua.children() })
