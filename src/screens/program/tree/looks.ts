import { findAll } from '@/kit/script/find'
import type { Row } from '@/program/editor'

const isLast = ({ index, siblings }: Row) => index === siblings.length - 1

/** The lines left of a row, one for each level above it: what passes by, and last how the row itself hangs on. */
export function connectorsOf(row: Row) {
  const lines: ('none' | 'passes' | 'forks' | 'ends')[] = []
  if (row.parent) lines.push(isLast(row) ? 'ends' : 'forks')
  for (let at = row.parent; at?.parent; at = at.parent)
    lines.unshift(isLast(at) ? 'none' : 'passes')
  return lines
}

/** The pieces of a title: every second one is a match. */
export function splitAtMatches(title: string, text: string, mindsCase: boolean) {
  const cuts = findAll(title, text, mindsCase).flatMap(({ from, to }) => [from, to])
  return [0, ...cuts].map((from, place) => title.slice(from, cuts[place]))
}
