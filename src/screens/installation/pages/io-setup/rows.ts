import { IoType } from '@/shared/robot/constants'
import { InputAction, OutputAction, programIdOf, type ActionTable } from '@/shared/robot/io-actions'
import {
  standardInputActionInfo,
  standardOutputActionInfo,
  variantOf,
  type IoActionInfo,
} from '@/shared/robot/io-actions/catalog'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { IoViewEntry } from '@/shared/wire/pickers'
import { tr } from '@/texts'

export type Side = 'input' | 'output'

export interface IoRow extends IoViewEntry {
  side: Side
  action: number
  /** The texts of the action, for the signal's type. */
  info: IoActionInfo
  /** What the table says of the action, translated. */
  actionText: string
  isActionFixed: boolean
  /** The action lacks something: a program, a waypoint, or an input that stops the program. */
  warning: boolean
}

export const isModbus = (entry: IoViewEntry) => entry.interfaceType === InterfaceType.modbus
const hasFixedAction = (entry: IoViewEntry) => entry.interfaceType === InterfaceType.fixedAction

/** True also while the program is still to be chosen. */
export const loadsProgram = (action: number) =>
  action === InputAction.loadProgram || !!programIdOf(action)

/** `inputs` are all of them: one of another view may be the one that stops the program. */
export function inputRow(entry: IoViewEntry, actions: ActionTable, inputs: IoViewEntry[]): IoRow {
  const action = entry.action ?? InputAction.none
  const isLoading = loadsProgram(action)
  const sdkValue = isLoading ? 'LoadProgram' : undefined
  const info = standardInputActionInfo({ ...entry, sdkValue }, actions)
  const canBeStopped = () => inputs.some((input) => input.action === InputAction.stopProgram)
  return {
    ...entry,
    side: 'input',
    action,
    info,
    isActionFixed: hasFixedAction(entry) || entry.workingModeCurrent === false,
    actionText: tr(info.tableName) + (isLoading ? ` ID=${programIdOf(action) ?? ''}` : ''),
    warning:
      action === InputAction.loadProgram ||
      (action === InputAction.startProgram && !canBeStopped()),
  }
}

/** `waypoints` are the names of the waypoint variables; not set while unknown. */
export function outputRow(
  entry: IoViewEntry,
  actions: ActionTable,
  waypoints?: readonly string[],
): IoRow {
  const action = entry.action ?? OutputAction.none
  const info = standardOutputActionInfo(entry, actions)
  const row = {
    ...entry,
    side: 'output',
    action,
    info: variantOf(info, entry.type),
    isActionFixed: hasFixedAction(entry),
  } as const
  if (action !== OutputAction.waypointArrived)
    return { ...row, actionText: tr(info.tableName), warning: false }

  const waypoint = entry.objectVariable?.name
  const name = tr(
    isModbus(entry) && entry.type === IoType.INTEGER ? info.tableMbName : info.tableName,
  )
  return {
    ...row,
    actionText: waypoint ? `${name}-${waypoint}` : name,
    warning: !waypoint || waypoints?.includes(waypoint) === false,
  }
}
