import type { Alert } from '@/shared/wire/socket'
import { key } from '../key'

type MenuEntry = 'Dashboard' | 'I/O' | 'Installation' | 'Program' | 'Move'

/** Any of it may be missing. */
interface AgvRealTimeData {
  pose?: { x?: number; y?: number; yaw?: number }
  mapId?: string
  runningInfo?: {
    remainingVoltage?: number
    voltage?: number
    current?: number
    v?: number
    w?: number
    locationScore?: number
    pause?: boolean
    lowBattery?: boolean
    emergencyStop?: boolean
    blocked?: boolean
    safetyEdgeStatus?: number
    batteryStatus?: number
  }
  navInfo?: { goalStation?: string; status?: string }
}

export const shell = {
  disabledMenu: key<MenuEntry[]>([], []), // closed by what the Move screen was asked for
  pageShows: key(''), // the page of the installation, the tab of the I/O or the mode of the Move screen
  heightScale: key(1), // of the screen, to the design's
  keyboardPosition: key('bottom'),
  globalPopupVisible: key(false),
  cacheModePassword: key(''), // not the password: not empty once it was changed
  req5404Count: key(0),
  vistrelCapInfoArr: key<{ name: string }[]>([]), // the plug-ins that bring program nodes

  steeringParentPageName: key(''), // the host asks for this screen
  steeringChildPageName: key(''),

  agvWsMessage: key<Alert | null>(null),
  agvWsRealTimeData: key<AgvRealTimeData | null>(null),
  agvCtrlConnectBknd: key(false),
  agvIsConnect: key(false, false),
  agvLow30Close: key(false),
  agvLow15Close: key(false),
}
