import { closeNotices } from '@/kit/dialogs/open'
import { on } from '@/store/bus'
import { isAt } from '../navigation/go'
import { closeCollision } from '../run/collision'
import { closeStopNotice } from '../run/may-run'
import { closeQuestions } from '../run/questions/questions'
import { removeMessages, tellIfOff } from './boxes'
import { safetyRemedy } from './remedies'

declare global {
  interface BusEvents {
    /** Closes all that the controller and the program have said; "default" also does what the operator would do. */
    closeRtdePopup: 'close' | 'default'
  }
}

export function closeMessages(manner: 'close' | 'default') {
  closeQuestions()
  closeStopNotice()
  closeCollision(manner === 'default')
  removeMessages()
  closeNotices()
  if (manner === 'default') void safetyRemedy()?.act()
  if (isAt('Dashboard')) tellIfOff()
}

export const serveClosing = () => on('closeRtdePopup', closeMessages)
