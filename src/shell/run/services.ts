import { serveCollisions } from './collision'
import { serveDownloads } from './downloads'
import { serveHost } from './host-orders'
import { serveHousekeeping } from './housekeeping'
import { serveLimits } from './limits'
import { serveStopNotice } from './may-run'
import { serveAlerts } from './messages/backend-alerts'
import { serveClosing } from './messages/close'
import { serveMessages } from './messages/hear'
import { serveOperatingMode } from './operating-mode'
import { serveQuestions } from './questions/questions'
import { serveRobotState } from './robot-state'
import { serveRuns } from './run-control'
import { serveScriptErrors } from './script-error/script-error'
import { serveTakeOver } from './take-over'

const services = [
  serveHousekeeping,
  serveRobotState,
  serveOperatingMode,
  serveRuns,
  serveMessages,
  serveClosing,
  serveQuestions,
  serveScriptErrors,
  serveCollisions,
  serveStopNotice,
  serveLimits,
  serveAlerts,
  serveTakeOver,
  serveDownloads,
  serveHost,
]

/** What works from every screen and before the first: program runs, messages, questions, alarms. */
export function startServices() {
  for (const serve of services) serve()
}
