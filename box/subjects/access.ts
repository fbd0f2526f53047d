import { messageTexts } from '@/shared/messages/message-texts'
import { ConnectResult } from '@/shared/wire/access'
import { WsCloseCodeEnum, type OccupiedRequest } from '@/shared/wire/socket'
import { armConfiguration } from '../controller/arm-configuration'
import type { Box } from '../box'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface LiveState {
    /** The backend has its own link to the controller. */
    holdsController: boolean
  }
  interface Switches {
    requestTakeOver(device: OccupiedRequest): void
    withdrawTakeOver(device: OccupiedRequest): void
    forceTakeOver(device: Omit<OccupiedRequest, 'uuid'>): void
  }
}

const routes = (box: Box): Routes => ({
  'POST /api/robot/connect'() {
    if (!box.isOpen('sdk')) return ConnectResult.REFUSED
    const result = box.holdsController ? ConnectResult.HELD : ConnectResult.NEW
    box.holdsController = true
    return result
  },
  'POST /api/robot/select': () => armConfiguration,
  'GET /api/robot/refresh': () => true,
  'POST /api/robot/reply-occupied-request'({ reply }) {
    // The answer must arrive before the socket closes.
    if (reply) box.timers.after(100, () => box.clients.release(WsCloseCodeEnum.AGREE_OCCUPIED))
    return true
  },

  'GET /api/robot/current-robot-config': () => armConfiguration,
  'GET /api/robot/error-infos': () => messageTexts,
})

export default subject({
  live: () => ({ holdsController: false }),
  routes,
  since: {
    currentRobotConfig: ['/api/robot/current-robot-config'],
    errorTexts: ['/api/robot/error-infos'],
  },
  switches: ({ clients }) => ({
    requestTakeOver: (device) => clients.requestTakeOver(device),
    withdrawTakeOver: (device) => clients.withdrawTakeOver(device),
    forceTakeOver: (device) => clients.forceTakeOver(device),
  }),
})
