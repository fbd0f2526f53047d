import { on } from '@/store/bus'

/** The box has another program open than the document that the operator keeps. */
export const serveOtherProgram = () =>
  on('otherProgramOpen', async () => (await import('./offer-other')).offerOther())
