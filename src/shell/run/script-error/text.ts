import { takeApart } from '@/shared/messages/failures'
import { nameText, tr } from '@/texts'

/** Lua names what was wrong: "attempt to call a nil value (global 'grip')". */
const CULPRIT = /^(.+) \((?:global|local|upvalue|field|method|constant) ('.*')\)$/

/** Failures whose second value is a failure again. */
const WITH_CAUSE = ['Seam "{}": {}', 'node {}: {}']

/** What ended a script, in the operator's language. What has no row stays as it came. */
export function scriptErrorText(message: string): string {
  const [, said = message, culprit] = CULPRIT.exec(message) ?? []
  const { text, values } = takeApart(said)
  if (WITH_CAUSE.includes(text)) values[1] = scriptErrorText(values[1])
  const shown = nameText(said) === said ? tr(text, ...values) : nameText(said)
  if (shown === said) return message
  return culprit ? `${shown} (${culprit})` : shown
}
