/*
 * Writes a track-alignment node as an `alignWithRail` call without arguments.
 */
import { inBox } from '@box/kinds'
import trackAlignment from './kind'

export default inBox(trackAlignment, { script: (_, lua) => lua.call('alignWithRail') })
