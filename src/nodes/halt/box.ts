import { inBox } from '@box/kinds'
import halt from './kind'

export default inBox(halt, { script: (_, lua) => lua.call('halt') })
