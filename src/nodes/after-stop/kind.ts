/*
 * Defines the after-stop node by the shared `sequence` helper.
 */
import { sequence } from '../common/sequences'

export default sequence(
  'AfterStop',
  'afterStop',
  'The sequence will execute after the main program stop.',
)
