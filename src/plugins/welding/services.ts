import { followCatalogue } from './job/follow-catalogue'

/**
 * They start each time both links to a welding box are up, and end with the signal when one is lost. So do
 * their watchers; a listener of the bus is given to `onScopeDispose`.
 */
const services: ((signal: AbortSignal) => unknown)[] = [
  // One a line.
  followCatalogue,
]

export default services
