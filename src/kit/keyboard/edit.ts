/** A text and what is selected in it: the same place twice is a caret. */
export interface Entry {
  text: string
  from: number
  to: number
}

/** What holds an entry on the screen. */
export interface Editor {
  read(): Entry
  edit(change: (entry: Entry) => Entry): void
}

export const caretAtEnd = (text: string): Entry => ({ text, from: text.length, to: text.length })

/** Types over the selection. */
export function insert({ text, from, to }: Entry, added: string): Entry {
  const caret = from + added.length
  return { text: text.slice(0, from) + added + text.slice(to), from: caret, to: caret }
}

/** Removes the selection, or the character before the caret. */
export const erase = (entry: Entry): Entry =>
  insert(entry.from < entry.to ? entry : { ...entry, from: before(entry) }, '')

/** The caret goes on from where the selection begins. */
export function moveLeft(entry: Entry): Entry {
  const caret = before(entry)
  return { ...entry, from: caret, to: caret }
}

export function moveRight({ text, from }: Entry): Entry {
  const [next = ''] = text.slice(from)
  return { text, from: from + next.length, to: from + next.length }
}

// A character can be two units long.
const before = ({ text, from }: Entry) =>
  from - (Array.from(text.slice(0, from)).at(-1) ?? '').length
