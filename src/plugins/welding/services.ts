import { serveCell } from './cell/service'
import { followCatalogue } from './job/follow-catalogue'
import { showIdentification } from './laser/show-identification'
import { serveRetract } from './run/retract'
import { serveRunModeQuestion } from './run/run-mode'
import { followRun } from './run/running'

/**
 * They start each time both links to a welding box are up, and end with the signal when one is lost. So do
 * their watchers; a listener of the bus is given to `onScopeDispose`.
 */
const services: ((signal: AbortSignal) => unknown)[] = [
  followCatalogue,
  showIdentification,
  followRun,
  serveRetract,
  serveRunModeQuestion,
  serveCell,
]

export default services
