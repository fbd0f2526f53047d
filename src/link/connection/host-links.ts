import { watch } from 'vue'
import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { JsBridgeMethods, type ConnectState } from '@/host/methods'
import { WsCloseCodeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { htmlSource, isBrowserEnv } from '@/store/getters'
import { heardAt } from '../sdk/heard'
import { backend, noteFullBox } from './backend'
import { unlessAborted, type Connection } from './connection'
import { controller } from './controller'
import { ReasonToLeave } from './leaving'
import { nextLook, rest, type Link } from './supervisor'

const PATIENCE = 8 // reports in a row that may say a link is down before the operator hears of it
const RETRY_AFTER = 1500 // ms: a host that reports each second does it itself
const OUT_OF_REACH = 30_000 // ms in which the arm may be refused before the operator chooses again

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
 * A host that holds the links reports how they are: again and again, or only when that changes. The page looks by itself
 * as well, and opens a link that is down again as long as the host doesn't call it lost. `work` ends with the
 * connection, and may end it; `accessArm` follows each return of the controller.
 */
export function followHost(
  connection: Connection,
  work: (task: () => Promise<void>) => Promise<unknown>,
  accessArm: () => Promise<void>,
) {
  const misses = links.map(() => 0)
  let last: ConnectState = { backendConnectState: true, sdkConnectState: true } // it has just connected
  let reports = 0
  let outOfReachSince: number | undefined // the arm, although its controller is there

  /** A backend that works on a long request may be silent: this counts only if it is still true afterwards. */
  let postponed: ConnectState | undefined

  async function take(told: ConnectState) {
    last = told
    if (told.closeCode === EXCEEDS_LIMIT && !told.backendConnectState) noteFullBox(true)
    if (TAKEN.includes(told.closeCode)) throw new ReasonToLeave('')
    const { apiCausingPause, backendWsRes } = state.ipConnect
    postponed = apiCausingPause && backendWsRes && !told.backendConnectState ? told : undefined
    const report = postponed ? { ...told, backendConnectState: true } : told

    for (const { link, isReported } of links) if (!isReported(report)) link.down()
    for (const [place, { link, isReported }] of links.entries()) {
      const { count, mask } = link.lost
      const isThere = isReported(report)
      if (isThere && (link.isUp() || (await isBack(link)))) {
        misses[place] = 0
        dispatch(count!, 0)
        if (state.ipConnect.connectMaskType === mask!.type)
          dispatch('ipConnect/connectMaskType', '')
        continue
      }
      misses[place]++
      if (misses[place] > PATIENCE) {
        dispatch(count!, misses[place] - PATIENCE)
        dispatch('ipConnect/connectMaskType', mask!.type)
        return // without a backend the controller is out of reach as well
      }
      if (isThere) return
    }
  }

  async function isBack(link: Link) {
    // The host doesn't tell what became of the controller meanwhile: the backend connects to it anew.
    if (link === controller) connection.backendLink = undefined
    if (!(await link.open(connection))) return false
    await link.up(connection)
    if (link === controller) void work(enterAgain) // the next report must not wait for it
    return true
  }

  /** The network may be away again: then this is tried anew with the next look. */
  async function enterAgain() {
    try {
      await accessArm()
      outOfReachSince = undefined
    } catch (error) {
      outOfReachSince ??= performance.now()
      const isLong = performance.now() - outOfReachSince > OUT_OF_REACH
      if (connection.signal.aborted || isLong) throw error
      writeLog(`The arm is out of reach: ${error}`, { level: 'WARN', module: 'HRTB' })
      controller.down()
    }
  }

  let turn: Promise<unknown> = Promise.resolve()
  const inTurn = (task: () => Promise<void>) => (turn = turn.then(() => work(task)))

  /** A host may have lost a link and opened it again before it reports: there nobody has logged in. */
  async function look() {
    const before = heardAt()
    const isAlive = await unlessAborted(connection, controller.isAlive(connection))
    if (!isAlive && heardAt() === before) controller.down()
  }
  const isUp = () => links.every(({ link }) => link.isUp())
  const waitToRetry = (link: Link) => rest(link, RETRY_AFTER, connection)
  void work(async () => {
    const missed = await JsBridgeMethods.getConnectState().catch(() => last) // while the page connected
    if (!reports) await inTurn(() => take(missed))
    for (;;) {
      const before = reports
      await (isUp() ? nextLook : waitToRetry)(controller, connection)
      if (controller.isUp()) await look()
      if (!isUp() && reports === before) await inTurn(() => take(last))
    }
  })

  const stopHearing = JsBridge.registerMethod<ConnectState>('connectStateChange', (report) => {
    const { delayTime } = report
    if (isBrowserEnv.value && delayTime !== undefined)
      dispatch('ipConnect/socketDelayTime', delayTime)
    reports++
    void inTurn(() => take(report))
  })
  const stopWatching = watch(
    () => state.ipConnect.apiCausingPause,
    (isLong) => isLong || void inTurn(async () => postponed && take(postponed)),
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
