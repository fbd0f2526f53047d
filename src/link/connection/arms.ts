import { writeLog } from '@/host/log'
import { controlBoxModel, controlBoxType } from '@/shared/robot/control-boxes'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { preferencesApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import { PORTS } from '@/shared/wire/ports'
import { dispatch, state } from '@/store'
import { htmlSource } from '@/store/getters'
import { getRobotProxy } from '../sdk/sdk'
import { unlessAborted, type Connection } from './connection'
import { $service } from '../api/service'
import { WAITS } from '../waits'

/** Lists the arms of the controller. One that cannot be described is left out, the others keep their index. */
export async function listArms(connection: Connection) {
  const arms: RobotArmEntry[] = []
  for (const [index, name] of state.ipConnect.robotArmNameList.entries()) {
    const arm = await describe(connection, name, index).catch((error) => {
      connection.signal.throwIfAborted()
      writeLog(`arm ${name}: ${error}`, { level: 'WARN', module: 'CONNECT' })
    })
    if (arm) arms.push(arm)
  }

  const chosen = arms.find(({ index }) => index === connection.arm)
  const { type: robotType, controlBoxSdkType = '', controlBoxCnType = '' } = chosen ?? {}
  dispatch('data/controlBoxModel', controlBoxSdkType)
  dispatch('data/controlBoxCnType', controlBoxCnType)
  dispatch('ipConnect/robotInfoList', arms)
  dispatch('ipConnect/curRobotInfo', {
    ...connection.info,
    robotType,
    controlBoxSdkType,
    controlBoxCnType,
  })
  return chosen
}

async function describe(connection: Connection, name: string, index: number) {
  const config = () => getRobotProxy().getRobotInterface(name).getRobotConfig()
  const [type, box, aliasName] = await Promise.all([
    readType(connection, name),
    thrice(connection, () => config().getControlBoxType()),
    $service(preferencesApi.getRobotArmName, 'get', { origName: name }, connection),
  ])
  const model = controlBoxModel(box)
  return {
    index,
    name,
    aliasName: aliasName || name,
    type,
    access: false,
    runStatus: connection.info.runStatus,
    controlBoxSdkType: model,
    controlBoxCnType: controlBoxType(model),
  } satisfies RobotArmEntry
}

async function readType(connection: Connection, name: string) {
  const config = () => getRobotProxy().getRobotInterface(name).getRobotConfig()
  const [type, subType] = await Promise.all([
    thrice(connection, () => config().getRobotType()),
    thrice(connection, () => config().getRobotSubType()),
  ])
  return subType ? `${type}_${subType}` : type
}

async function thrice<T>(connection: Connection, ask: () => Promise<T>) {
  const once = () => unlessAborted(connection, ask())
  return once().catch(once).catch(once)
}

const chosenArm = () =>
  state.ipConnect.robotInfoList.find(({ index }) => index === state.ipConnect.selectRobotArmIndex)

/** The address of the arm's description for the 3D view, of the chosen arm unless a type is named. */
export async function getModelUrl(robotType?: string) {
  const type = robotType ?? (await typeOfChosenArm())
  if (!type) return ''
  dispatch('data/modelUrl', `${descriptions()}/public/vuro_description/urdf/${type}.urdf`)
  dispatch('data/robotModelType', type)
  return state.data.modelUrl
}

async function typeOfChosenArm() {
  const arm = await poll(
    async () => chosenArm(),
    100,
    Boolean,
    AbortSignal.timeout(WAITS.opening),
  ).catch(() => undefined)
  if (!arm) writeLog('get robot arm object failed.', { level: 'WARN', module: 'CONNECT' })
  return arm?.type
}

/** A plain browser and one of the hosts read them on a port of their own. */
function descriptions() {
  const { backendIP, reqUrl } = state.ipConnect
  const hasOwnPort = htmlSource.value === 'quiven' || state.data.projectEnv === 'prodBrowser'
  return hasOwnPort ? `http://${backendIP}:${PORTS.description}` : reqUrl
}
