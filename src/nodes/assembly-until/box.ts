import { inBox } from '@box/kinds'
import assemblyUntil from './kind'

// The assembly writes the conditions of its Untils.
export default inBox(assemblyUntil, { script: (_, lua) => lua.children() })
