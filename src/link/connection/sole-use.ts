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

export const hasSoleUse = () => state.data.soleUse?.address === state.ipConnect.backendIP

/** By the clock, which goes on while the tablet sleeps. */
function look() {
  const wasAway = Math.abs(Date.now() - (state.data.soleUse?.seenAt ?? 0)) > MOMENT
  if (hasSoleUse() && !wasAway) noteSoleUse()
  else forgetSoleUse()
}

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
