import type { NetworkPort } from './network'

/** The code of the message that tells a changed byte: slot, a text that nobody reads, byte, value. */
export const PROFINET_BYTE = 30

/** The controller's named values. */
export const PN_SERVER = {
  connected: '__internal.pn_server.connected',
  version: '__internal.pn_server.version',
  ip: '__internal.pn_server.ip',
  mask: '__internal.pn_server.mask',
  gateway: '__internal.pn_server.gateway',
} as const

export interface PnNames {
  name?: string[]
  name_index?: number[]
}

export interface PnSlotRecord {
  start_address?: number | string
  BoolRegister?: PnNames
  GeneralRegister?: PnNames & { type?: number[]; type_index?: number[] }
  ToolDigitalOutput?: PnNames
  DigitalOutput?: PnNames
}

export interface PnTable {
  type?: string
  SLOT1?: PnSlotRecord
  SLOT2?: PnSlotRecord
  SLOT3?: PnSlotRecord
  SLOT4?: PnSlotRecord
  SLOT5?: PnSlotRecord
  SLOT6?: PnSlotRecord
}

/** Backends say yes in several ways. */
export type LooseBool = boolean | number | string | null | { data?: boolean | number | string }

declare global {
  interface BoxApi {
    'GET /api/installation/feildbus/profinet/getPnOpenState': () => LooseBool
    'POST /api/installation/feildbus/profinet/setPnOpenState': (service: {
      status: boolean
    }) => LooseBool
    /** The one in use comes first. */
    'GET /api/installation/feildbus/profinet/network-interface': () => Partial<NetworkPort>[]
    'POST /api/installation/feildbus/profinet/network-interface': (choice: {
      networkInterface: string
    }) => void
    'GET /api/installation/feildbus/profinet/getPnTable': () => {
      Table?: PnTable[]
      data?: { Table?: PnTable[] }
    } | null
    'POST /api/installation/feildbus/profinet/setPnTable': (table: PnTable) => void
  }
}
