import type { RegisterValueFormat } from '../formats/registers'
import type { Identifier } from './identifier'

export const EipSignalDirection = { noSelect: -1, Input: 1, Output: 2 } as const
export type EipSignalDirection = (typeof EipSignalDirection)[keyof typeof EipSignalDirection]

export const EipSignalKind = { noSelect: -1, Register: 2, Boolean: 3 } as const
export type EipSignalKind = (typeof EipSignalKind)[keyof typeof EipSignalKind]

/** The byte offsets that a direction has; only the even ones count. */
export const EIP_OFFSETS = {
  [EipSignalDirection.noSelect]: { min: 0, max: 0 },
  [EipSignalDirection.Input]: { min: 88, max: 150 },
  [EipSignalDirection.Output]: { min: 182, max: 244 },
} as const

/** The first of the 32 registers that each topic tells. */
export const EIP_TOPICS = {
  eip_input_int16_registers320_to_351: 320,
  eip_input_int16_registers352_to_383: 352,
} as const

/** A named value of the controller: 1 while a master is connected. */
export const EIP_CONNECT_STATUS = '__internal.eip_slave.connect_status'

export interface EipSignal {
  id: Identifier
  name: string
  signal_type: EipSignalDirection
  type: EipSignalKind
  /** The backend derives it. 0 or not set: the signal has none. */
  register_address?: number
  byte_offset: number
  /** 0 is the least significant. */
  bit_offset: number
  value_format: RegisterValueFormat
}

export interface EipSignalUpdate {
  id: Identifier
  name: string
  signalType: EipSignalDirection
  byteOffset: number
  bitOffset: number
  ioType: EipSignalKind
  valueFormat: RegisterValueFormat
}

export interface EipService {
  status: boolean
  netCard: string
}

declare module './topics' {
  interface Topics {
    eip_input_int16_registers320_to_351: number[]
    eip_input_int16_registers352_to_383: number[]
  }
}

declare global {
  interface BoxApi {
    /** Only true means that the service runs; "true" and 1 don't. */
    'GET /api/installation/feildbus/ethernet-ip/slave-status': () => unknown
    'GET /api/installation/feildbus/ethernet-ip/query-slave-settings': () => EipService & {
      ip: string
      slaveVersion: string
    }
    /** False: the service didn't start. */
    'POST /api/installation/feildbus/ethernet-ip/change-slave-settings': (
      service: EipService,
    ) => boolean
    'GET /api/installation/feildbus/ethernet-ip/all': () => EipSignal[]
    'POST /api/installation/feildbus/ethernet-ip/new-signal': () => void
    'POST /api/installation/feildbus/ethernet-ip/delete-signals': (signals: {
      ids: Identifier[]
    }) => void
    'POST /api/installation/feildbus/ethernet-ip/update-signal': (signal: EipSignalUpdate) => {
      res?: boolean
    }
  }
}
