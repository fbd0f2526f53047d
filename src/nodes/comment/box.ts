import { inBox } from '@box/kinds'
import comment from './kind'

// A comment's label says all.
export default inBox(comment, { script() {} })
