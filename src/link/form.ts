import { isBlank, isRecord } from '@/shared/wire/shape'

/**
 * How the page wants what one part of `Answers` says, by its name:
 * 's' a text, 'n' a number, 'b' a flag, 'd' either of the two, 'w' a word of a few or what has several forms,
 * '[s' a list of texts, '3' the record at that place, '?s' a text or nothing, '-s' a text or null,
 * '*' anything, '.' only that it was said.
 */
export interface Forms {
  forms: Record<string, string>
  /** The forms of their fields; '*' stands for those that have other names. */
  records: Record<string, string>[]
}

const FLAGS = new Map<unknown, boolean>([
  ...[1, '1', 'true', 'True'].map((yes) => [yes, true] as const),
  ...[0, '0', 'false', 'False'].map((no) => [no, false] as const),
])

const isNothing = (value: unknown) => value === undefined || value === null || value === ''

/**
 * Brings what `name` says into the page's form: digits into a number, a single entry into a list, and nothing, be it
 * null or missing, into an empty text, list or record, or a plain "no". A number that isn't told stays unknown, as does a
 * flag of a record. What can't be read or isn't known here stays as it came. Records are changed in place.
 */
export function inForm({ forms, records }: Forms, name: string, told: unknown) {
  if (!Object.hasOwn(forms, name)) return told
  const isUnsaid = forms[name] === 'b' && isNothing(told)
  return isUnsaid ? false : read(told, forms[name])

  function read(value: unknown, form: string): unknown {
    switch (form[0]) {
      case '*':
        return value
      case '.':
        return undefined
      case '?':
        return isNone(value, form[1]) ? undefined : read(value, form.slice(1))
      case '-':
        return isNone(value, form[1]) ? null : read(value, form.slice(1))
      case 's':
        return typeof value === 'number' ? String(value) : value || ''
      case 'w':
        return value ?? undefined
      case 'd':
        return isNothing(value) || typeof value === 'boolean'
          ? (value ?? undefined)
          : asNumber(value)
      case 'n':
        return isNothing(value) ? undefined : asNumber(value)
      case 'b':
        return isNothing(value) ? undefined : (FLAGS.get(value) ?? value)
      case '[':
        return entriesOf(value, form[1]).map((entry) => read(entry, form.slice(1)))
      default:
        return asRecord(value, records[Number(form)])
    }
  }

  function asRecord(value: unknown, fields: Record<string, string>) {
    const record = !value || isEmptyList(value) ? {} : value
    if (!isRecord(record)) return value
    const others = fields['*'] ? Object.keys(record).filter((key) => !(key in fields)) : []
    for (const key of [...Object.keys(fields), ...others]) {
      if (key === '*') continue
      const now = read(record[key], fields[key] ?? fields['*'])
      if (now !== record[key]) record[key] = now
    }
    return record
  }
}

/** '' is a text as well, and false a number. */
const isNone = (value: unknown, kind: string) =>
  value === false
    ? !/[swbdn*]/.test(kind)
    : isNothing(value) && !(value === '' && /[sw*]/.test(kind))

/** Digits, or a flag. Anything else stays as it is. */
export const asNumber = (value: unknown) =>
  typeof value === 'boolean' || (typeof value === 'string' && value && isFinite(Number(value)))
    ? Number(value)
    : value

const isEmptyList = (value: unknown) => Array.isArray(value) && !value.length

/** A record that says nothing is no entry. */
function entriesOf(value: unknown, kind: string): unknown[] {
  const isTold = (entry: unknown) => !!entry && !isBlank(entry)
  if (!Array.isArray(value)) return isTold(value) ? [value] : []
  return /\d/.test(kind) ? value.filter(isTold) : value
}
