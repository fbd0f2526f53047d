import { writeLog } from '@/host/log'
import type { CollisionSetting } from '@/shared/robot/machine'
import { robotApi } from '@/shared/paths'
import type { RobotConfiguration } from '@/shared/robot/robot-default'
import { poll } from '@/shared/waiting/pause'
import { dispatch } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'
import { getRobotProxy } from '../sdk/sdk'
import { currentArm, inBackground, unlessAborted, type Connection } from './connection'
import { $service } from '../api/service'
import { WAITS } from '../waits'

declare global {
  interface BusEvents {
    /** The controller has none now: those of a document must be set again. */
    breakPointsCleared: undefined
  }
}

/**
 * Asks for the kinematics and limits of the arm until they are told, since those of another one would pass for its own.
 * Older backends tell them only when an arm is selected.
 */
export async function getCurrentRobotConfig({ signal } = currentArm()) {
  if (!has.currentRobotConfig) return
  const read = () =>
    $service(robotApi.getCurrentRobotConfig, 'get', undefined, { signal, silent: true })
  saveCurrentRobotConfig(await poll(read, WAITS.resend, () => true, signal))
}

export function saveCurrentRobotConfig(config?: RobotConfiguration) {
  if (!config) return
  const jointMaxVelocity = config.Joint.joint.map(({ v_max }) => v_max)
  const jointMaxAcceleration = config.Joint.joint.map(({ a_max }) => a_max)
  dispatch('data/robotDefault', config)
  dispatch('data/robotDefaultOther', { jointMaxVelocity, jointMaxAcceleration })
  dispatch('data/robotDefaultUpdate', {
    jointMaxAcc: Math.max(...jointMaxAcceleration),
    jointMaxSpeed: Math.max(...jointMaxVelocity),
    tcpMaxAcc: config.Tool.a_tool_limit,
    tcpMaxSpeed: config.Tool.v_tool_limit,
  })
}

const robot = getRobotProxy
const askOr = <T>(connection: Connection, answer: Promise<T>, fallback: T) =>
  unlessAborted(
    connection,
    answer.catch(() => fallback),
  )

/** Messages tell only of changes, and only while the link is open. */
export async function readGuidingAndSlowDown(connection: Connection) {
  // An arm that follows the hand must not pass for one that doesn't: the way to end that would be hidden.
  const isGuided = () => robot().getRobotManage().isFreedriveEnabled()
  inBackground(
    poll(isGuided, 1000, () => true, connection.signal).then((isOn) =>
      dispatch('data/freeDriveMode', isOn),
    ),
  )
  const level = await askOr(connection, robot().getRobotState().getSlowDownLevel(), 0)
  const fraction = await unlessAborted(
    connection,
    robot().getRobotConfig().getSlowDownFraction(level),
  )
  dispatch('data/slowDownLevel', level)
  dispatch('data/slowDownFraction', fraction * 100)
}

/** What only the controller itself knows, and tells once. */
export async function getRpcData(connection: Connection) {
  inBackground(readGuidingAndSlowDown(connection))
  // Breakpoints of an earlier connection would stop a program that knows of none.
  if (!backendSupportProgramTree.value) {
    await askOr(connection, robot().getRuntimeMachine().clearBreakPoints(), -1)
    emit('breakPointsCleared')
  }
  const firmware = await askOr(
    connection,
    robot().getRobotState().getMasterBoardFirmwareVersion(),
    0,
  )
  dispatch('data/masterBoardFirmwareVersion', firmware)
  dispatch('data/collisionSetting', await readCollisionSetting(connection))
}

async function readCollisionSetting(connection: Connection) {
  for (let attempt = 1; attempt <= 3; attempt++) {
    try {
      const config = getRobotProxy().getRobotConfig()
      const text = await unlessAborted(
        connection,
        config.getHardwareCustomParameters('collision_settings'),
      )
      const setting: CollisionSetting = typeof text === 'string' ? JSON.parse(text) : text
      // The controller denies it where it can do it all the same.
      return setting.is_dynamic_para_support === false
        ? { ...setting, is_dynamic_para_support: true }
        : setting
    } catch (error) {
      connection.signal.throwIfAborted()
      writeLog(`collision settings: ${error}`, { level: 'WARN', module: 'SDK' })
    }
  }
  return ''
}
