import { computed, shallowRef } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { useModbus } from '@/link/fieldbus/modbus'
import { solved } from '@/link/motion/solve'
import { isInTime, listen, nextInTime } from '@/link/sdk/topics'
import { bitsOf } from '@/shared/formats/bits'
import type { ConveyorSignalInput } from '@/shared/wire/conveyors'
import { InterfaceType } from '@/shared/wire/io-setup'
import { state } from '@/store'

const INTERVAL = 300 // ms
const LOGGED = 5 // every so many counts
const MASKS: Partial<
  Record<number, 'standard_digital_input_bits' | 'configurable_digital_input_bits'>
> = {
  [InterfaceType.standard]: 'standard_digital_input_bits',
  [InterfaceType.configurable]: 'configurable_digital_input_bits',
}

/** The count of now. Nothing when none comes in time, which was told. */
export const askCount = async () =>
  (await solved('enc_tick_count', () => nextInTime('enc_tick_count', INTERVAL)))?.[0]

/** Whether the counts that are shown, and the edges that are seen, are those of now. */
export const isCountInTime = () => isInTime('enc_tick_count')

/** Not set while the controller is away. It is heard on the Move screen too, for who asks when he comes back. */
export function useEncoderCount() {
  const last = shallowRef<number>()
  let heard = 0
  function hear([first]: number[]) {
    last.value = first
    if (++heard % LOGGED === 0) writeLog(`Conveyor enc_tick_count : ${first}`)
  }
  useScope().own(() => listen('enc_tick_count', hear, INTERVAL), { whileHidden: true })
  return computed(() => (state.ipConnect.controlWsRes ? last.value : undefined))
}

/** Whether the input is high. Not set while that isn't known. */
export function useLevel(inputOf: () => ConveyorSignalInput | undefined) {
  const modbus = useModbus()
  return computed(() => {
    const input = inputOf()
    if (!input) return undefined
    if (input.interfaceType === InterfaceType.modbus) {
      const signal = modbus.stateOf(input.name)
      return signal && signal.value !== 0
    }
    const topic = MASKS[input.interfaceType]
    const mask = topic && state.data.ioData[topic]
    return mask ? bitsOf(mask)[input.index] : undefined
  })
}
