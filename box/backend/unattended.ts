import type { Box } from '../box'
import { Refusal } from '../doors/refusal'

/** Work that the box begins by itself. Nobody is there to be told of a refusal, so that goes into the log. */
export function unattended({ log }: Box, work: () => unknown) {
  try {
    work()
    return true
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    log.noteFailure(error.message)
    return false
  }
}
