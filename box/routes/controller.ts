import { RobotStatus } from '../../src/shared/constants'
import type { Box } from '../box'
import type { Routes } from '../http'

export default ({ options }: Box): Routes => ({
  'GET /api/health': () => 'ok',
  'GET /api/settings/robot-name/info': () => ({
    id: `${options.name} ${options.address}`,
    name: options.name,
    runStatus: 'PowerOff',
    status: RobotStatus.IDLE,
    interfaceVersion: options.interfaceVersion,
    primaryHmiType: 'vuro',
    lastRobotIndex: 0,
  }),
})
