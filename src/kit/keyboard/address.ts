import { insert, type Entry } from './edit'

/** The four parts of an IPv4 address. */
export const partsOf = (address: string) =>
  Array.from({ length: 4 }, (_, place) => address.split('.')[place] ?? '')

/** Empty when nothing was typed; a single part left out is 0. */
export const addressOf = (parts: readonly string[]) =>
  parts.some(Boolean) ? parts.map((part) => part || '0').join('.') : ''

/** What a digit makes of one part: never more than 255. With three digits it is full. */
export function typeDigit(part: Entry, digit: string): Entry {
  const typed = insert(part, digit)
  return typed.text.length > 3 || Number(typed.text) > 255 ? { ...typed, text: '255' } : typed
}
