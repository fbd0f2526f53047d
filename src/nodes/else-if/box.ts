/*
 * Uses conditionalBranch unchanged as the box side of an ElseIf.
 */
import { inBox } from '@box/kinds'
import { conditionalBranch } from '@box/script/shared-sides'
import elseIf from './kind'

export default inBox(elseIf, conditionalBranch)
