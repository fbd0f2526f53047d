/*
 * Builds the lists of actions that can be chosen for inputs and outputs. Both start from an action
 * table, drop what the gates or the kind of signal rule out, and turn the rest into catalog
 * entries. Inputs also have to pass a check of the machine's abilities.
 */
import { IoType } from '@/shared/robot/constants'
import { InputAction, listActions, OutputAction, type ActionTable } from '@/shared/robot/io-actions'
import {
  standardInputActionInfo,
  standardOutputActionInfo,
  variantOf,
} from '@/shared/robot/io-actions/catalog'
import type { UniqueFunction } from '@/shared/robot/machine'
import type { Gate } from '@/shared/versions/gates'

// The actions that can be chosen.

type Gates = Readonly<Record<Gate, boolean>>
type Abilities = Pick<UniqueFunction, 'ioActionSlowDown' | 'ioActionSafeGuard'>

/**
 * Kept apart from the inverted pair because their gates differ: one pair goes with
 * `levelSlowDownRetired`, the other comes with `invertedSlowDown`.
 */
const SLOW_DOWN = [10, 11]
const INVERTED_SLOW_DOWN = [15, 16]
const GUARDS = [12, 13]
const MOVE_TO_FIRST_POINT = 14
const LATER_OUTPUTS = [10, 11, 12]

/** Whether the machine can carry out an action, whatever its version. */
export function isInputActionPossible(action: number, abilities: Abilities) {
  if ([...SLOW_DOWN, ...INVERTED_SLOW_DOWN].includes(action)) return !!abilities.ioActionSlowDown
  if (GUARDS.includes(action)) return !!abilities.ioActionSafeGuard
  // Moving to the first point is ruled out whatever the abilities; other numbers not handled above
  // count as possible.
  return action !== MOVE_TO_FIRST_POINT
}

/** With `customAction` the choice of no action is named after the input's task at the start. */
export function inputChoices(
  actions: ActionTable,
  has: Gates,
  abilities: Abilities,
  customAction = 0,
) {
  const isOffered = (action: number) => {
    // Ability comes before version: action 15 is dropped without `ioActionSlowDown`, even if
    // `invertedSlowDown` is set.
    if (action > InputAction.loadProgram || !isInputActionPossible(action, abilities)) return false
    if (SLOW_DOWN.includes(action)) return !has.levelSlowDownRetired
    return !INVERTED_SLOW_DOWN.includes(action) || has.invertedSlowDown
  }
  // Spreads into a new object, so the caller's table doesn't gain the extra action.
  const all = has.programSwitchByIo
    ? { ...actions, [InputAction.loadProgram]: 'LoadProgram' }
    : actions
  return listActions(all)
    .filter(({ actionNum }) => isOffered(actionNum))
    .map(({ actionNum: action, actionName: sdkValue }) =>
      standardInputActionInfo({ sdkValue, action, customAction }),
    )
}

export function outputChoices(actions: ActionTable, has: Gates, type: IoType) {
  const isOffered = (action: number) => {
    if (LATER_OUTPUTS.includes(action)) return has.laterOutputActions
    // An analog output is not offered the arrival at a waypoint; other types are.
    return action !== OutputAction.waypointArrived || type !== IoType.ANALOG
  }
  return listActions(actions)
    .filter(({ actionNum }) => isOffered(actionNum))
    .map(({ actionNum: action, actionName: sdkValue }) =>
      variantOf(standardOutputActionInfo({ sdkValue, action }), type),
    )
}
