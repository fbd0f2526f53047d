/** Each number of an action has its name, and each name its number. */
export type ActionTable = Readonly<Record<string, string | number>>

/**
 * An action's number is its place in the list, so a name inserted or moved renumbers those behind
 * it; new names belong at the end. 'StartProgram' is fourth among the input actions and gets 3.
 */
const table = (names: readonly string[]): ActionTable =>
  actionTable(names.map((actionName, actionNum) => ({ actionNum, actionName })))

/**
 * Both directions share one object: number 3 with 'StartProgram' gives the keys "3" and
 * "StartProgram", each leading to the other. Where a number or name occurs twice, the later entry
 * wins. `table` may call this from above because it first runs for `builtInActions`, further down.
 */
export const actionTable = (actions: readonly { actionNum: number; actionName: string }[]) =>
  Object.fromEntries(
    actions.flatMap(({ actionNum, actionName }) => [
      [actionNum, actionName],
      [actionName, actionNum],
    ]),
  ) as ActionTable

/** The actions of inputs and outputs, for as long as the controller has told no others. */
export const builtInActions = {
  inputActions: table([
    'Default',
    'Handguide',
    'GoHome',
    'StartProgram',
    'StopProgram',
    'PauseProgram',
    'PopupDismiss',
    'PowerOn',
    'PowerOff',
    'ResumeProgram',
    'SlowDown1',
    'SlowDown2',
    'SafeStop',
    'RunningGuard',
    'MoveToFirstPoint',
    'xSlowDown1',
    'xSlowDown2',
    'ConveyorTrack',
  ]),
  outputActions: table([
    'None',
    'StopLow',
    'StopHigh',
    'RunningHigh',
    'PausedHigh',
    'AtHome',
    'Handguiding',
    'PowerOn',
    'RobotEmergencyStop',
    'SystemEmergencyStop',
    'InternalEmergencyStop',
    'ExternalEmergencyStop',
    'SystemError',
    'NotSystemError',
    'RobotOperable',
  ]),
  safetyInputActions: table([
    'Unassigned',
    'EmergencyStop',
    'SafeguardStop',
    'SafeguardReset',
    'ThreePositionSwitch',
    'OperationalMode',
    'HandGuide',
    'ReducedMode',
    'AutomaticModeSafeguardStop',
    'AutomaticModeSafeguardReset',
  ]),
  safetyOutputActions: table([
    'Unassigned',
    'SystemEmergencyStop',
    'NotSystemEmergencyStop',
    'RobotMoving',
    'RobotNotMoving',
    'ReducedMode',
    'NotReducedMode',
    'SafeHome',
    'RobotNotStopping',
  ]),
}
