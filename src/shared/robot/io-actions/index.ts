/** Each number of an action has its name, and each name its number. */
export type ActionTable = Readonly<Record<string, string | number>>

const table = (names: readonly string[]): ActionTable =>
  actionTable(names.map((actionName, actionNum) => ({ actionNum, actionName })))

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

/** The numbers that are the same on every controller. */
export const InputAction = { none: 0, startProgram: 3, stopProgram: 4, loadProgram: 1000 } as const
export const OutputAction = { none: 0, waypointArrived: 17 } as const

/** Of the programs that an input can switch to. Its action is `loadProgram` plus that ID. */
export const PROGRAM_IDS = { min: 1, max: 99 }

export function programIdOf(action: number) {
  const id = action - InputAction.loadProgram
  return id >= PROGRAM_IDS.min && id <= PROGRAM_IDS.max ? id : undefined
}

/** By rising number. */
export const listActions = (actions: ActionTable) =>
  Object.entries(actions)
    .filter(([, name]) => typeof name === 'string')
    .map(([number, name]) => ({ actionNum: Number(number), actionName: String(name) }))

/** What the start-up settings use an input for, by its `customAction`. */
export const CUSTOM_ACTIONS: Partial<Record<number, string>> = {
  1: 'Auto power on',
  2: 'Auto run program',
  3: 'Auto power on, auto run program',
}
