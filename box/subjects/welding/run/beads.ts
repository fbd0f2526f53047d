import { isSame } from '@/program/model/fields'
import type { IntermittentValues } from '@/shared/wire/welding-crafts'
import type { Piece, Span } from './stretch'

const TOUCHING = 1e-6 // m
const SHORTEST_PITCH = 0.001 // m: a finer one is welded through

function stitches({ from, to }: Span, values: IntermittentValues): Span[] {
  const { intermittent_weld_length: weld, intermittent_non_weld_length: gap } = values
  const [length, pitch] = [to - from, weld + gap]
  const hasGaps = values.is_intermittent_welding && weld > 0 && gap > 0 && pitch >= SHORTEST_PITCH
  if (!hasGaps || length <= weld) return [{ from, to }]

  // Around the centre only whole stitches are laid; from the start the last one is cut short.
  const isCentred = values.intermittent_mode === 0
  const count = isCentred
    ? Math.floor((length + gap + TOUCHING) / pitch)
    : Math.ceil((length - TOUCHING) / pitch)
  const first = isCentred ? from + Math.max(0, length + gap - count * pitch) / 2 : from
  return Array.from({ length: count }, (_, index) => {
    const start = first + index * pitch
    return { from: start, to: Math.min(to, start + weld) }
  })
}

function merged<One extends Span>(spans: One[], belong: (a: One, b: One) => boolean) {
  const all: One[] = []
  for (const span of spans) {
    const last = all.at(-1)
    if (last && belong(last, span)) last.to = span.to
    else all.push({ ...span })
  }
  return all
}

/** Where the arc burns. The stitches of a craft go on across its nodes. */
export function beadsOf(pieces: Piece[]): Span[] {
  const byCraft = merged(pieces, (a, b) => isSame(a.craft, b.craft))
  const beads = byCraft.flatMap((span) => stitches(span, span.craft.motion))
  return merged(beads, (a, b) => b.from - a.to < TOUCHING)
}
