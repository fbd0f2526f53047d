import { argumentsOf } from '@/shared/messages/arguments'
import type { BackendLogEntry } from '@/shared/wire/log'
import { nameText, tr } from '@/texts'

/** What an entry says, in the operator's language, behind its code if it has one. */
export function entryText({ msg, args, code }: BackendLogEntry) {
  const text = tr(msg ?? '', ...argumentsOf(args).map(nameText))
  return code && Number(code) !== 0 ? `[${code}] ${text}` : text
}
