import { milliampere, voltage } from '@/shared/formats/units'
import { useNames } from './names'

/** What an analog input is compared with. Call it in `setup`. */
export function useThresholds() {
  const inputs = useNames.analogInput()
  const rangeOf = (name: string) => {
    const input = inputs.value?.find((one) => one.name === name)
    return {
      quantity: input?.vaType === 2 ? milliampere : voltage,
      min: input?.min ?? 0,
      max: input?.max || 10,
    }
  }
  return {
    rangeOf,
    /** What a threshold becomes with another input. One that means something else there begins afresh. */
    followed(threshold: number, start: number, from: string, to: string) {
      const { quantity, min, max } = rangeOf(to)
      const isSameUnit = !from || rangeOf(from).quantity === quantity
      const isKept = to && isSameUnit && threshold >= min && threshold <= max
      return isKept ? threshold : Math.min(Math.max(start, min), max)
    },
  }
}
