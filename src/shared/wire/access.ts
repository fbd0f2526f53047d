import type { Customization, ComponentSerialRecord, UniqueFunction } from '../robot/machine'
import type { RobotConfiguration } from '../robot/robot-default'

/** How the backend took the order to open its own link to the controller. */
export const ConnectResult = { REFUSED: 0, NEW: 1, HELD: 2 } as const
export type ConnectResult = (typeof ConnectResult)[keyof typeof ConnectResult]

declare global {
  interface BoxApi {
    'POST /api/robot/connect': (controller: {
      ip: string
      rpcPort: number
      rtdePort: number
      scriptPort: number
    }) => ConnectResult
    /** From its answer on, the backend works with this arm. */
    'POST /api/robot/select': (arm: {
      type: string
      status: ConnectResult
      robotName: string
      isNewProgramTree: boolean
    }) => RobotConfiguration | null
    /** To a device that asked for the box: true hands it over. */
    'POST /api/robot/reply-occupied-request': (answer: { uuid: string; reply: boolean }) => void
    'GET /api/robot/refresh': () => void
    'GET /api/robot/current-robot-config': () => RobotConfiguration
    'GET /api/robot/unique-func': () => Partial<UniqueFunction> | null
    /** Texts by code, with "{}" for each argument. Null: the page has its own. */
    'GET /api/robot/error-infos': () => Record<string, string> | null
    'GET /api/settings/system/customization': () => Partial<Customization>
    /** The name that people gave to an arm of the controller. */
    'GET /api/settings/robot-name/arm': (query: { origName: string }) => string
    'GET /api/settings/robot-component/serial-number': () => ComponentSerialRecord[]
    /** `zolm` is the version of the controller's software. */
    'GET /api/dashboard/version': () => {
      sdk: string
      software: string
      zolm: string
      buildTime: string
      oem?: string
      robotOps?: string
    }
  }
}
