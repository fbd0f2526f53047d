import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'

const LOOK_EVERY = 1000 // ms

/**
 * Follows work of the backend to its end, and gives whether it went well. `look` tells how far it is, in percent, or
 * below 0 when it failed; it is asked again only after its answer.
 */
export async function followWork(look: () => Promise<number>, signal?: AbortSignal) {
  while (state.ipConnect.backendWsRes) {
    const percent = await look()
    signal?.throwIfAborted()
    if (percent < 0) return false
    if (percent === 100) return true
    await pause(LOOK_EVERY, signal)
  }
  return false
}
