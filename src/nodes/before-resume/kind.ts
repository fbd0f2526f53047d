/*
 * Declares the sequence that runs before the main program resumes, through the common sequence
 * helper.
 */
import { sequence } from '../common/sequences'

export default sequence(
  'BeforeResume',
  'beforeResume',
  'The sequence will execute before the main program resume.',
)
