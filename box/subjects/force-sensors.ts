/*
 * Serves an empty RS485 sensor list and an inactive setting. The range it reports for an embedded
 * sensor follows `arm.forceSensor`: six times 100 once a model is set there, as
 * `buildInForceSensor` does, and otherwise empty.
 */
import { subject } from '../subject'

declare module '../subject' {
  interface Switches {
    /** A six-axis one: the arm can then be guided along chosen axes only. */
    buildInForceSensor(model?: string): void
  }
}

export default subject({
  routes: ({ arm }) => ({
    'GET /api/installation/general/toolIo/rs485-sensor-list': () => [],
    'GET /api/installation/general/toolIo/rs485-sensor-setting': () => ({ isActivate: false }),
    'GET /api/installation/general/toolIo/embedded-ft-sensor-info': () => ({
      range: arm.forceSensor ? Array(6).fill(100) : [],
    }),
  }),
  switches: ({ arm, settings }) => ({
    buildInForceSensor(model = 'FT6') {
      arm.forceSensor = model
      settings.set({ constrainedFreeDrive: 'open' })
    },
  }),
})
