import type { IoChannel } from '@/shared/wire/io'

/** The master board reports the special inputs from this version on. */
export const SPECIAL_INPUTS_FIRMWARE = 1001000

/** Each function with its inputs, and each input with the ways in which boxes spell its pin. */
const FUNCTIONS = [
  { action: 'Remote poweroff', inputs: [['RMTOFF']] },
  { action: 'Remote poweron', inputs: [['RMTON']] },
  {
    action: 'Safeguard Stop',
    inputs: [
      ['SI1', 'SI01'],
      ['SI0', 'SI00'],
    ],
  },
  {
    action: 'Ext-E-Stop',
    inputs: [
      ['EI1', 'EI01'],
      ['EI0', 'EI00'],
    ],
  },
]

/** The functions that the link inputs have a channel for. */
export const specialInputs = (list: readonly IoChannel[]) =>
  FUNCTIONS.map(({ action, inputs }) => ({
    action,
    channels: inputs.flatMap(
      (pins) => list.find(({ defaultName }) => pins.includes(defaultName)) ?? [],
    ),
  })).filter(({ channels }) => channels.length)
