import { toFixed } from '@/shared/formats/format'
import { clamp, roundTo } from '@/shared/formats/numbers'

export type Range = readonly [min: number, max: number]

export const spanOf = ([min, max]: Range) => max - min

/** From 0 until the samples fill it; then it ends with the last one. */
export const timeWindow = (last: number, span: number): Range =>
  last < span ? [0, span] : [last - span, last]

export const divisions = (range: Range, parts: number) =>
  Array.from({ length: parts + 1 }, (_, part) => range[0] + (part * spanOf(range)) / parts)

export const timeLabel = (time: number, span: number) => `${toFixed(time, span < 10 ? 2 : 0)}s`
export const valueLabel = (value: number) => String(roundTo(value, 2) || 0)

/** By a share of its own span. */
export const shifted = (range: Range, share: number): Range => [
  range[0] + share * spanOf(range),
  range[1] + share * spanOf(range),
]

const [NARROWEST, WIDEST] = [0.06, 1e5]

/** About its middle; a factor above 1 shows more. */
export function zoomed(range: Range, factor: number): Range {
  const half = clamp(spanOf(range) * factor, NARROWEST, WIDEST) / 2
  const middle = (range[0] + range[1]) / 2
  return [middle - half, middle + half]
}
