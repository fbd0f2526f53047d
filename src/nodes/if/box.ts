import { inBox } from '@box/kinds'
import { conditionalBranch } from '@box/script/shared-sides'
import ifNode from './kind'

export default inBox(ifNode, conditionalBranch)
