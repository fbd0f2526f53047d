/** Where a text stands in a script, letter for letter. */
export function findAll(script: string, text: string, isCaseSensitive = false) {
  if (!text.trim()) return []
  const literal = text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')
  const matches = script.matchAll(new RegExp(literal, isCaseSensitive ? 'g' : 'gi'))
  return Array.from(matches, ({ index, 0: { length } }) => ({ from: index, to: index + length }))
}

/** The first line, counted from 0, that holds a text once its blanks are gone. */
export function findLine(script: string, text: string) {
  const line = script.split('\n').findIndex((line) => line.replace(/\s/g, '').includes(text))
  return line < 0 ? undefined : line
}
