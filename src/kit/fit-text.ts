export type Fit = 'plain' | 'smaller' | 'wrapped'

/** `full` is the width of the text in its plain size, `factor` what it may shrink to. */
export function fitOf(full: number, shown: number, factor: number): Fit {
  if (factor * full - 1 > shown) return 'wrapped'
  return full > shown ? 'smaller' : 'plain'
}
