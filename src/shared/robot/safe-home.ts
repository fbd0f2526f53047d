import type { SafetyIoSetting } from '../wire/installation'

/** The names of the outputs that tell of the safe home, as one text. */
export const safeHomeOutputs = (outputs: readonly SafetyIoSetting[], action: unknown) =>
  outputs
    .filter(({ actionEnum }) => actionEnum === action)
    .map(({ ioName }) => ioName)
    .join(',')
