/*
 * Lists the functions that start message handling, for a caller to run.
 */
import { serveAlerts } from './backend-alerts'
import { serveClosing } from './close'
import { serveMessages } from './hear'

export default [serveMessages, serveClosing, serveAlerts]
