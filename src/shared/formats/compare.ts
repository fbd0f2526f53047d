const { compare } = new Intl.Collator(undefined, { numeric: true })

/** Numbers by their value, texts as people count: "P2" before "P10". */
export const compareCells = (a: unknown, b: unknown) =>
  typeof a === 'number' && typeof b === 'number' ? a - b : compare(String(a), String(b))
