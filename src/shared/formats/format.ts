/** Like the platform's, but a joint at rest does not flicker between "-0.00" and "0.00". */
export function toFixed(value: number, digits = 2) {
  const text = value.toFixed(digits)
  return Number(text) === 0 ? text.replace('-', '') : text
}

type Shown = number | string | null | undefined

/** For values that may be missing: "nil", "NaN" or a blank then stand for the number. */
export function filterNumToFixed(value: Shown, digits = 2) {
  if (value === undefined || value === null || value === 'nil') return 'nil'
  if (value === '') return ' '
  return toFixed(Number(value), digits)
}

/** Like `filterNumToFixed`, without zeros at the end. */
export const filterNumToFixedNum = (value: Shown) => filterNumToFixed(value).replace(/\.?0+$/, '')

/** A number that arrives as text, perhaps in quotes; cut, not rounded, after six digits. */
export function filterWaypointNum(value: number | string) {
  const number = Number(String(value).replace(/['"]/g, ''))
  return Number(number.toFixed(12).replace(/(\.\d{6})\d+/, '$1')) + 0 // never -0
}

export const filterPassword = (password: string | undefined) =>
  '*'.repeat([...(password ?? '')].length)

/** `digitalInput` becomes "Digital Input". */
export const camelCaseToTitle = (name: string) =>
  name
    .replace(/[A-Z]/g, ' $&')
    .trim()
    .replace(/^./, (first) => first.toUpperCase())
