import type { AgvRealTimeData } from '@/shared/wire/mobile-base'
import { key, live } from '../key'

type MenuEntry = 'Dashboard' | 'I/O' | 'Installation' | 'Program' | 'Move'

export const shell = {
  disabledMenu: key<MenuEntry[]>([], []), // closed by what the Move screen was asked for
  pageShows: key(''), // the page of the installation, the tab of the I/O or the mode of the Move screen
  heightScale: key(1), // of the screen, to the design's
  keyboardPosition: key('bottom'),
  globalPopupVisible: key(false),
  req5404Count: key(0, 0),

  steeringParentPageName: key(''), // the host asks for this screen
  steeringChildPageName: key(''),

  ...live({ agvWsRealTimeData: key<AgvRealTimeData | null>(null, null) }),
  agvCtrlConnectBknd: key(false),
  agvIsConnect: key(false, false),
  agvLow30Close: key(false),
  agvLow15Close: key(false),
}
