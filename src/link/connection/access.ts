import { host } from '@/host/environment'
import { JsBridgeMethods } from '@/host/methods'
import { writeLog } from '@/host/log'
import { installationStartupApi, robotApi } from '@/shared/paths'
import { pause, poll } from '@/shared/waiting/pause'
import { queue } from '@/shared/waiting/queue'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'
import { t } from '@/texts'
import { startNetworkRealtimeMonitor } from './network'
import { getProgramTreeInfo } from '../program/program-info'
import { reloadSceneModels } from '../installation/scene-models'
import { getRobotProxy } from '../sdk/sdk'
import { getModelUrl, listArms } from './arms'
import { compareClocks } from './clocks'
import { inBackground, unlessAborted, type Connection } from './connection'
import { openDocument } from './find-program'
import { unreachableError } from './leaving'
import { listenWhileConnected } from './live-values'
import { armData, installationName, loadActions, loadOperational, readAll } from './loads'
import { getCurrentRobotConfig, getRpcData, saveCurrentRobotConfig } from './robot-data'
import { $service, Refusal } from '../api/service'
import { loadForms } from '../api/shapes'
import { WAITS } from '../waits'
import { followVariables, getVariablesList } from './variables'

const ATTEMPTS = 20
const inTurn = queue()

/**
 * Has the backend work with the arm of this connection, and reads all that the screens need of it. The network may be
 * away again: then it is tried anew once the links are back. `isBack`: only the controller was lost meanwhile, and the
 * page goes on with what it had open.
 */
export const enterArm = (connection: Connection, isBack = false) =>
  inTurn(async () => {
    for (let attempt = 1; ; attempt++) {
      await poll(async () => state.ipConnect.bothWsRes, WAITS.again, Boolean, connection.signal)
      try {
        return await tryToEnter(connection, isBack)
      } catch (error) {
        connection.signal.throwIfAborted()
        writeLog(`The arm is out of reach: ${error}`, { level: 'WARN', module: 'CONNECT' })
        void host()?.closeSplash() // the operator must see that it takes longer
        // After a loss even a refusal may mean "not yet".
        const isRefused = error instanceof Refusal && attempt === 1 && !isBack
        if (isRefused || attempt === ATTEMPTS)
          throw unreachableError(connection, { title: t('Prompt') })
      }
      await pause(WAITS.resendArm, connection.signal)
    }
  })

async function tryToEnter(connection: Connection, isBack: boolean) {
  const [arm] = await Promise.all([listArms(connection), loadForms()])
  if (!arm) throw new Error('it could not be described')
  const { index, name, aliasName, type } = arm
  dispatch('data/finishOperaMode', false)
  dispatch('data/robotControlName', name)
  dispatch('data/robotArmAliasName', aliasName)
  await getModelUrl(type)
  if (connection.isSwitch) dispatch('ipConnect/reloadModelType', 1)

  const config = await $service(
    robotApi.selectRobot,
    'post',
    {
      type,
      status: connection.backendLink!,
      robotName: name,
      isNewProgramTree: backendSupportProgramTree.value,
    },
    connection,
  )

  // First of all: until the operating mode is known nothing moves, and a browser keeps only six requests open.
  inBackground(loadOperational(connection, loadActions(connection)))
  const arms = state.ipConnect.robotInfoList
  dispatch(
    'ipConnect/robotInfoList',
    arms.map((entry) => ({ ...entry, access: entry.index === index })),
  )
  dispatch('ipConnect/controlBoxListDialogShow', false)
  dispatch('ipConnect/robotListDialogShow', false)

  if (has.currentRobotConfig) inBackground(getCurrentRobotConfig(connection))
  else saveCurrentRobotConfig(config!)
  loadArm(connection)
  if (isBack) return // what is open is asked after each loss of a link
  if (has.controllerClock) inBackground(compareClocks(connection))
  dispatch('data/startUpScript', '')
  inBackground(installationName.read(connection))
  inBackground(backendSupportProgramTree.value ? openTree() : openDocument(connection))
  if (has.startupWaypoint) inBackground(goToStartupWaypoint(connection))
}

/** All of it goes on by itself: what fails leaves the connection alone. */
function loadArm(connection: Connection) {
  inBackground(getVariablesList())
  inBackground(reloadSceneModels())
  inBackground(startNetworkRealtimeMonitor())
  readAll(connection, armData)
  inBackground(getRpcData(connection))
}

async function openTree() {
  await getProgramTreeInfo()
  emit('listenerGetProgramTree')
}

/** Hears the running program's variables and errors. Once a connection. */
export function followProgram(connection: Connection) {
  followVariables(connection)
  listenWhileConnected(connection, 'ProgramScriptErrorTopic', (error) => {
    writeLog(`Run Program,Script Error: ${error.data}`, { level: 'ERROR' })
    emit('handleScriptError', error)
    void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: true })
  })
}

/** A start-up program may want the arm to stand somewhere before it runs. The way there begins when it can move. */
async function goToStartupWaypoint(connection: Connection) {
  const startup = await $service(installationStartupApi.getStartupV2, 'get', undefined, connection)
  const { needAppStartup, startWaypointInfo: waypoint, defaultLua = '' } = startup
  const joints = [waypoint?.realJointPosition, waypoint?.position].find((one) => one?.length)
  if (!needAppStartup || !joints) return
  dispatch('data/startUpScript', defaultLua)
  const mode = async () => state.data.robotStatusNow
  await poll(mode, 500, (now) => now === 'Running', connection.signal)

  const [pose] = await unlessAborted(
    connection,
    getRobotProxy().getRobotAlgorithm().forwardKinematics(joints),
  )
  emit('openMove', {
    type: 'move',
    targetPose: pose,
    targetJointPositions: joints,
    targetTCPOffset: [],
    curName: waypoint!.name,
    purpose: 'runProgram',
    hasDefaultLua: !!defaultLua,
  })
}
