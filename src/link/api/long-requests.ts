import { dispatch, state } from '@/store'

const pending = new Set<Promise<unknown>>()

/** The backend may not answer the heartbeat while it works on this: `await duringLongRequest(upload)`. */
export async function duringLongRequest<Reply>(request: Promise<Reply>) {
  if (!state.ipConnect.apiCausingPause) pending.clear() // a disconnect forgot what was under way
  pending.add(request)
  dispatch('ipConnect/apiCausingPause', true)
  try {
    return await request
  } finally {
    if (pending.delete(request) && !pending.size) dispatch('ipConnect/apiCausingPause', false)
  }
}
