import { clamp } from '@/shared/formats/numbers'

export interface Range {
  min: number
  max: number
  step: number
}

/** The nearest step, counted from `min`; the upper end is reached even where it is no step. */
export function snap(value: number, { min, max, step }: Range) {
  if (value >= max) return max
  const stepped = min + Math.round((value - min) / step) * step
  return clamp(Number(stepped.toFixed(10)), min, max)
}
