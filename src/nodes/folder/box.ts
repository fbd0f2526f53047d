/*
 * Writes a folder as its children alone; its name adds nothing.
 */
import { inBox } from '@box/kinds'
import folder from './kind'

export default inBox(folder, { script: (_, lua) => lua.children() })
