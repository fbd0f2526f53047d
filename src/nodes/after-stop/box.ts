/*
 * Pairs the after-stop kind with what `sequenceInBox` makes for 'afterStop'.
 */
import { inBox } from '@box/kinds'
import { sequenceInBox } from '@box/script/shared-sides'
import afterStop from './kind'

export default inBox(afterStop, sequenceInBox('afterStop'))
