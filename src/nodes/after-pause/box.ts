/*
 * Pairs the after-pause kind with what `sequenceInBox` makes for 'afterPause'.
 */
import { inBox } from '@box/kinds'
import { sequenceInBox } from '@box/script/shared-sides'
import afterPause from './kind'

export default inBox(afterPause, sequenceInBox('afterPause'))
