import type { MoveHeart } from '@/shared/wire/socket'
import { lasting, ofBox, ofLink } from '../key'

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
  isAuto: ofBox(false),
  isLinkMode: ofBox(false),
  isLocalMode: ofBox(false), // implies automatic
  finishOperaMode: ofBox(false), // the three above are known

  freeDriveMode: ofBox(false), // without a link it stays as it was: the way to end it must be there
  slowDownLevel: ofLink(0),
  slowDownFraction: ofLink(100), // %
  isStopPressed: lasting(false), // the soft emergency stop of the status bar
  stoppedAddress: lasting(''), // of the control box for which it was pressed
  unconfirmedStops: lasting<UnconfirmedStop[]>([]), // each goes out until its control box has answered, or for a minute
  stoppedAt: lasting(0), // when the last stop was given, by this device's clock
  lostStops: lasting<string[]>([]), // control boxes that a stop has never reached, until the operator has read so
  isHandleEmergencyStop: lasting(false),
  emergencyStopToast: lasting(false),
  cantMoveToast: ofBox(false),
  buttonIsPress: ofBox(false), // a reload in the middle of a press would lock the arm's buttons
  checkSum: lasting(''), // of the safety parameters
}
