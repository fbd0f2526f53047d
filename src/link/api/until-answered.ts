import { pause } from '@/shared/waiting/pause'
import { Unanswered } from '@/shared/waiting/handled'
import { WAITS } from '../waits'

/** Asks again until the backend has replied, be it with a refusal. What fails on the way is shown once. */
export async function untilAnswered<Reply>(
  ask: (options: { silent: boolean }) => Promise<Reply>,
  signal: AbortSignal,
): Promise<Reply> {
  for (let silent = false; ; silent = true) {
    try {
      return await ask({ silent })
    } catch (error) {
      if (!(error instanceof Unanswered)) throw error
    }
    await pause(WAITS.resend, signal)
  }
}
