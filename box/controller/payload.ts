import { arraysAlmostEqual } from '@/shared/formats/numbers'
import type { PayloadEntry } from '@/shared/wire/payloads'
import type { Load } from './sensors'

/** What the controller was told that the arm carries. */
export interface Payload extends Load {
  /** Of the installation's entry that it came from. */
  name?: string
  /** Of the welding torch that it came from. */
  torch?: string
  aom: number[]
  inertia: number[]
}

export const NO_PAYLOAD: Payload = {
  mass: 0,
  cog: [0, 0, 0],
  aom: [0, 0, 0],
  inertia: [0, 0, 0, 0, 0, 0],
}

export function payloadOf(entry: Omit<PayloadEntry, 'isDefault'>): Payload {
  const { name, mass, cog, aom = NO_PAYLOAD.aom, inertiaMatrix = NO_PAYLOAD.inertia } = entry
  return { name, mass, cog, aom, inertia: inertiaMatrix }
}

export const isSameLoad = (a: Load, b: Load) =>
  a.mass === b.mass && arraysAlmostEqual(a.cog, b.cog, 0)
