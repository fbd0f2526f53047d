/*
 * Drives the outputs that have an action from the state of the robot and the program. Each pass
 * looks up the rule for an action by its name and writes the result. An unknown action, or a rule
 * that gives undefined, leaves the output untouched.
 */
import { IoType, type SafetyModeType } from '@/shared/robot/constants'
import type { Box } from '../../box'
import type { Signal } from '../signals/table'
import { ACTIONS } from './actions'

const WITHOUT_ERROR: SafetyModeType[] = ['Normal', 'ReducedMode', 'Recovery']

const safetyIs =
  (mode: SafetyModeType) =>
  ({ arm }: Box) =>
    arm.power.safety === mode
/**
 * Decides only while the program is stopped. At other times it gives undefined, so that the
 * program's own writes aren't overwritten.
 */
const whenStopped =
  (level: boolean) =>
  ({ program }: Box) =>
    program.state === 'Stopped' ? level : undefined

/** Whether the output is on. Not set: it is left to the program. */
const STATES: Partial<Record<string, (box: Box, output: Signal) => boolean | undefined>> = {
  StopLow: whenStopped(false),
  StopHigh: whenStopped(true),
  RunningHigh: ({ program }) => program.state === 'Running' || program.state === 'Stepping',
  PausedHigh: ({ program }) => program.state === 'Paused',
  ProgramAborted: ({ program }) => program.state === 'Stopped' && program.wasAborted,
  AtHome: ({ arm, installation }) => arm.standsAt(installation.data.home),
  Handguiding: ({ arm }) => arm.handGuide.isOn,
  PowerOn: ({ arm }) => arm.power.isUp,
  RobotOperable: ({ arm }) => arm.power.mode === 'Running',
  RobotEmergencyStop: safetyIs('RobotEmergencyStop'),
  InternalEmergencyStop: safetyIs('RobotEmergencyStop'),
  SystemEmergencyStop: safetyIs('SystemEmergencyStop'),
  ExternalEmergencyStop: safetyIs('SystemEmergencyStop'),
  SafeguardStop: safetyIs('SafeguardStop'),
  // Reduced mode and recovery don't count as errors, but every other mode outside the list does.
  SystemError: ({ arm }) => !WITHOUT_ERROR.includes(arm.power.safety),
  NotSystemError: ({ arm }) => WITHOUT_ERROR.includes(arm.power.safety),
  OperationalMode: ({ operating }) => operating.name === 'Automatic',
  WaypointArrived(box, { waypoint }) {
    const { shared } = box.program
    if (!waypoint || !shared.names().includes(waypoint.name)) return false
    // Object() keeps a null or undefined value from throwing when its joint is read.
    return box.arm.standsAt(Object(shared.read(waypoint.name)).joint, waypoint.threshold)
  },
}

/** Lets each output with an action follow its state. */
export function setOutputs(box: Box) {
  for (const output of box.signals.bound('output')) {
    const isOn = STATES[ACTIONS.output[output.action]]?.(box, output)
    if (isOn === undefined) continue
    // An analog output switches between the ends of its range: one from 4 to 20 gets 20 when on
    // and 4 when off. Others get 1 or 0.
    const { min, max } = (output.type === IoType.ANALOG && output.range) || { min: 0, max: 1 }
    output.write(isOn ? max : min)
  }
}
