import { writeLog } from '@/host/log'
import { robotApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { PORTS } from '@/shared/wire/ports'
import { WsCloseCodeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { isHostLinked } from '@/store/web-config'
import { t } from '@/texts'
import { backendWs } from '../socket/backend-socket'
import { http } from '../api/http'
import { departuresBefore, doubtDepartures, endDepartures } from '../api/departures'
import { isSilenceExplained } from '../api/long-requests'
import { WAITS } from '../waits'
import { isLeaving } from './before-leaving'
import { inBackground, unlessAborted, type BoxTarget, type Connection } from './connection'
import { ReasonToLeave } from './leaving'
import { checkConnect, reconnectDelaySchedule, type Link } from './supervisor'
import { forgetInstallationEdits } from './restart'
import { noteVisit } from './visits'

const REST = 1000 // ms between leaving and coming back
const NOTICING = 60_000 // ms that a box may need to miss a link that has died

/** The last attempt was refused for want of a place. */
let isFull = false
let fullSince: number | undefined

const seizedError = () =>
  new ReasonToLeave(t('Connection failed. This robot has been seized by another client.'))

/** A full box may take the link that this page has lost for another client: for a while that means "not yet". */
export function noteFullBox(mayHoldUs: boolean) {
  fullSince ??= performance.now()
  if (!mayHoldUs || performance.now() - fullSince > NOTICING) throw seizedError()
}

/** Whether a first connection goes on trying. */
export const isPlaceAwaited = () => isFull

/** The backend's socket. */
export const backend: Link = {
  canOpen: () => !isLeaving(),
  hangUp: () => void backendWs.close(),

  async open({ address }) {
    isFull = false
    try {
      const outcome = await backendWs.connect(address)
      isFull = outcome === WsCloseCodeEnum.EXCEEDS_LIMIT
      if (isFull) noteFullBox(backendWs.mayHoldUs(address))
      if (outcome !== true) return false
      fullSince = undefined
      backendWs.introduce()
      return true
    } catch (error) {
      if (error instanceof ReasonToLeave) throw error
      writeLog(`code: 9115; ${error}`, { level: 'ERROR', module: 'CONNECT' })
      return false
    }
  },

  isClosed: backendWs.isClosed,
  isUp: () => state.ipConnect.backendWsRes,
  isBusy: isSilenceExplained,

  /** A busy backend may miss a ping: if its services answer, it gets a second one. */
  async isAlive(connection) {
    if (await backendWs.hasConnected(WAITS.call)) return true
    return (await doServicesAnswer(connection)) && backendWs.hasConnected()
  },

  down() {
    if (state.ipConnect.backendWsRes) doubtDepartures()
    dispatch('ipConnect/backendWsRes', false)
  },

  async up(connection) {
    if (!(await isSameServer(connection))) return
    dispatch('ipConnect/curWsId', await untilTold(connection, backendWs.getClientId()))
    dispatch('ipConnect/backendWsRes', true)
    doubtDepartures() // also what has left in the gap: only from now on there are other connections
    const lost = departuresBefore()
    const lateAnswers = pause(WAITS.answer, connection.signal)
    inBackground(lateAnswers.then(() => endDepartures(lost)))
    checkConnect() // what cut this link may have cut the other one
  },

  connecting: {
    code: 9113,
    mask: { type: '9113', from: 2 },
    wait: (attempt) => REST + connectingDelay(attempt),
  },
  lost: {
    code: 9103,
    mask: { type: '9103', from: 2 },
    count: 'ipConnect/hbBkndRenum',
    wait: (attempt) => REST + reconnectDelaySchedule(attempt),
  },
}

/** On a connection of its own. */
export const doServicesAnswer = ({ address: ip, signal }: BoxTarget) =>
  http({
    ip,
    path: robotApi.getRobotInfo,
    method: 'get',
    data: { id: state.ipConnect.curWsId },
    timeout: WAITS.opening,
    overtakes: true,
    signal,
  }).then(
    () => true,
    () => false,
  )

/** A host that holds the links has waits of its own. */
export const connectingDelay = (attempt: number) =>
  isHostLinked() ? 1000 : reconnectDelaySchedule(attempt)

/** Empty when it can't be had. */
const untilTold = (connection: Connection, id: Promise<string>) =>
  unlessAborted(
    connection,
    id.catch(() => ''),
  )

/**
 * Another id means that the backend was started anew: what the page holds of it is no longer true. One that is busy may
 * tell its id late.
 */
async function isSameServer(connection: Connection) {
  if (!has.serverId) return true
  const ask = () => untilTold(connection, backendWs.getServerId())
  const { backendServerId: before } = state.ipConnect
  let id = await ask()
  while (before && !id) {
    if (!(await unlessAborted(connection, backendWs.hasConnected(WAITS.call)))) return false // lost again
    await pause(100, connection.signal)
    id = await ask()
  }
  dispatch('ipConnect/backendServerId', id)
  if (!before || id === before) return true
  forgetInstallationEdits()
  throw new ReasonToLeave(
    t('(code: 9106) Connection failed. Please re-establish connection with the robot.'),
  )
}

/** The backend is there: from now on requests go to it. */
export async function relyOnBackend(connection: Connection, storageKey?: string) {
  const { address, info, version } = connection
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/reqUrl', `http://${address}:${PORTS.http}`)
  dispatch('ipConnect/curRobotInfo', info)
  dispatch('ipConnect/backendInterfaceVersion', version)
  localStorage.setItem('prveSelectedBackendIp', address)
  if (storageKey) localStorage.setItem(storageKey, address)

  dispatch('ipConnect/curWsId', await untilTold(connection, backendWs.getClientId()))
  const id = has.serverId ? await untilTold(connection, backendWs.getServerId()) : ''
  dispatch('ipConnect/backendServerId', id)
  noteVisit(address, id)
  dispatch('ipConnect/backendWsRes', true)
}
