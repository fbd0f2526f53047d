const UNITS = 'BKMGT'

/** "12.5 GB", "900M" and "3 KiB" in bytes; 0 for a text without a number. */
export function bytesIn(text: string) {
  const [, number = '0', unit = 'B'] = /(\d+(?:\.\d+)?)\s*([BKMGT])?/i.exec(text) ?? []
  return Number(number) * 1024 ** UNITS.indexOf(unit.toUpperCase())
}

const SMALLEST = 15 // degrees

/** The slices of a ring, in degrees. What is there at all can be seen. */
export function anglesOf(values: readonly number[]) {
  const sum = (some: readonly number[]) => some.reduce((all, one) => all + one, 0)
  const isSmall = (value: number) => value > 0 && (360 * value) / sum(values) < SMALLEST
  const left = 360 - SMALLEST * values.filter(isSmall).length
  const large = sum(values.filter((value) => !isSmall(value)))
  return values.map((value) => (isSmall(value) ? SMALLEST : value && (left * value) / large))
}
