import type { RobotModeType, SafetyModeType } from '@/shared/robot/constants'
import type { TextKey } from '@/texts/rows'

const HANDLE = 0b0100
const SAFETY_INPUT = 0b1000

// By the buttons that are pressed: bit 0 on the control box, 1 on the teach pendant, 2 on the control handle.
const BUTTONS: TextKey[] = [
  'Please release the Emergency Stop button in order to proceed.',
  'Please release the Emergency Stop button (Control Box) in order to proceed',
  'Please release the Emergency Stop button (Teach Pendant) in order to proceed',
  'Please release the Emergency Stop button (Control Box, Teach Pendant) in order to proceed',
  'Please release the Emergency Stop button (Control Handle) in order to proceed',
  'Please release the Emergency Stop button (Control Box, Control Handle) in order to proceed',
  'Please release the Emergency Stop button (Teach Pendant, Control Handle) in order to proceed',
  'Please release the Emergency Stop button (Control Box, Teach Pendant, Control Handle) in order to proceed',
]

/** What the source of an emergency stop, as the controller gives it, asks the operator to release. */
export function stopSource(source: number) {
  if (source > 0b1111) return undefined
  const hasInput = (source & SAFETY_INPUT) > 0
  const texts: TextKey[] = source === SAFETY_INPUT ? [] : [BUTTONS[source & 0b0111]]
  if (hasInput) texts.push('Please release the Emergency Stop (EI0/1) in order to proceed')
  return { texts, isHandle: (source & HANDLE) > 0 }
}

interface Situation {
  safetyMode: SafetyModeType
  robotMode: RobotModeType
  isAtMove: boolean
  isRefused: boolean
}

/** Why the arm does not move: the first reason that applies. */
export function stillReason(now: Situation): TextKey | undefined {
  if (now.robotMode === 'NoController' && now.isAtMove) return 'reconnecting ...'
  if (now.safetyMode === 'ProtectiveStop')
    return 'Please unlock protective stop before continuing with the operation.'
  if (now.safetyMode === 'Violation' || now.safetyMode === 'Fault')
    return 'Please restart interface board before continuing with the operation.'
  if (now.robotMode !== 'Running' && now.isAtMove)
    return 'Please connect the robot power supply before proceeding.'
  if (now.isRefused)
    return 'The robot is currently unable to move. Please check the robot status before operating.'
}
