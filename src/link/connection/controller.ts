import { writeLog } from '@/host/log'
import { robotApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { ConnectResult } from '@/shared/wire/access'
import { PORTS } from '@/shared/wire/ports'
import { dispatch, state } from '@/store'
import { armIsReady } from '@/store/getters'
import { isHostLinked, webConfig } from '@/store/web-config'
import { departuresNow, doubtDepartures } from '../api/departures'
import { http } from '../api/http'
import { isStopping } from '../motion/until-confirmed'
import { repeatStop } from '../power/soft-stop'
import { heardAt, willBeHeard } from '../sdk/heard'
import { connectSdk, disconnectSdk, getRobotProxy, isSdkClosed } from '../sdk/sdk'
import { listenToArm } from '../sdk/topics'
import { WAITS } from '../waits'
import { connectingDelay } from './backend'
import { inBackground, unlessAborted, type BoxTarget, type Connection } from './connection'
import { judgeDepartures } from './judge-departures'
import { firstValues, forgetLiveValues } from './live-values'
import { loadOperational } from './loads'
import { noteRestart } from './restart'
import { readGuidingAndSlowDown } from './robot-data'
import { readSensorConnection } from './sensors'
import { noteSoleUse } from './sole-use'
import { reconnectDelaySchedule, type Link } from './supervisor'
import { getVariablesList } from './variables'

/** Unless the settings name another one. */
const USUAL_LOGIN = { userName: 'vuro_studio_app', password: '907185' }

const SETTLING = 3500 // ms that the backend may need to see a controller that is back

/** The robot SDK, with the values that it streams. */
export const controller: Link = {
  canOpen: () => state.ipConnect.backendWsRes,
  isUrgent: isStopping,
  isClosed: isSdkClosed,
  isUp: () => state.ipConnect.controlWsRes,
  heardAt,
  /** A busy controller may be silent for a while. A STOP can't wait for that: it goes out again on another link. */
  async isAlive() {
    const patience = () => (isStopping() ? WAITS.answer : WAITS.call)
    for (let waited = 0; waited < patience(); waited += WAITS.answer) {
      const asked = performance.now()
      if (await willBeHeard(WAITS.answer)) return true
      if (performance.now() - asked < WAITS.answer) return false // it has refused to answer, or the link is closed
    }
    return false
  },

  async open(connection) {
    try {
      // Once an arm is known it may have to be stopped, and the backend may be slow.
      const isArmKnown = state.ipConnect.robotInfoList.length > 0
      if (isArmKnown) await openForStop(connection)
      connection.backendLink ||= await askBackendToConnect(connection)
      if (!isArmKnown && connection.backendLink === ConnectResult.NEW) noteSoleUse() // nobody was here before
      if (!isArmKnown) await openForStop(connection)
      await selectArm(limited(connection))
      return true
    } catch (error) {
      writeLog(`code: 9114; ${error}`, { level: 'ERROR', module: 'SDK' })
      return false
    }
  },

  down() {
    if (state.ipConnect.controlWsRes) doubtDepartures()
    dispatch('ipConnect/controlWsRes', false)
    forgetLiveValues('link')
    dispatch('data/finishOperaMode', false) // it may change unseen
  },

  async up(connection) {
    inBackground(readGuidingAndSlowDown(connection))
    await relyOnController(connection)
    inBackground(readSensorConnection(connection))
    inBackground(judgeDepartures(connection))
    if (!armIsReady.value) return // the access to the arm reads the mode
    const isSeen = untilBackendSeesController(connection)
    inBackground(isSeen.then(() => loadOperational(connection)))
    inBackground(isSeen.then(getVariablesList)) // the running program told only their changes
  },

  connecting: { code: 9112, wait: connectingDelay },
  lost: {
    code: 9102,
    mask: { type: '9102', from: 1 },
    count: 'ipConnect/hbCtrlRenum',
    wait: reconnectDelaySchedule,
  },
}

/** Not for what the backend does, which may take its time. */
const limited = (connection: Connection): Connection => ({
  ...connection,
  signal: AbortSignal.any([connection.signal, AbortSignal.timeout(WAITS.link)]),
})

/** Who wants the link while it is being opened gets the same one. */
export const openForStop = (connection: Connection) =>
  (connection.opening ??= openAnew(limited(connection))
    .catch((error) => {
      // Where nobody has logged in, a link of our own would look alive.
      if (!connection.signal.aborted && !isHostLinked()) void disconnectSdk()
      throw error
    })
    .finally(() => (connection.opening = undefined)))

/** Nothing but what a STOP needs goes before it. */
async function openAnew(connection: Connection) {
  await logIn(connection)
  if (!state.ipConnect.robotArmNameList.length) await readArms(connection)
  repeatStop(connection)
}

/** The page and the backend hold links of their own to the same controller. */
async function askBackendToConnect(connection: Connection) {
  const { address: ip } = connection
  const signal = AbortSignal.any([connection.signal, departuresNow().life.signal])
  const data = { ip, rpcPort: PORTS.rpc, rtdePort: PORTS.topics, scriptPort: PORTS.script }
  const reply = await http({ ip, path: robotApi.connectRobot, method: 'post', data, signal })
  if (reply.code === 200 && reply.data) return reply.data
  throw new Error(`code: 9115; the backend refused to connect: ${JSON.stringify(reply)}`)
}

async function logIn(connection: Connection) {
  const { userName, password } = webConfig().controllerLogin ?? USUAL_LOGIN
  if (!(await unlessAborted(connection, connectSdk(connection.address))))
    throw new Error('no connection')
  const answer = getRobotProxy().login(userName, password)
  // Until it is chosen, the first arm hears what is tapped. Again afterwards: the login may let nothing through before.
  void getRobotProxy().selectRobot(connection.arm)
  if (!(await unlessAborted(connection, answer))) throw new Error(`${userName} was refused`)
  void getRobotProxy().selectRobot(connection.arm)
}

async function readArms(connection: Connection) {
  const names = await unlessAborted(connection, getRobotProxy().getRobotNames())
  if (!names.length) throw new Error('the controller has no arm')
  dispatch('ipConnect/robotArmNameList', names)
}

/** From now on calls and topics concern this arm. */
export async function selectArm(connection: Connection) {
  const robot = getRobotProxy
  const [version, code] = await unlessAborted(
    connection,
    Promise.all([
      robot()
        .getSystemInfo()
        .getInterfaceVersionCode()
        .catch(() => undefined),
      robot().selectRobot(connection.arm),
      readArms(connection),
    ]),
  )
  if (version) dispatch('data/vuroSDKVersion', version)
  if (code === -1) throw new Error(`arm ${connection.arm} was refused`)
  listenToArm(connection.arm)
}

/** The link counts as open once its values are in the store: who relies on it finds the arm's real state. */
export async function relyOnController(connection: Connection) {
  await firstValues(connection)
  dispatch('ipConnect/controlWsRes', true)
  inBackground(noteRestart(connection))
}

/** A backend finds its own link to a controller that is back a little later than the page. */
export async function backendSeesController({ address: ip, signal }: BoxTarget) {
  const question = { ip, path: robotApi.getRobotInfo, method: 'get', timeout: SETTLING } as const
  const reply = await http({ ...question, signal }).catch(() => undefined)
  return reply?.code === 200 && reply.data!.runStatus !== 'NoController'
}

export async function untilBackendSeesController(box: BoxTarget) {
  if (!(await backendSeesController(box))) await pause(SETTLING, box.signal)
}
