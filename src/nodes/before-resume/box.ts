/*
 * Gives the sequence before a resume its side in the box, through the shared sequenceInBox.
 */
import { inBox } from '@box/kinds'
import { sequenceInBox } from '@box/script/shared-sides'
import beforeResume from './kind'

export default inBox(beforeResume, sequenceInBox('beforeResume'))
