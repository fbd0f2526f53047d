import type { Box } from '../../box'
import type { SdkCalls } from '../../subject'
import { bitOfRegister, boolRegister, wordRegister } from './registers'

const WORD_REGISTERS = 384

/** The SDK's calls that set an output or a register. They answer -1 for one that doesn't exist. */
export function outputCalls(box: Box): SdkCalls {
  function attempt(index: number, count: number, write: () => void) {
    if (!Number.isInteger(index) || index < 0 || index >= count) return -1
    write()
    return 0
  }
  const pin = (group: 'standard' | 'tool', count: number) => async (index: number, isOn: boolean) =>
    attempt(index, count, () => box.io.write(group, 'output', index, isOn))

  return {
    getIoControl: { setDigitalOutput: pin('standard', 16), setToolDigitalOutput: pin('tool', 4) },
    getRegisterControl: {
      setBoolOutput: async (index, isOn) =>
        attempt(index, 64, () => boolRegister(box, 'output', index).write(Number(isOn))),
      setInt16Register: async (register, value) =>
        attempt(register, WORD_REGISTERS, () => wordRegister(box, register).write(value)),
      setInt16RegisterBit: async (register, bit, isOn) =>
        attempt(register, WORD_REGISTERS, () =>
          bitOfRegister(box, register, bit).write(Number(isOn)),
        ),
    },
  }
}
