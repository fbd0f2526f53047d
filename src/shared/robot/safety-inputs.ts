import type { SafetyIoSetting } from '../wire/installation'

/** What a safety input can be assigned. */
export const SafetyInput = {
  unassigned: 0,
  emergencyStop: 1,
  safeguardStop: 2,
  safeguardReset: 3,
  enablingDevice: 4,
  operationalMode: 5,
  handGuide: 6,
  reducedMode: 7,
  autoSafeguardStop: 8,
  autoSafeguardReset: 9,
} as const

type Inputs = readonly SafetyIoSetting[]
export type SafetyAction = Pick<SafetyIoSetting, 'actionEnum' | 'actionName'>

const UNASSIGNED = { actionEnum: SafetyInput.unassigned, actionName: 'input_unassigned' }

export const isAssigned = (inputs: Inputs, action: number) =>
  inputs.some(({ actionEnum }) => actionEnum === action)

export const isAutoModeAction = ({ actionEnum }: SafetyAction) =>
  actionEnum === SafetyInput.autoSafeguardStop || actionEnum === SafetyInput.autoSafeguardReset

/** The actions of automatic mode need one: an input, or the pendant's button unless that guides by hand. */
export const hasEnablingDevice = (inputs: Inputs, isButtonForHandGuide: boolean) =>
  !isButtonForHandGuide || isAssigned(inputs, SafetyInput.enablingDevice)

export const withoutAutoModeActions = (inputs: Inputs) =>
  inputs.map((input) => (isAutoModeAction(input) ? { ...input, ...UNASSIGNED } : input))

export const withAction = (signals: Inputs, ioNum: number, action: SafetyAction) =>
  signals.map((signal) =>
    signal.ioNum === ioNum
      ? { ...signal, actionEnum: action.actionEnum, actionName: action.actionName }
      : signal,
  )

/** The actions of automatic mode go with the last input that is an enabling device. */
export function withInputAction(inputs: Inputs, ioNum: number, action: SafetyAction) {
  const next = withAction(inputs, ioNum, action)
  const [had, has] = [inputs, next].map((all) => isAssigned(all, SafetyInput.enablingDevice))
  return had && !has ? withoutAutoModeActions(next) : next
}
