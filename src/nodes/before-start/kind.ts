/*
 * Declares the sequence that runs before the main program, through the common sequence helper.
 */
import { sequence } from '../common/sequences'

export default sequence(
  'BeforeStart',
  'beforeStart',
  'The sequence will execute before the main program.',
)
