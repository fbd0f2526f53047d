import { inBox } from '@box/kinds'
import comment from './kind'

// Its label says all.
export default inBox(comment, { script() {} })
