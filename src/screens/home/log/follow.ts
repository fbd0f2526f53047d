import { pause } from '@/shared/waiting/pause'
import { has } from '@/store/has'
import { log } from './entries'

const HOUR = 3_600_000 // ms
const ACTIVITY = ['pointermove', 'keydown', 'click', 'scroll', 'touchstart', 'touchmove']

/** How long to wait before the box is asked again: longer with each hour that nobody was there, in ms. */
export const pauseAfterIdle = (idle: number) => 3000 * Math.min(5, Math.floor(idle / HOUR)) || 1500

/** Keeps the log current. Boxes that can't tell entries by their ids get no rest. */
export async function followLog(signal: AbortSignal) {
  let lastActivity = performance.now()
  const idle = () => performance.now() - lastActivity
  let rest = new AbortController()
  const wake = () => {
    if (idle() >= HOUR) rest.abort()
    lastActivity = performance.now()
  }
  for (const event of ACTIVITY)
    window.addEventListener(event, wake, { signal, capture: true, passive: true })

  while (!signal.aborted) {
    await log.value.advance().catch(() => {}) // it has told why
    rest = new AbortController()
    const ms = pauseAfterIdle(has.logPagesById ? idle() : 0)
    await pause(ms, AbortSignal.any([signal, rest.signal])).catch(() => {})
  }
}
