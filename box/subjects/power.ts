import type { Box } from '../box'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    /** The controller's `pc_power_mode`. */
    bootsWithMains: boolean
  }
  interface Switches {
    /** The mains go and come back. The box stays off unless it boots with them. */
    interruptMains(): void
  }
}

const ANSWER = 200 // ms that the answer needs

function routes(box: Box): Routes {
  const after = (change: () => unknown) => () => {
    box.timers.after(ANSWER, change)
    return true
  }
  return {
    'GET /api/settings/preferences/shutdown': after(() => box.stop()),
    'GET /api/settings/preferences/reboot': after(() => box.restart()),
    'GET /api/settings/preferences/warm-reboot': after(() => box.restart()),
  }
}

export default subject({
  settings: { bootsWithMains: false },
  routes,
  switches: (box) => ({
    interruptMains: () =>
      void box.timers.after(ANSWER, box.settings.now.bootsWithMains ? box.restart : box.stop),
  }),
})
