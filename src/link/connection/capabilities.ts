import { defaultUniqueFunction, type UniqueFunction } from '@/shared/robot/machine'
import { dispatch, dispatchChange, reset } from '@/store'
import { has } from '@/store/has'
import { getRobotProxy } from '../sdk/sdk'
import { inBackground, unlessAborted, type Connection } from './connection'
import { readFtSensor } from './sensors'

const unnamed = {
  ...defaultUniqueFunction,
  hasRobotOps: false,
  robotOpsInterfaceVersion: '0.0',
  embeddedFtsensor: '',
  isSupportedTimeOptimal: false,
  isNotToolFlangeEnabled: false,
}

/** A capability that a machine doesn't name has the value that it has on older machines. */
export function readCapabilities(reply: Partial<UniqueFunction> | null) {
  if (!reply) return { ...unnamed, robotOpsInterfaceVersion: '' }
  const named = Object.entries(unnamed).map(([name, value]) => {
    const answer = reply[name as keyof UniqueFunction]
    const isTrueUnlessDenied = value === true || typeof value === 'object'
    return [name, isTrueUnlessDenied ? (answer ?? value) : answer || value]
  })
  return { ...Object.fromEntries(named), hasPNPSupport: reply.hasPNPSupport } as typeof unnamed
}

const BUILT_IN_SENSOR = [
  'data/sensorInnerOnoff',
  'data/sensorInnerConnection',
  'data/innerForceAxis',
] as const

export function storeCapabilities(reply: Partial<UniqueFunction> | null, connection: Connection) {
  const capabilities = readCapabilities(reply)
  dispatchChange('data/uniqueFunction', capabilities) // the same machine, on another link

  const { robotOpsInterfaceVersion, hardwareVersion, dof, embeddedFtsensor } = capabilities
  dispatch('data/robotOpsInterfaceVersion', robotOpsInterfaceVersion)
  dispatch('data/robotDof', has.hardwareVersion ? dof : 6)
  if (has.hardwareVersion) storeProtocol(hardwareVersion)
  else inBackground(askProtocol(connection))
  for (const key of BUILT_IN_SENSOR) reset(key) // the arm before may have had one
  if (embeddedFtsensor) inBackground(readFtSensor(connection, embeddedFtsensor))
}

async function askProtocol(connection: Connection) {
  const name = 'hardware_interface_version'
  const config = getRobotProxy().getRobotConfig().getHardwareCustomParameters(name)
  storeProtocol(await unlessAborted(connection, config))
}

const OLD_PROTOCOLS = ['FAKE', 'LEGACY', 'UNKOWN', ''] // the controller spells it so

function storeProtocol(protocol: string) {
  dispatch('data/protocol', protocol)
  dispatch('data/isNewProtocolRobot', !OLD_PROTOCOLS.includes(protocol))
}
