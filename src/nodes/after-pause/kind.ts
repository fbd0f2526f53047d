/*
 * Defines the after-pause node by the shared `sequence` helper.
 */
import { sequence } from '../common/sequences'

export default sequence(
  'AfterPause',
  'afterPause',
  'The sequence will execute after the main program pause.',
)
