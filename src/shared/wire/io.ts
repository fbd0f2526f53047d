import type { ModbusSignal } from './modbus'
import type { IoViewEntry } from './pickers'

export interface IoChannel extends Omit<IoViewEntry, 'workingModeCurrent'> {
  /** The pin's bit in the live mask or place among the live values, and its number in a write. */
  index: number
  /** Of a configurable one: the number of its safety function, 0 without one. */
  safety_action?: number
  /** The pin works as an input. */
  hasInput?: boolean
}

type RobotKind =
  | 'analogInput'
  | 'analogOutput'
  | 'digitalInput'
  | 'digitalOutput'
  | 'toolAnalogInput'
  | 'toolDigitalInput'
  | 'toolDigitalOutput'
/** The "safety" ones are the configurable pins: general I/O, unless they have a safety function. */
type LinkKind = 'safetyInput' | 'safetyOutput' | 'linkInput' | 'linkOutput'
export type IoKind = RobotKind | LinkKind
export type IoLists<Kind extends IoKind = IoKind> = Partial<Record<Kind, IoChannel[]>>

export const ModbusFilter = { All: 0, Digital: 1, Register: 2 } as const
export type ModbusFilter = (typeof ModbusFilter)[keyof typeof ModbusFilter]

export type ModbusIoSignal = ModbusSignal & { enableStatus?: number }

/** The signals of one unit. */
export interface ModbusIoGroup {
  address: string
  list: ModbusIoSignal[]
}

/** The hardware parameter that says "NPN" or "PNP". */
export const WIRING_PARAMETER = 'ifacebrd_func.io_mode'
export type Wiring = 'NPN' | 'PNP'

declare global {
  interface BoxApi {
    'GET /api/io/robot': () => IoLists<RobotKind>
    'GET /api/io/linkIoList': () => IoLists<LinkKind>
    'GET /api/installation/general/io/modbus': (query: { type: ModbusFilter }) => {
      Inputs?: ModbusIoGroup[]
      Outputs?: ModbusIoGroup[]
    }
  }
}
