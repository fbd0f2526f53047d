import { pause, poll } from '@/shared/waiting/pause'
import { Unanswered } from '@/shared/waiting/handled'
import { state } from '@/store'
import { WAITS } from '../waits'

const isLinked = async () => state.ipConnect.backendWsRes

/**
 * Sends a request again that got no answer, while the link is there or as soon as it is back. A refusal is an answer.
 * `isAgain`: a failure was shown, and what was asked may have been done before.
 */
export async function untilAnswered<Reply>(
  send: (isAgain: boolean) => Promise<Reply>,
  { signal }: { signal?: AbortSignal },
  longest: number = WAITS.insisting,
): Promise<Reply> {
  for (let left = longest, isAgain = false; ; isAgain = true) {
    const sentAt = Date.now()
    try {
      return await send(isAgain)
    } catch (error) {
      left -= Date.now() - sentAt + WAITS.resend
      if (!(error instanceof Unanswered) || left <= 0) throw error
    }
    await pause(WAITS.resend, signal)
    await poll(isLinked, 200, Boolean, signal)
  }
}

/**
 * The same for a stop that only the backend can carry out. By the clock, as a minute after the tap it would end what others
 * run: then it counts as refused.
 */
export function untilStopped(stop: () => Promise<boolean>, box: { signal?: AbortSignal }) {
  const tappedAt = Date.now()
  const stopInTime = async () => Date.now() - tappedAt < WAITS.stop && stop()
  return untilAnswered(stopInTime, box, Infinity)
}
