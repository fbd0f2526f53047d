import { inBox } from '@box/kinds'
import home from './kind'

export default inBox(home, { joints: (_, { installation }) => installation.data.home })
