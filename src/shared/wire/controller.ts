import type { RobotModeType, RobotStatus } from '../robot/constants'

/** One control box, as it tells about itself. */
export interface ControllerData {
  id: string
  name: string
  runStatus: RobotModeType
  /** As the client sees it that asks with its id. */
  status: RobotStatus
  /** The address of the client that keeps it busy. */
  occupiedIp?: string
  interfaceVersion: string
  /** "korvane" marks the other kind of teach pendant. */
  primaryHmiType: string
  lastRobotIndex: number
}

declare global {
  interface BoxApi {
    'GET /api/health': () => string
    'GET /api/settings/robot-name/info': (query?: { id?: string }) => ControllerData
  }
}
