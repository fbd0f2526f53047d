import type { IoViewEntry } from './pickers'

/** Who may set an output by hand, by `enableStatus`. */
export const HAND_SETTINGS = ['ENABLED', 'MANUAL_MODE_ONLY', 'DISABLED'] as const
export type HandSetting = (typeof HAND_SETTINGS)[number]

/** By which way an input or output is reached: its `interfaceType`. */
export const InterfaceType = {
  standard: 0,
  tool: 1,
  configurable: 2,
  link: 3,
  fixedAction: 4,
  modbus: 5,
  register: 6,
  profinet: 7,
  ethernetIp: 8,
} as const

export const NAME_TAKEN = 5001

export interface ActionRequest {
  name: string
  action: string
  actionEnum?: number
  /** A Modbus signal may be both: which side is meant. */
  hasInput?: boolean
  /** rad */
  threshold?: number
  objectName?: string
}

export interface IoActionPreviewEntry {
  action: number
  /** The signals that are bound to the action, as one text. */
  displayIoNames: string
}

declare global {
  interface BoxApi {
    'PUT /api/installation/general/io/rename': (names: { name: string; newName: string }) => void
    'PUT /api/installation/general/io/setAction': (
      request: ActionRequest,
    ) => IoViewEntry | undefined
    'PUT /api/installation/general/io/setEnable': (request: {
      name: string
      enable: HandSetting
    }) => void
    'POST /api/installation/general/io/set-load-program': (request: {
      displayIoName: string
      programId: number
    }) => boolean
    'GET /api/installation/general/io/action-preview': () => {
      inputActions: IoActionPreviewEntry[]
      outputActions: IoActionPreviewEntry[]
    }
  }
}
