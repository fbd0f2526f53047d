import type { Outcome } from '@/shared/wire/node-functions'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'

/** For a node function that tells of a refusal in its answer. */
export function outcomeOf<More extends object>(
  { settings }: Box,
  work: () => More | void,
): Outcome & Partial<More> {
  try {
    return { success: true, ...(work() as Partial<More>) }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    const message = settings.now.lang.startsWith('zh') ? error.message_cn : error.message
    return { success: false, message } as Outcome & Partial<More>
  }
}
