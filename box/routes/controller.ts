/*
 * Answers a health probe and describes the box to a client; the status spread in after `runStatus`
 * replaces that default where it brings the same key.
 */
import type { Box } from '../box'
import type { Routes } from '../http'

export default (box: Box): Routes => ({
  'GET /api/health': () => 'ok',
  'GET /api/settings/robot-name/info': ({ id } = {}) => ({
    id: `${box.options.name} ${box.options.address}`,
    name: box.options.name,
    runStatus: box.isOpen('sdk') ? 'PowerOff' : 'NoController',
    ...box.clients.statusFor(id),
    interfaceVersion: box.options.interfaceVersion,
    primaryHmiType: 'vistrel',
    lastRobotIndex: 0,
  }),
})
