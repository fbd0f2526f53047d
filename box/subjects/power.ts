import type { Box } from '../box'
import { subject, type Routes } from '../subject'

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

export default subject({ routes })
