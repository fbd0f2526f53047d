import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { ask, type Question } from '@/kit/ask'
import { ended, pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { checkConnect } from '../connection/supervisor'
import { whileHeard } from '../sdk/heard'

const TELL_AGAIN_AFTER = 5000 // ms

const late = new Set<AbortSignal>()
let arrived: AbortController

/**
 * For as long as a stop has not arrived, save for the time that an answer takes. The signal says when it has. Of
 * several that are late the operator reads once, and the last to arrive takes the warning away.
 */
export async function warnOfLateStop(signal: AbortSignal) {
  await whileHeard(ended(signal))
  if (signal.aborted) return
  if (!late.size) void insist((arrived = new AbortController()).signal)
  late.add(signal)
  signal.addEventListener('abort', () => {
    late.delete(signal)
    if (!late.size) arrived.abort()
  })
}

/** A warning that is closed, perhaps in a fright, comes back. It is in nobody's way then. */
async function insist(signal: AbortSignal) {
  writeLog('STOP has not arrived', { level: 'ERROR', module: 'SDK' })
  checkConnect() // a link may be dead without having been closed
  for (let isFirst = true; !signal.aborted; isFirst = false) {
    const text = t(
      'The robot may still be moving. Press the emergency stop button at the robot! The stop is sent again for up to 1 minute, until the controller confirms it.',
    )
    await alarm({ text, isModal: isFirst, signal })
    await pause(TELL_AGAIN_AFTER, signal).catch(() => {})
  }
}

const alarm = (how: Pick<Question, 'text' | 'isModal' | 'signal'>) =>
  ask({
    type: 'error',
    title: t('The stop has not reached the robot'),
    buttons: { close: t('Close') },
    hasMain: false, // the button to press is at the robot
    order: 'stack',
    owner: 'page', // the arm may move on after the page has left it
    staysOnTop: true,
    ...how,
  })

/** The operator has read of it, or has pressed STOP for that control box again. */
export function forgetLostStop(address: string) {
  const others = state.data.lostStops.filter((other) => other !== address)
  dispatch('data/lostStops', others)
}

/** A stop that was given up is told until then, also if the page is loaded anew meanwhile. */
export function tellOfLostStops() {
  const told = new Map<string, AbortController>()
  async function tell(address: string) {
    const life = new AbortController()
    told.set(address, life)
    const text = t(
      'The robot of the control box %1 may still be moving. Press the emergency stop button there! The stop is no longer sent.',
      address,
    )
    await alarm({ text, isModal: false, signal: life.signal })
    if (!life.signal.aborted) forgetLostStop(address)
  }
  function show(all: readonly string[]) {
    for (const [address, life] of told) {
      if (all.includes(address)) continue
      told.delete(address)
      life.abort()
    }
    all.filter((address) => !told.has(address)).forEach(tell)
  }
  watch(() => state.data.lostStops, show, { immediate: true })
}
