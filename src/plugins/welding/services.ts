import { followCatalogue } from './job/follow-catalogue'
import { showIdentification } from './laser/show-identification'

/**
 * They start each time both links to a welding box are up, and end with the signal when one is lost. So do
 * their watchers; a listener of the bus is given to `onScopeDispose`.
 */
const services: ((signal: AbortSignal) => unknown)[] = [
  // One a line.
  followCatalogue,
  showIdentification,
]

export default services
