/*
 * Offers two output signals, a digital one and an integer register, whose values sit in a live
 * array, so that a signal's index is also its slot there.
 */
import { IoType } from '@/shared/robot/constants'
import { subject } from '../subject'

declare module '../subject' {
  interface LiveState {
    modbusOutputs: number[]
  }
}

const OUTPUTS = [
  { defaultName: 'Modbus_0', type: IoType.DIGITAL, view: 'Digital' },
  { defaultName: 'Modbus_1', type: IoType.INTEGER, view: 'Integer Register' },
]

// A coil and a register of a device that always answers.
export default subject({
  live: () => ({ modbusOutputs: OUTPUTS.map(() => 0) }),
  signals: ({ modbusOutputs }) =>
    OUTPUTS.map((output, index) => ({
      ...output,
      side: 'output',
      interfaceType: 5,
      index,
      read: () => modbusOutputs[index],
      // `void` discards the result of the assignment, so a write gives nothing back.
      write: (value) => void (modbusOutputs[index] = value),
    })),
})
