import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { ended } from '@/shared/waiting/pause'
import { t } from '@/texts'
import { checkConnect } from '../connection/supervisor'
import { whileHeard } from '../sdk/heard'

interface Warning {
  late: Set<AbortSignal>
  arrived: AbortController
}
let warning: Warning | undefined

/**
 * For as long as a stop has not arrived, save for the time that an answer takes. The signal says when it has. Of several that are
 * late the operator reads once, and the last to arrive takes the warning away.
 */
export async function warnOfLateStop(
  signal: AbortSignal,
  text = t('The robot may still be moving. Use the emergency stop button!'),
) {
  await whileHeard(ended(signal))
  if (signal.aborted) return
  const { late, arrived } = (warning ??= warn(text))
  late.add(signal)
  signal.addEventListener('abort', () => {
    late.delete(signal)
    if (!late.size) arrived.abort()
  })
}

function warn(text: string) {
  writeLog('STOP has not arrived', { level: 'ERROR', module: 'SDK' })
  checkConnect() // a link may be dead without having been closed
  const arrived = new AbortController()
  void ask({
    type: 'error',
    title: t('STOP has not reached the robot'),
    text,
    buttons: { ok: t('OK') },
    order: 'stack',
    owner: 'page', // the arm may move on, whoever is connected to it
    staysOnTop: true,
    signal: arrived.signal,
  }).then(() => (warning = undefined))
  return { late: new Set<AbortSignal>(), arrived }
}
