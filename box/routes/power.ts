/*
 * Stops or restarts the box on request, but only after a delay, so that the reply can leave before
 * the connection goes down.
 */
import type { Box } from '../box'
import type { Routes } from '../doors/http'

const ANSWER = 200 // ms that the answer needs

export default function power({ restart, stop }: Box): Routes {
  const after = (change: () => unknown) => () => {
    setTimeout(change, ANSWER)
    return true
  }
  return {
    'GET /api/settings/preferences/shutdown': after(stop),
    'GET /api/settings/preferences/reboot': after(restart),
    'GET /api/settings/preferences/warm-reboot': after(restart),
  }
}
