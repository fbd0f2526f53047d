import type { RobotProxy } from '@/shared/wire/robot'
import type { MoveHeart } from '@/shared/wire/socket'
import type { MoveOrder } from '../controller/held-motion'
import type { InstallationData, Ports, Settings, Switches } from '../subject'

/** The types against which the box checks what comes in and what it keeps. */
export interface Declared {
  routes: BoxApi
  ports: Ports
  nodeFunctions: NodeFunctions
  sdk: RobotProxy
  switches: Switches
  moveOrder: MoveOrder
  moveHeart: Pick<MoveHeart, 'msgType'>
  installation: InstallationData
  settings: Settings
}

/** A type as data. Those that contain themselves are cycles. */
export type Type =
  | { is: 'any' | 'string' | 'number' }
  | { is: 'value'; value: unknown }
  | { is: 'union'; of: Type[] }
  | { is: 'list'; of: Type }
  | { is: 'tuple'; of: Type[] }
  | { is: 'record'; fields: Map<string, Type>; others?: Type }
  | { is: 'function'; takes: Type[]; gives?: Type }

export type Types = Record<keyof Declared, Type>

export const fieldOf = (type: Type | undefined, name: string) =>
  type?.is === 'record' ? type.fields.get(name) : undefined
