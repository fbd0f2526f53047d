import type { Box } from '../box'
import { subject, type Routes } from '../subject'

const routes = (box: Box): Routes => ({
  'GET /api/health': () => 'ok',
  'GET /api/settings/robot-name/info': ({ id } = {}) => ({
    id: `${box.options.name} ${box.options.address}`,
    name: box.options.name,
    runStatus: box.isOpen('sdk') ? box.arm.power.mode : 'NoController',
    ...box.clients.statusFor(id),
    interfaceVersion: box.options.interfaceVersion,
    primaryHmiType: box.settings.now.primaryHmi,
    lastRobotIndex: 0,
  }),
})

export default subject({ routes })
