/** Masks of I/O have 64 bits: they travel as decimal text, from a host as a number. */
export function bitsOf(mask: string | number | null | undefined) {
  const bits = BigInt(mask || 0)
  return Array.from({ length: 64 }, (_, i) => (bits >> BigInt(i)) % 2n !== 0n)
}

/** A 32-bit float as two signed 16-bit words, the high one first. */
export function floatToRegisterPair(value: number): [high: number, low: number] {
  const view = new DataView(new ArrayBuffer(4))
  view.setFloat32(0, value)
  return [view.getInt16(0), view.getInt16(2)]
}

/** The reverse. A word may be signed or not; one that is no number counts 0. */
export function registerPairToFloat(high: number, low: number) {
  const view = new DataView(new ArrayBuffer(4))
  view.setUint16(0, high)
  view.setUint16(2, low)
  return view.getFloat32(0)
}
