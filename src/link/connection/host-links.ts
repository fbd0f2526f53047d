import { watch } from 'vue'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods, type ConnectState } from '@/host/methods'
import { pause } from '@/shared/waiting/pause'
import { queue } from '@/shared/waiting/queue'
import { WsCloseCodeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { isBrowserEnv } from '@/store/getters'
import { heardAt } from '../sdk/heard'
import { backend, noteFullBox } from './backend'
import { unlessAborted, type Connection } from './connection'
import { controller } from './controller'
import { ReasonToLeave } from './leaving'
import { nextLook, showAttempt, type Link } from './supervisor'

const PATIENCE = 8 // reports in a row that may say a link is down before the operator hears of it
const LOOK_EVERY = 1500 // ms while a link is down: a host that reports each second is faster

const { EXCEEDS_LIMIT, AGREE_OCCUPIED, FORCE_KICKED } = WsCloseCodeEnum
const TAKEN: (number | undefined)[] = [AGREE_OCCUPIED, FORCE_KICKED]

/** Without the first one nobody looks for the second. */
const links = [
  {
    link: backend,
    /** While it works on a long request it may be silent. */
    isThere: ({ backendConnectState }: ConnectState) =>
      backendConnectState || (state.ipConnect.apiCausingPause && backend.isUp()),
  },
  {
    link: controller,
    isThere: ({ sdkConnectState }: ConnectState) => sdkConnectState,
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
  const inTurn = queue()
  const misses = links.map(() => 0)
  let reports = 0
  let last: ConnectState = { backendConnectState: true, sdkConnectState: true } // it has just connected

  const take = (report: ConnectState) => inTurn(() => work(() => judge((last = report))))

  async function judge(report: ConnectState) {
    const { backendConnectState, closeCode } = report
    if (TAKEN.includes(closeCode)) throw new ReasonToLeave('')
    if (closeCode === EXCEEDS_LIMIT && !backendConnectState) noteFullBox(true)

    for (const { link, isThere } of links) if (!isThere(report)) link.down()
    for (const [place, { link, isThere }] of links.entries()) {
      const isOpen = isThere(report) && (link.isUp() || (await open(link)))
      misses[place] = isOpen ? 0 : misses[place] + 1
      showAttempt(link.lost, Math.max(0, misses[place] - PATIENCE), 1)
      if (!isOpen) return
    }
  }

  async function open(link: Link) {
    // The host doesn't tell what became of the controller meanwhile: the backend connects to it anew.
    if (link === controller) connection.backendLink = undefined
    if (!(await link.open(connection))) return false
    await link.up(connection)
    if (link === controller) void work(accessArm) // the next report must not wait for it
    return link.isUp()
  }

  /** A host may have lost a link and opened it again before it reports: there nobody has logged in. */
  async function lookAtController() {
    const before = heardAt()
    const isAlive = await unlessAborted(connection, controller.isAlive(connection))
    if (!isAlive && heardAt() === before) controller.down()
  }

  async function keepLooking() {
    const missed = await JsBridgeMethods.getConnectState().catch(() => last) // while the page connected
    if (!reports) await take(missed)
    for (;;) {
      const before = reports
      if (!state.ipConnect.bothWsRes) await pause(LOOK_EVERY, connection.signal)
      else await nextLook(controller, connection)
      if (controller.isUp()) await lookAtController()
      if (!state.ipConnect.bothWsRes && reports === before) await take(last)
    }
  }
  void work(keepLooking)

  const stopHearing = JsBridge.registerMethod<ConnectState>('connectStateChange', (report) => {
    if (isBrowserEnv.value && report.delayTime !== undefined)
      dispatch('ipConnect/socketDelayTime', report.delayTime)
    reports++
    void take(report)
  })
  const stopWatching = watch(
    () => state.ipConnect.apiCausingPause,
    (isLong) => isLong || void take(last), // the host may have nothing new to tell
  )
  for (const stop of [stopHearing, stopWatching])
    connection.signal.addEventListener('abort', () => stop(), { once: true })
}
