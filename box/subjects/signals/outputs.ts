/*
 * Sets outputs and registers for SDK programs and answers 0 when a value was written, -1 when it
 * was refused. Pins are looked up in the signal table and checked with `canHave`. Registers go to
 * their cells directly, with only their number checked against a count.
 */
import type { IoKind } from '@/shared/wire/io'
import type { Box } from '../../box'
import type { SdkCalls } from '../../subject'
import { signalsOfKind } from './channels'
import { terminalsOf } from './pins'
import { bitOfRegister, boolRegister, wordRegister } from './registers'
import { canHave } from './table'

const WORD_REGISTERS = 384

/** The SDK's calls that set an output or a register. They answer -1 for one that doesn't exist, or a value that it can't have. */
export function outputCalls(box: Box): SdkCalls {
  // `write` runs only for a whole index from 0 to `count - 1`: of 64 registers, 63 is the last one
  // taken.
  function attempt(index: number, count: number, write: () => void) {
    if (!Number.isInteger(index) || index < 0 || index >= count) return -1
    write()
    return 0
  }
  const pin = (kind: IoKind) => async (index: number, value: number | boolean) => {
    // The match is by the signal's `index`, not by the number in its name: on a box with rows of
    // eight, index 8 is CO10.
    const output = signalsOfKind(box, kind).find((one) => one.index === index)
    if (!output || !canHave(output, Number(value))) return -1
    // This pin is in the list of outputs, so the search above finds it, but it works as an input.
    if (output.defaultName === terminalsOf(box.options).turnedPin) return -1
    output.write(Number(value))
    return 0
  }

  return {
    getIoControl: {
      setDigitalOutput: pin('digitalOutput'),
      setStandardDigitalOutput: pin('digitalOutput'),
      setConfigurableDigitalOutput: pin('safetyOutput'),
      setStandardAnalogOutput: pin('analogOutput'),
      setToolDigitalOutput: pin('toolDigitalOutput'),
    },
    getRegisterControl: {
      // All 64 can be set, though only the first 8 are signals with a name.
      setBoolOutput: async (index, isOn) =>
        attempt(index, 64, () => boolRegister(box, 'output', index).write(Number(isOn))),
      // The cell keeps the low 16 bits, so -1 is stored as 65535.
      setInt16Register: async (register, value) =>
        attempt(register, WORD_REGISTERS, () => wordRegister(box, register).write(value)),
      // The other bits of the word stay: setting bit 3 of a word that holds 1 gives 9.
      setInt16RegisterBit: async (register, bit, isOn) =>
        attempt(register, WORD_REGISTERS, () =>
          bitOfRegister(box, register, bit).write(Number(isOn)),
        ),
    },
  }
}
