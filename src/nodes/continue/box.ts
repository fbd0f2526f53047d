/*
 * Scripts the node as a loop exit of the sort 'continue'.
 */
import { inBox } from '@box/kinds'
import continueNode from './kind'

export default inBox(continueNode, { script: (_, lua) => lua.leaveLoop('continue') })
