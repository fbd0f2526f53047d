/*
 * Answers how a client connects to the robot and whether another device may take over. The access
 * mode kept in the settings is consulted by both take-over switches before they hand the device on
 * to `box.clients`. The link to the controller is just a flag in the live state: the connect route
 * sets it, and each boot starts with it unset.
 */
import { messageTexts } from '@/shared/messages/message-texts'
import { AccessControlMode } from '@/shared/robot/constants'
import { ConnectResult } from '@/shared/wire/access'
import { WsCloseCodeEnum, type OccupiedRequest } from '@/shared/wire/socket'
import { armConfiguration } from '../controller/arm-configuration'
import type { Box } from '../box'
import { subject, type Routes } from '../subject'
import { isSystemPassword } from './passwords'

declare module '../subject' {
  interface LiveState {
    /** The backend has its own link to the controller. */
    holdsController: boolean
  }
  interface Settings {
    accessControl: AccessControlMode
  }
  interface Switches {
    /** `requestTakeOver` and `forceTakeOver` give whether the access control allows them. */
    requestTakeOver(device: OccupiedRequest): boolean
    withdrawTakeOver(device: OccupiedRequest): void
    forceTakeOver(device: Omit<OccupiedRequest, 'uuid'>, adminPassword: string): boolean
  }
}

const routes = (box: Box): Routes => ({
  'POST /api/robot/connect'() {
    // A refusal leaves `holdsController` as it was. The result must be worked out before the flag
    // is set, or a first connection would already be told `HELD`.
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

  'GET /api/settings/preferences/access-control': () => String(box.settings.now.accessControl),
  'POST /api/settings/preferences/access-control'({ accessControl }) {
    box.settings.set({ accessControl })
    return true
  },

  'GET /api/robot/current-robot-config': () => armConfiguration,
  'GET /api/robot/error-infos': () => messageTexts,
})

/**
 * The combined mode permits both ways, so it is listed beside the one asked for. With
 * `SEND_REQUEST` set, a request passes and a forced take-over doesn't; with the combined mode both
 * pass.
 */
const allows = ({ settings }: Box, method: AccessControlMode) =>
  [method, AccessControlMode.SEND_REQUEST_AND_USE_ADMIN_PASSWORD].includes(
    settings.now.accessControl,
  )

export default subject({
  settings: { accessControl: AccessControlMode.SEND_REQUEST },
  live: () => ({ holdsController: false }),
  routes,
  since: {
    currentRobotConfig: ['/api/robot/current-robot-config'],
    accessControl: ['/api/settings/preferences/access-control'],
    errorTexts: ['/api/robot/error-infos'],
  },
  switches: (box) => ({
    requestTakeOver(device) {
      if (!allows(box, AccessControlMode.SEND_REQUEST)) return false
      box.clients.requestTakeOver(device)
      return true
    },
    withdrawTakeOver: (device) => box.clients.withdrawTakeOver(device),
    forceTakeOver(device, adminPassword) {
      // The mode comes before the password: under `SEND_REQUEST` even the right password gives
      // false, and `box.clients` isn't called.
      if (!allows(box, AccessControlMode.USE_ADMIN_PASSWORD)) return false
      if (!isSystemPassword(box, 'SettingPwd_AdminPwd', adminPassword)) return false
      box.clients.forceTakeOver(device)
      return true
    },
  }),
})
