/*
 * Works out the level of a safety output from the state of the arm and the installation in force.
 * The action number gives a name, and the name picks a rule. Without a rule the result is
 * undefined, which callers must keep apart from false.
 */
import { builtInActions } from '@/shared/robot/io-actions'
import type { Box } from '../../box'

const isStopPressed = ({ arm }: Box) => arm.power.safety === 'RobotEmergencyStop'

const IS_HIGH: Partial<Record<string, (box: Box) => boolean>> = {
  SystemEmergencyStop: isStopPressed,
  NotSystemEmergencyStop: (box) => !isStopPressed(box),
  RobotMoving: ({ arm }) => !arm.motion.isSteady,
  RobotNotMoving: ({ arm }) => arm.motion.isSteady,
  ReducedMode: ({ arm }) => arm.power.isReduced,
  NotReducedMode: ({ arm }) => !arm.power.isReduced,
  // Passing through the safe home is not enough: the arm must also be steady.
  SafeHome: ({ arm, installation }) =>
    arm.motion.isSteady && arm.standsAt(installation.inForce.safetyHome),
  RobotNotStopping: ({ arm }) => ['Normal', 'ReducedMode'].includes(arm.power.safety),
}

/** Of a safety output with this action. Not set: it is left to programs. */
export const isOutputHigh = (box: Box, action: number) =>
  IS_HIGH[builtInActions.safetyOutputActions[action]]?.(box)
