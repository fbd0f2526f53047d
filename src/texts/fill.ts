import type { Value } from './rows'

/** Goes over the text once, so a value that holds "%2" stays as it is. */
export function fill(text: string, values: Value[], isRepeated = false) {
  const filled = new Set<string>()
  return text.replace(/%(\d+)/g, (mark, place) => {
    const value = values[place - 1]
    if (value === undefined || (filled.has(mark) && !isRepeated)) return mark
    filled.add(mark)
    return String(value)
  })
}

/** The controller marks the places of its values with "{}", the rows number them. */
export function numberMarks(text: string, count: number) {
  let place = 0
  return text.replace(/\{\}/g, (mark) => (place < count ? `%${++place}` : mark))
}
