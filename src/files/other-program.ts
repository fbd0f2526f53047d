import { fetchAhead } from '@/kit/fetch-ahead'
import { on } from '@/store/bus'

fetchAhead(() => import('./from-device')) // with all that opens and saves files, also for Home
const loadOffer = () => import('./offer-other')
fetchAhead(loadOffer)

/** The box has another program open than the document that the operator keeps. */
export const serveOtherProgram = () =>
  on('otherProgramOpen', async () => (await loadOffer()).offerOther())
