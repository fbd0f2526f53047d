import { dispatch, state } from '@/store'
import type { Departures } from './departures'

const pending = new Map<Promise<unknown>, Departures | undefined>()

/**
 * The backend may not answer the heartbeat while it works on this: `await duringLongRequest(upload)`. What goes on
 * sending belongs to no departures.
 */
export async function duringLongRequest<Reply>(request: Promise<Reply>, departures?: Departures) {
  if (!state.ipConnect.apiCausingPause) pending.clear() // a disconnect forgot what was under way
  pending.set(request, departures)
  dispatch('ipConnect/apiCausingPause', true)
  try {
    return await request
  } finally {
    if (pending.delete(request) && !pending.size) dispatch('ipConnect/apiCausingPause', false)
  }
}

/** Whether such work explains that the backend is silent. After the loss of a link that may have another reason. */
export const isSilenceExplained = () =>
  state.ipConnect.apiCausingPause &&
  [...pending.values()].some((departures) => !departures?.areInDoubt)
