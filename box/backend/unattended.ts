import type { Box } from '../box'
import { Refused } from '../controller/arm-codes'
import { refusalText } from '../controller/program-moves'
import { Refusal } from '../doors/refusal'

/**
 * Work that the box begins by itself. Nobody is there to be told of a refusal, thrown or given as a code, so that goes
 * into the log. An order that was overtaken is none.
 */
export function unattended({ log }: Box, work: () => unknown) {
  try {
    const code = work()
    if (typeof code !== 'number' || !code || code === Refused.ignored) return true
    log.noteFailure(refusalText(code))
    return false
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    log.noteFailure(error.message)
    return false
  }
}
