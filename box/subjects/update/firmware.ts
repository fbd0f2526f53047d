/*
 * Shows a firmware package as a tree of nodes and writes its version to the chosen ones. The
 * installed versions are one number per node in the settings, which the update job changes only
 * when it succeeds. Routes start the job and poll it through `jobs`, while the SDK getters read
 * the same numbers. A flag in the settings is raised while a job runs, so that the next boot can
 * tell that an update was cut short.
 */
import { formatVersionCode } from '@/shared/versions/versions'
import type { RobotState } from '@/shared/wire/robot'
import type { FirmwareNode } from '@/shared/wire/update'
import { sizeText } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { MIB, typeOf } from './disk'
import { installMessage } from './jobs'
import { firmwareWording } from './wording'

const JOINTS = [1, 2, 3, 4, 5, 6].map((number) => `Joint${number}`)
/** A node that isn't fitted, so it can't be updated. */
const ABSENT = 'Force_sensor'
export const GROUPS = {
  Robot: [...JOINTS, 'Tool', 'Pedestal', ABSENT],
  ControlBox: ['Master_board', 'Slave_board'],
}
const fitted = (names: string[]) => names.filter((name) => name !== ABSENT)
/**
 * The absent node stays in `GROUPS`, so the tree still shows it, but it has no version and no
 * share in an update.
 */
const NODES = fitted(Object.values(GROUPS).flat())
const SPACE = 200 * MIB

/** The version of each node; 1002000 is v1.2.0. */
export const FRESH_FIRMWARE = Object.fromEntries(NODES.map((name) => [name, 1002000]))

/**
 * Turns "1.3.0" into 1003000, so that versions compare as numbers; a suffix as in "1.2.0-rc.1" is
 * dropped by `parseInt`. An empty version gives NaN, and every comparison with that is false.
 */
function codeOf(version: string) {
  const [major, minor, patch] = version.split('.').map((part) => parseInt(part, 10))
  return major * 1_000_000 + minor * 1000 + patch
}

function packageOf({ disk }: Box, name: string) {
  if (typeOf(name) === 'Firmware') return disk.stored(name)
  throw new Refusal(6010, 'That is no firmware', '这不是固件')
}

function treeOf(box: Box, packageName: string): FirmwareNode[] {
  const { version, size, date } = packageOf(box, packageName)
  // With ten fitted nodes, a package of 11 MiB shows 1.1 MiB for each. The digit at the end goes,
  // so all six joints name the same "joint.bin".
  const node = (name: string): FirmwareNode => ({
    name,
    fileName: `${name.replace(/\d$/, '').toLowerCase()}.bin`,
    version,
    size: sizeText(size / NODES.length),
    date: date.replaceAll('-', ''),
    status: name === ABSENT ? 2 : version ? 1 : 3,
    disabled: name === ABSENT,
  })
  return Object.entries(GROUPS).map(([name, nodes]) => ({ name, children: nodes.map(node) }))
}

/** A node that has this version or a later one is skipped, unless its name ends with "!". */
export function updateFirmware(box: Box, name: string, wanted = NODES) {
  const { settings, program, jobs } = box
  const { version } = packageOf(box, name)
  if (program.state !== 'Stopped')
    throw new Refusal(6010, 'Stop the program before the firmware is updated', '请先停止程序')

  const code = codeOf(version)
  // Going through `NODES` rather than `wanted` drops unknown and absent names and keeps a fixed
  // order. For a package without a version only forced nodes remain, and its job fails at
  // verification, so the NaN is never stored.
  const nodes = NODES.filter(
    (node) =>
      wanted.includes(`${node}!`) || (wanted.includes(node) && settings.now.firmware[node] < code),
  )
  const say = firmwareWording(box)
  /** Tells of the nodes one after the other: each takes its share of the time. */
  function message(percent: number) {
    if (!version) return installMessage(percent)
    // With ten nodes at 25%, `reached` is 2.5: two nodes have succeeded, the third is at 50% and
    // the others aren't mentioned yet.
    const reached = (percent * nodes.length) / 100
    const line = (node: string, place: number) =>
      place + 1 <= reached
        ? `${say(node)} ${say('enter app mode SUCCEED.')}`
        : `${say(node)} ${say('download firmware')} ${Math.floor(100 * (reached - place))}%.`
    return nodes
      .filter((_, place) => place < reached)
      .map(line)
      .join('<br>')
  }
  const updated = Object.fromEntries(nodes.map((node) => [node, code]))

  jobs.begin({
    name,
    isSound: version !== '',
    message,
    say,
    // Merges into the versions as they are at the end, so a change made to another node meanwhile
    // isn't lost.
    done: () =>
      settings.set({ firmware: { ...settings.now.firmware, ...updated }, isFlashing: false }),
    failed: () => settings.set({ isFlashing: false }),
  })
  // Comes after `begin`, which throws while another job is under way: a refused update must not
  // raise the flag.
  settings.set({ isFlashing: true })
  return true
}

export function firmwareRoutes(box: Box): Routes {
  const { settings, disk, jobs, updates } = box
  const wasInterrupted = settings.now.isFlashing // by the restart that led to this boot
  // The set folds equal ends into one: nodes all at 1002000 give one version, a mix of 1002000 and
  // 1003000 gives both, the lower first.
  function range(nodes: string[]) {
    const all = fitted(nodes).map((node) => settings.now.firmware[node])
    const ends = new Set([Math.min(...all), Math.max(...all)])
    return { type: 2, version: [...ends].map(formatVersionCode), tagType: 0 }
  }

  return {
    'GET /api/firmware/check-disk-space': () => (disk.free >= SPACE ? 1 : 0),
    'POST /api/firmware/firmware-status': () => (updates.isFirmwareDirect ? 0 : 1),
    'POST /api/firmware': ({ name }) => treeOf(box, name),
    'POST /api/firmware/update-firmware': ({ name, fileList }) =>
      updateFirmware(box, name, fileList),
    'POST /api/firmware/firmware-process': ({ name }) => jobs.progress(name),
    'GET /api/firmware/firmware-process-status': () => !(wasInterrupted && settings.now.isFlashing),
    'GET /api/firmware/firmware-version': () => ({
      robotVersion: range(GROUPS.Robot),
      controlVersion: range(GROUPS.ControlBox),
    }),
  }
}

export function firmwareVersions({ settings }: Box): Partial<RobotState> {
  // The version is looked up at each call, so an update shows without building the getters again.
  const versionOf = (node: string) => async () => settings.now.firmware[node]
  return {
    getJointFirmwareVersions: async () => JOINTS.map((node) => settings.now.firmware[node]),
    getToolFirmwareVersion: versionOf('Tool'),
    getPedestalFirmwareVersion: versionOf('Pedestal'),
    getMasterBoardFirmwareVersion: versionOf('Master_board'),
    getSlaveBoardFirmwareVersion: versionOf('Slave_board'),
  }
}
