import type { BoxOptions } from '../../box/box'
import { WELDING_BOX } from '../../box/subjects/welding/edition'
import { openPage } from './browser'

export { WELDING_BOX }

/** The built page, connected to a welding box of its own. */
export const openWeldingPage = (options: Partial<BoxOptions> = {}) =>
  openPage({ ...WELDING_BOX, ...options })
