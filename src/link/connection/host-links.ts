import { watch } from 'vue'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods, type ConnectState } from '@/host/methods'
import { WsCloseCodeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { htmlSource, isBrowserEnv } from '@/store/getters'
import { backend, noteFullBox } from './backend'
import type { Connection } from './connection'
import { controller } from './controller'
import { ReasonToLeave } from './leaving'

const PATIENCE = 8 // reports in a row that may say a link is down before the operator hears of it

const { EXCEEDS_LIMIT, AGREE_OCCUPIED, FORCE_KICKED } = WsCloseCodeEnum
const TAKEN: (number | undefined)[] = [AGREE_OCCUPIED, FORCE_KICKED]

const links = [
  {
    link: backend,
    isReported: (report: ConnectState) => report.backendConnectState,
  },
  {
    link: controller,
    isReported: (report: ConnectState) => report.sdkConnectState,
  },
]

/**
 * A host that holds the links reports how they are. `work` ends with the connection, and may end it; `accessArm`
 * follows each return of the controller.
 */
export function followHost(
  connection: Connection,
  work: (task: () => Promise<void>) => unknown,
  accessArm: () => Promise<void>,
) {
  const misses = links.map(() => 0)

  /** A backend that works on a long request may be silent: this counts only if it is still true afterwards. */
  let postponed: ConnectState | undefined

  async function take(told: ConnectState) {
    if (told.closeCode === EXCEEDS_LIMIT && !told.backendConnectState) noteFullBox(true)
    if (TAKEN.includes(told.closeCode)) throw new ReasonToLeave('')
    const { apiCausingPause, backendWsRes } = state.ipConnect
    postponed = apiCausingPause && backendWsRes && !told.backendConnectState ? told : undefined
    const report = postponed ? { ...told, backendConnectState: true } : told

    for (const { link, isReported } of links) if (!isReported(report)) link.down()
    for (const [place, { link, isReported }] of links.entries()) {
      const { count, mask } = link.lost
      if (isReported(report)) {
        misses[place] = 0
        dispatch(count!, 0)
        if (state.ipConnect.connectMaskType === mask!.type)
          dispatch('ipConnect/connectMaskType', '')
        if (link.isUp()) continue
        // The host doesn't tell what became of the controller meanwhile: the backend connects to it anew.
        if (link === controller) connection.backendLink = undefined
        if (!(await link.open(connection))) return
        await link.up(connection)
        if (link === controller) work(accessArm) // the next report must not wait for it
      } else {
        misses[place]++
        if (misses[place] <= PATIENCE) continue
        dispatch(count!, misses[place] - PATIENCE)
        dispatch('ipConnect/connectMaskType', mask!.type)
        return // without a backend the controller is out of reach as well
      }
    }
  }

  let last: unknown = Promise.resolve()
  const inTurn = (task: () => Promise<void>) => {
    last = Promise.resolve(last).then(() => work(task))
  }
  const stopHearing = JsBridge.registerMethod<ConnectState>('connectStateChange', (report) => {
    const { delayTime } = report
    if (isBrowserEnv.value && delayTime !== undefined)
      dispatch('ipConnect/socketDelayTime', delayTime)
    inTurn(() => take(report))
  })
  const stopWatching = watch(
    () => state.ipConnect.apiCausingPause,
    (isLong) => isLong || inTurn(async () => postponed && take(postponed)),
  )
  for (const stop of [stopHearing, stopWatching])
    connection.signal.addEventListener('abort', () => stop(), { once: true })
}

// The one kind of host that wants to know.
watch(
  () => state.ipConnect.bothWsRes,
  (status) => {
    if (htmlSource.value === 'steering')
      void JsBridgeMethods.notifyWebviewConnectionChange({ status })
  },
)
