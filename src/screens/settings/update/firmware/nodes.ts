import type { FirmwareNode } from '@/shared/wire/update'
import { allOf, hasTick, type Ticks } from '../../ticks/ticks'

/** The nodes that can be updated, parents first. A disabled one takes its neighbours with it. */
export const updatable = (nodes: readonly FirmwareNode[] = []): FirmwareNode[] =>
  nodes.flatMap((node, place) => {
    const isCutOff = [nodes[place - 1], node, nodes[place + 1]].some((one) => one?.disabled)
    const own = node.fileName && node.version && !isCutOff ? [node] : []
    return [...own, ...updatable(node.children)]
  })

/** What "Update" sends without a choice. */
export const everyNode = (nodes: readonly FirmwareNode[]) =>
  nodes.flatMap((node) => (node.children?.length ? node.children : [node])).map(({ name }) => name)

const GROUPS = ['Robot', 'ControlBox']

/** The forced ones come first, each with "!". A parent goes with any of its children. */
export function chosenNodes(
  nodes: readonly FirmwareNode[],
  ticks: Ticks<FirmwareNode>,
  forced: Ticks<FirmwareNode>,
) {
  const chosen = allOf(nodes).filter((node) => hasTick(node, ticks) && !GROUPS.includes(node.name))
  const names = [
    ...chosen.filter((node) => forced.has(node)).map(({ name }) => `${name}!`),
    ...chosen.filter((node) => !forced.has(node)).map(({ name }) => name),
  ]
  return [...new Set(names)]
}

export const dateFormat = (date = '') => date.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1/$2/$3')

const isNewProtocol = (fileName: string) =>
  fileName.trim() !== '' && !/^firmware_update_stable.*\.firm$/.test(fileName)

/** Why a package doesn't suit an arm, if it doesn't. */
export function incompatibility(
  fileName: string,
  arm: { protocol: string; isNewProtocolRobot: boolean },
) {
  if (isNewProtocol(fileName))
    return arm.isNewProtocolRobot
      ? undefined
      : 'Failed to update the robot with Legacy protocol because the firmware file is incompatible.'
  return arm.protocol === 'LEGACY'
    ? undefined
    : 'Failed to update the robot with CAN-Lite protocol because the firmware file is incompatible.'
}
