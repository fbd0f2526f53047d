import type { MoveHeart } from '@/shared/wire/socket'
import { key } from '../key'

export interface UnconfirmedStop {
  /** Of the control box that must stop. */
  address: string
  /** The chosen one: the page comes back to it. */
  arm: number
  /** By which a page that is loaded anew knows how to begin it again. */
  name?: 'STOP' | 'power' | 'program' | 'pause' | 'guiding' | 'move'
  /** What moves the arm. */
  move?: MoveHeart['moveType']
}

/** In which way the arm may be moved, and what is in the way. */
export const mode = {
  isAuto: key(false, false),
  isLinkMode: key(false, false),
  isLocalMode: key(false, false), // implies automatic
  finishOperaMode: key(false, false), // the three above are known

  freeDriveMode: key(false, false), // without a link it stays as it was: the way to end it must be there
  slowDownLevel: key(0),
  slowDownFraction: key(100), // %
  isStopPressed: key(false), // the soft emergency stop of the status bar
  stoppedAddress: key(''), // of the control box for which it was pressed
  unconfirmedStops: key<UnconfirmedStop[]>([]), // each goes out until its control box has answered, or for a minute
  stoppedAt: key(0), // when the last stop was given, by this device's clock
  lostStops: key<string[]>([]), // control boxes that a stop has never reached, until the operator has read so
  isHandleEmergencyStop: key(false),
  emergencyStopToast: key(false),
  cantMoveToast: key(false, false),
  buttonIsPress: key(false, false), // a reload in the middle of a press would lock the arm's buttons
  checkSum: key(''), // of the safety parameters
}
