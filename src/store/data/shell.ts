import type { AgvRealTimeData } from '@/shared/wire/mobile-base'
import { lasting, live, ofBox } from '../key'

type MenuEntry = 'Dashboard' | 'I/O' | 'Installation' | 'Program' | 'Move'

export const shell = {
  disabledMenu: ofBox<MenuEntry[]>([]), // closed by what the Move screen was asked for
  pageShows: lasting(''), // the page of the installation, the tab of the I/O or the mode of the Move screen
  heightScale: lasting(1), // of the screen, to the design's
  keyboardPosition: lasting('bottom'),
  globalPopupVisible: lasting(false),
  req5404Count: ofBox(0),

  steeringParentPageName: lasting(''), // the host asks for this screen
  steeringChildPageName: lasting(''),

  ...live({ agvWsRealTimeData: ofBox<AgvRealTimeData | null>(null) }),
  agvCtrlConnectBknd: lasting(false),
  agvIsConnect: ofBox(false),
  agvLow30Close: lasting(false),
  agvLow15Close: lasting(false),
}
