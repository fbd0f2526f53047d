/*
 * Gathers the start functions of the shell's services as one default export.
 * `src/start/services.ts` finds the list by its path and calls the entries in this order, without
 * arguments and without awaiting what they return.
 */
import { followPayloadOfProgram } from '@/link/installation/active-payload'
import { tellOfLostStops } from '@/link/motion/late-stop'
import { followControllerClock } from './clock'
import { serveDownloads } from './downloads'
import { serveHost } from './host-orders'
import { serveHousekeeping } from './housekeeping'
import { serveLimits } from './limits'
import { serveLinks } from './link-requests'
import { serveOperatingMode } from './operating-mode'
import { serveRobotState } from './robot-state'
import { serveTakeOver } from './take-over'

export default [
  serveLinks,
  followControllerClock,
  tellOfLostStops,
  followPayloadOfProgram,
  serveHousekeeping,
  serveRobotState,
  serveOperatingMode,
  serveLimits,
  serveTakeOver,
  serveDownloads,
  serveHost,
]
