import { inBox } from '@box/kinds'
import move from './kind'

// Its waypoints take their kind of motion from it.
export default inBox(move, { script: (_, lua) => lua.children() })
