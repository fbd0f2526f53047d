import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { pause } from '@/shared/waiting/pause'
import { t } from '@/texts'
import { checkConnect } from '../connection/supervisor'

const TELL_AFTER = 1000 // ms

let warning: Promise<'ok' | undefined> | undefined

/** For as long as a stop has not arrived, save for a moment at first. The signal says when it has. */
export async function warnOfLateStop(
  signal: AbortSignal,
  text = t('The robot may still be moving. Use the emergency stop button!'),
) {
  await pause(TELL_AFTER, signal).catch(() => {})
  // Of several stops that are late the operator reads once, but the first to arrive doesn't take the warning away.
  while (warning && !signal.aborted) if (await warning) return
  if (signal.aborted) return
  writeLog('STOP has not arrived', { level: 'ERROR', module: 'SDK' })
  checkConnect() // a link may be dead without having been closed
  warning = ask({
    type: 'error',
    title: t('STOP has not reached the robot'),
    text,
    buttons: { ok: t('OK') },
    order: 'stack',
    owner: 'page', // the arm may move on, whoever is connected to it
    staysOnTop: true,
    signal,
  })
  await warning
  warning = undefined
}
