import type { Value } from './rows'

/**
 * Goes over the text once, so a value that holds "%2" stays as it is.
 * A mark that stands twice is filled twice only where the text means it so.
 */
export function fill(text: string, values: Value[], mayRepeat = false) {
  if (!values.length) return text
  const filled = new Set<string>()
  return text.replace(/%(\d+)/g, (mark, place) => {
    const value = values[place - 1]
    if (value === undefined || (filled.has(mark) && !mayRepeat)) return mark
    filled.add(mark)
    return String(value)
  })
}

/** The controller marks the places of its values with "{}", the rows number them. */
export function numberMarks(text: string, count: number) {
  let place = 0
  return text.replace(/\{\}/g, (mark) => (place < count ? `%${++place}` : mark))
}
