/** Which serial numbers are to be recorded. */
export interface MissingNumbers {
  arm: boolean
  controlBox: boolean
}

/** Leads the operator through recording them. True: it was finished, they may be other ones now. */
export async function commission(_missing: MissingNumbers) {
  return false
}
