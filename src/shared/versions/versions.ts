/** "1.33.9-rc1" reads as 1, 33, 9. */
const partsOf = (version: string) => version.split('.').map((part) => parseInt(part, 10) || 0)

/** 1 when `a` is the later one, -1 when `b` is, 0 when they are equal. */
export function compareVersion(a: string, b: string) {
  const [left, right] = [partsOf(a), partsOf(b)]
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0)
    if (difference) return Math.sign(difference)
  }
  return 0
}

export const versionGte = (a: string | undefined, b: string) => !!a && compareVersion(a, b) >= 0

/**
 * Fixes land on several branches at once, so a feature has a pattern for each: "1.33.9" means that patch or a later
 * one of 1.33, "1.42.0" means that version or any later one.
 */
export const checkVersion = (version: string, ...patterns: readonly string[]) =>
  patterns.some((pattern) => {
    if (compareVersion(version, pattern) < 0) return false
    const parts = partsOf(version)
    const branch = partsOf(pattern)
    return branch.pop() === 0 || branch.every((part, i) => part === (parts[i] ?? 0))
  })

/** 1001000 is v1.1.0 */
export function formatVersionCode(code: number | string) {
  const number = Number(code)
  const parts = [number / 1_000_000, (number % 1_000_000) / 1000, number % 1000]
  return `v${parts.map(Math.trunc).join('.')}`
}
