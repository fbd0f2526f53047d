import { watch } from 'vue'
import { dispatch, state } from '@/store'

// Another tablet may set something up in a control box, leave it unsaved, and go. No box tells that, and the page can't
// hear it while it is away. So it notes, also for its next load, for which box that can't have happened.

const MOMENT = 120_000 // ms: in less nobody comes, sets something up and goes again
const EVERY = 10_000 // ms

/** Nobody else has left anything unsaved in this control box. */
export const noteSoleUse = () =>
  dispatch('data/soleUse', { address: state.ipConnect.backendIP, seenAt: Date.now() })
export const forgetSoleUse = () => dispatch('data/soleUse', null)

/** By the clock, which goes on while the tablet sleeps. */
export function hasSoleUse() {
  const { address, seenAt = 0 } = state.data.soleUse ?? {}
  return address === state.ipConnect.backendIP && Math.abs(Date.now() - seenAt) < MOMENT
}

const look = () => (hasSoleUse() ? noteSoleUse() : forgetSoleUse())

watch(
  () => state.ipConnect.backendWsRes,
  (isLinked, _before, onCleanup) => {
    if (!isLinked) return
    look()
    const looks = setInterval(look, EVERY)
    onCleanup(() => clearInterval(looks))
  },
  { flush: 'sync' },
)
