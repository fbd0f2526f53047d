import type { BackendLogEntry } from '@/shared/wire/log'
import { nameText, tr } from '@/texts'

/** What an entry says, in the operator's language, behind its code if it has one. */
export function entryText({ msg, args, code }: BackendLogEntry) {
  const text = tr(msg ?? '', ...argumentsOf(args).map(nameText))
  return code && Number(code) !== 0 ? `[${code}] ${text}` : text
}

/** Commas part the arguments; a backslash keeps what follows it. An empty end is no argument. */
export function argumentsOf(args: BackendLogEntry['args'] = []) {
  if (typeof args !== 'string') return args
  const parts = ['']
  for (const [piece, kept] of args.matchAll(/\\([^]?)|[^]/g)) {
    if (piece === ',') parts.push('')
    else parts[parts.length - 1] += kept ?? piece
  }
  if (!parts.at(-1)) parts.pop()
  return parts
}
