/*
 * Gives the installation its startup settings, with no default program at first, and serves them
 * to the pages.
 */
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    startup: { autoLoad: string; defaultProgram: string; defaultProgramName: string }
  }
}

/**
 * `autoLoad` is the text "false", not a boolean, as its type says.
 */
export default subject({
  installation: { startup: { autoLoad: 'false', defaultProgram: '', defaultProgramName: '' } },
  // The data is looked up at each request, so a newly loaded installation answers with its own
  // settings.
  routes: ({ installation }) => ({
    'GET /api/installation/general/startup': () => installation.data.startup,
    'GET /api/installation/general/startup/v2': () => ({ needAppStartup: false }),
  }),
  since: { startupWaypoint: ['/api/installation/general/startup/v2'] },
})
