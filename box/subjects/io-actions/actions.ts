/*
 * Extends the built-in input and output actions with those that this controller adds.
 */
import {
  actionTable,
  builtInActions,
  listActions,
  type ActionTable,
} from '@/shared/robot/io-actions'

function withLater(first: ActionTable, later: string[]) {
  const known = listActions(first)
  // Numbers go on from the count of known actions: after 20 of them the first gets 20, so the
  // order of the names matters.
  const added = later.map((actionName, place) => ({ actionNum: known.length + place, actionName }))
  return actionTable([...known, ...added])
}

/** The actions that this controller has. */
export const ACTIONS = {
  input: withLater(builtInActions.inputActions, [
    'xConveyorTrack',
    'UnlockProtectiveStop',
    'ArbitraryResumeProgram',
  ]),
  output: withLater(builtInActions.outputActions, [
    'OperationalMode',
    'SafeguardStop',
    'WaypointArrived',
    'ProgramAborted',
  ]),
}
