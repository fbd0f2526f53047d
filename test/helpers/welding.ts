import { WELDING_BOX } from '../../box/subjects/welding/edition'
import { openPage } from './browser'

export { WELDING_BOX }

/** The built page, connected to a welding box of its own. */
export const openWeldingPage: typeof openPage = (options, prepare) =>
  openPage({ ...WELDING_BOX, ...options }, prepare)
