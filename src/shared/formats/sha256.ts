/**
 * Computes SHA-256 synchronously in plain JavaScript. The tables are derived once, on loading: the
 * 64 primes below 312 give the round constants from their cube roots, and the first eight give the
 * starting state from their square roots. `sha256` then pads the UTF-8 bytes to 64-byte blocks and
 * adds each block's result to the state.
 */
const PRIMES = Array.from({ length: 312 }, (_, n) => n).filter(
  (n) => n > 1 && !Array.from({ length: n - 2 }, (_, d) => d + 2).some((d) => n % d === 0),
)
const fraction = (root: number) => ((root % 1) * 2 ** 32) | 0
const ROUNDS = PRIMES.map((prime) => fraction(Math.cbrt(prime)))
const START = PRIMES.slice(0, 8).map((prime) => fraction(Math.sqrt(prime)))

const turn = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits))

/** In hexadecimal. Pages that came over plain HTTP have no `crypto.subtle`. */
export function sha256(text: string) {
  const bytes = new TextEncoder().encode(text)
  // The 9 are the 0x80 byte and eight bytes of length: 55 bytes still fit one block, 56 need two.
  const blocks = Math.ceil((bytes.length + 9) / 64)
  const padded = new Uint8Array(64 * blocks)
  padded.set(bytes)
  padded[bytes.length] = 0x80
  const words = new DataView(padded.buffer)
  // Only the low half of the 64-bit length is written, which holds for texts below 2 ** 29 bytes.
  words.setUint32(padded.length - 4, 8 * bytes.length)

  // A copy, since the loop changes it and `START` serves every call.
  const hash = [...START]
  for (let block = 0; block < padded.length; block += 64) {
    const w = Array.from({ length: 16 }, (_, i) => words.getInt32(block + 4 * i))
    for (let i = 16; i < 64; i++) {
      const near = turn(w[i - 15], 7) ^ turn(w[i - 15], 18) ^ (w[i - 15] >>> 3)
      const late = turn(w[i - 2], 17) ^ turn(w[i - 2], 19) ^ (w[i - 2] >>> 10)
      w[i] = (w[i - 16] + near + w[i - 7] + late) | 0
    }

    let [a, b, c, d, e, f, g, h] = hash
    for (let i = 0; i < 64; i++) {
      const mixed = turn(e, 6) ^ turn(e, 11) ^ turn(e, 25)
      const first = (h + mixed + ((e & f) ^ (~e & g)) + ROUNDS[i] + w[i]) | 0
      const other = turn(a, 2) ^ turn(a, 13) ^ turn(a, 22)
      const second = (other + ((a & b) ^ (a & c) ^ (b & c))) | 0
      ;[h, g, f, e, d, c, b, a] = [g, f, e, (d + first) | 0, c, b, a, (first + second) | 0]
    }
    for (const [i, word] of [a, b, c, d, e, f, g, h].entries()) hash[i] = (hash[i] + word) | 0
  }
  return hash.map((word) => (word >>> 0).toString(16).padStart(8, '0')).join('')
}
