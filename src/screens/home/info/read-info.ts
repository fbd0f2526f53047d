/*
 * Reads versions, ids and kinematics from the controller in parallel and shapes them for the info
 * tables. readInfo is the way in: it picks the parts by power and by whether there is a slave
 * board, and a single failed read rejects the whole.
 */
import { getRobotProxy } from '@/link/sdk/sdk'
import { formatVersionCode } from '@/shared/versions/versions'
import type { Kinematics } from '@/shared/wire/robot'
import { state } from '@/store'

export interface PartVersions {
  firmware: string
  hardware: string
  UUID: string
}

export interface MachineInfo {
  /** The joints from the base on, then the tool and the pedestal. Without power they can't tell. */
  parts: PartVersions[]
  /**
   * The master board comes first, then the slave board if the robot has its firmware.
   */
  boards: PartVersions[]
  kinematics: { theory: Kinematics; real: Kinematics }
}

/**
 * Fetched at each read rather than kept, so no read holds on to an earlier proxy.
 */
const robot = () => getRobotProxy().getRobotState()
const config = () => getRobotProxy().getRobotConfig()

const versions = (UUID: string, firmware: number, hardware: number): PartVersions => ({
  firmware: formatVersionCode(firmware),
  hardware: formatVersionCode(hardware),
  UUID,
})

/**
 * The order of the three reads must match the parameters of `versions`: id, firmware, hardware.
 */
const readPart = async (part: 'Tool' | 'Pedestal' | 'MasterBoard' | 'SlaveBoard') =>
  versions(
    ...(await Promise.all([
      robot()[`get${part}UniqueId`](),
      robot()[`get${part}FirmwareVersion`](),
      robot()[`get${part}HardwareVersion`](),
    ])),
  )

async function readJoints() {
  const [ids, firmware, hardware] = await Promise.all([
    robot().getJointUniqueIds(),
    robot().getJointFirmwareVersions(),
    robot().getJointHardwareVersions(),
  ])
  // The firmware list sets the number of joints; ids and hardware are matched to it by index.
  return firmware.map((code, joint) => versions(ids[joint], code, hardware[joint]))
}

async function readMaster() {
  const [board, suffix] = await Promise.all([
    readPart('MasterBoard'),
    config().getHardwareCustomParameters('extract_frimware_version_info'), // the controller spells it so
  ])
  // A suffix "rc" turns v1.1.0 into v1.1.0-rc.
  return suffix ? { ...board, firmware: `${board.firmware}-${suffix}` } : board
}

/** What the connected machine consists of. All of it, or it fails. */
export async function readInfo(): Promise<MachineInfo> {
  const hasPower = state.data.robotStatusNow !== 'PowerOff'
  const { hasSlaveFirmware } = state.data.uniqueFunction
  const [parts, boards, theory, real] = await Promise.all([
    hasPower ? Promise.all([readJoints(), readPart('Tool'), readPart('Pedestal')]) : [],
    Promise.all([readMaster(), ...(hasSlaveFirmware ? [readPart('SlaveBoard')] : [])]),
    config().getKinematicsParam(false),
    config().getKinematicsParam(true),
  ])
  // Flattens the list of joints into the row with tool and pedestal, so six joints give eight
  // parts.
  return { parts: parts.flat(), boards, kinematics: { theory, real } }
}
