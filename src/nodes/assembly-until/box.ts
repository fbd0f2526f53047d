import { inBox } from '@box/kinds'
import assemblyUntil from './kind'

// Its condition is written with its assembly.
export default inBox(assemblyUntil, { script: (_, lua) => lua.children() })
