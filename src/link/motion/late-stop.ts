import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { ended, pause } from '@/shared/waiting/pause'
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
export async function warnOfLateStop(
  signal: AbortSignal,
  text = t('The robot may still be moving. Press the emergency stop button at the robot!'),
) {
  await whileHeard(ended(signal))
  if (signal.aborted) return
  if (!late.size) void insist(text, (arrived = new AbortController()).signal)
  late.add(signal)
  signal.addEventListener('abort', () => {
    late.delete(signal)
    if (!late.size) arrived.abort()
  })
}

/** A warning that is closed, perhaps in a fright, comes back. It is in nobody's way then. */
async function insist(text: string, signal: AbortSignal) {
  writeLog('STOP has not arrived', { level: 'ERROR', module: 'SDK' })
  checkConnect() // a link may be dead without having been closed
  for (let isFirst = true; !signal.aborted; isFirst = false) {
    await ask({
      type: 'error',
      title: t('The stop has not reached the robot'),
      text,
      buttons: { close: t('Close') },
      hasMain: false, // the button to press is at the robot
      isModal: isFirst,
      order: 'stack',
      owner: 'page', // the arm may move on after the page has left it
      staysOnTop: true,
      signal,
    })
    await pause(TELL_AGAIN_AFTER, signal).catch(() => {})
  }
}
