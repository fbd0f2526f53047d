import { key } from '../key'

/** In which way the arm may be moved, and what is in the way. */
export const mode = {
  isAuto: key(false, false),
  isLinkMode: key(false, false),
  isLocalMode: key(false, false), // implies automatic
  finishOperaMode: key(false, false), // the three above are known

  freeDriveMode: key(false),
  slowDownLevel: key(0),
  slowDownFraction: key(100), // %
  isStopPressed: key(false), // the soft emergency stop of the status bar
  isStopUnderWay: key(false), // the controller has not confirmed it yet
  stoppedAddress: key(''), // of the control box for which it was pressed
  endingProgramAt: key(''), // the control box whose program was told to end, until it has answered
  isHandleEmergencyStop: key(false),
  emergencyStopToast: key(false),
  cantMoveToast: key(false, false),
  buttonIsPress: key(false, false), // a reload in the middle of a press would lock the arm's buttons
  checkSum: key(''), // of the safety parameters
}
