import type { DescriptionLine } from '@/shared/robot/io-actions/inputs'
import { tr } from '@/texts'
import type { Side } from './rows'

/** A line of the help, translated, with its key words in bold. */
export const emphasised = ([text, ...words]: DescriptionLine) =>
  tr(text, ...words.map((word) => `<b>${tr(word)}</b>`))

/** What a trigger means, and then what it means with each wiring. */
export const TRIGGERS: Partial<Record<string, string[]>> = {
  'logic high': [
    'Logic high: the high level state in digital signals.',
    'In NPN, when a digitcal I/O port is in logic high, the output is in a conducting state, with voltage is close to ground voltage (e.g., 0V).',
    'In PNP, when a digitcal I/O port is in logic high, the output is in a conducting state, with voltage is close to the power supply voltage (e.g., 24V).',
  ],
  'logic low': [
    'Logic low: the low level state in digital signals.',
    'In NPN, when a digitcal I/O port is in logic low, the output is in a cut-off state, with no voltage output.',
    'In PNP, when a digitcal I/O port is in logic low, the output is in a cut-off state, with no voltage output.',
  ],
  'rising edge': ['Rising edge: the transition edge from logic low to logic high.'],
  'falling edge': ['Falling edge: the transition edge from logic high to logic low.'],
}

/** The help on wiring, by the titles of its sections. */
export const WIRING: Record<Side, Record<string, DescriptionLine[]>> = {
  input: {
    'PNP wiring': [
      ['The COM pin of the digital input is connected to the power (24V).'],
      [
        'When the input pin of the signal is connected to the power line (24V), the signal is triggered (set to %1).',
        'logic high',
      ],
    ],
    'NPN wiring': [
      ['The COM pin of the digital input has connected to the ground (0V).'],
      [
        'When the input pin of the signal is connected to the ground (0V), the signal is triggered (set to %1).',
        'logic high',
      ],
    ],
  },
  output: {
    'PNP wiring': [
      ['The COM pin of the digital output is connected to the power line(24V).'],
      [
        'When the signal is triggered (set to %1), the output pin of the signal will be conncted to the power line (24V) and outputs a %2.',
        'logic high',
        'high level',
      ],
    ],
    'NPN wiring': [
      ['The COM pin of the digital output is connected to the ground (0V).'],
      [
        'When the signal is triggered (set to %1), the output pin of the signal will be conncted to the ground (0V) and outputs a %2.',
        'logic high',
        'low level',
      ],
    ],
  },
}
