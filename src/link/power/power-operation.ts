import { shallowRef } from 'vue'
import { JsBridgeMethods } from '@/host/methods'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { robotApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { t } from '@/texts'
import { backToChoice, bothDisConnect } from '../connection'
import { http } from '../api/http'
import { $service } from '../api/service'
import { untilHeard } from '../sdk/until-heard'
import { WAITS } from '../waits'

const LOOK_EVERY = 3000 // ms
const PATIENCE = 300_000 // ms

const operations = {
  shutdown: { path: robotApi.controlOff, failure: 'Shutdown failed', restarts: false },
  systemRestart: { path: robotApi.reboot, failure: 'Restart failed', restarts: true },
  hotRestart: { path: robotApi.warmReboot, failure: 'Restart failed', restarts: true },
} as const
export type PowerOperation = keyof typeof operations

/** What the waiting dialog says while a control box restarts; nothing otherwise. */
export const restartNotice = shallowRef('')
let waiting = new AbortController()

/**
 * Shuts a control box down or restarts it, all of it or only its services. It resolves when all is over and the
 * operator is back at the choice of control boxes: with true when it went well.
 */
export async function executeOperation(
  operation: PowerOperation,
  {
    ip = state.ipConnect.backendIP,
    contentText = t('You can continue waiting or return to connect to another robot'),
  } = {},
) {
  if (state.ipConnect.controlWsRes) await untilHeard() // a dead network would bring the order late
  giveUp()
  const { signal } = waiting
  const { path, failure, restarts } = operations[operation]
  log(`${operation} of ${ip}`)
  let isDone = false
  try {
    await bothDisConnect()
    const isAccepted = await $service(path, 'get', undefined, { ip, signal })
    if (!isAccepted) throw new Error(`call api ${operation} failed`)
    if (restarts) {
      restartNotice.value = contentText
      await untilItAnswers(ip, signal)
    }
    log(`${operation} done`)
    isDone = true
  } catch (error) {
    if (signal.aborted) return false
    log(String(error), 'ERROR')
    await tell(t(failure), { type: 'error', owner: 'page' })
  }
  if (signal.aborted) return false // the operator went on already
  giveUp()
  leave(operation, ip)
  return isDone
}

async function untilItAnswers(ip: string, signal: AbortSignal) {
  const question = {
    ip,
    path: robotApi.getRobotInfo,
    method: 'get',
    timeout: WAITS.starting,
    signal,
  } as const
  for (const start = Date.now(); Date.now() - start < PATIENCE;) {
    await pause(LOOK_EVERY, signal)
    const reply = await http(question).catch(() => undefined)
    if (reply?.code === 200) return
  }
  throw new Error('restart time out. not find backend api /robot-name/info')
}

function leave(operation: PowerOperation, ip: string) {
  if (state.data.projectEnv !== 'Android' || operation === 'shutdown') return backToChoice()
  localStorage.setItem('needGetApiInfo', ip) // for the host: the page itself doesn't read it
  void JsBridgeMethods.reloadWebView()
}

function giveUp() {
  waiting.abort()
  waiting = new AbortController()
  restartNotice.value = ''
}

/** The operator doesn't wait for the restart. */
export function returnFromRestart() {
  log('user click restarting dialog return btn')
  giveUp()
  backToChoice()
}

const log = (line: string, level: 'INFO' | 'ERROR' = 'INFO') =>
  writeLog(line, { level, caller: 'executeOperation' })
