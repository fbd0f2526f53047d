import { isBlank, isRecord } from '@/shared/wire/shape'

/**
 * How the page wants what one part of `Answers` says, by its name:
 * 's' a text, 'w' a word of a few, 'e' the empty text, 'n' a number, 'b' a flag, '[s' a list of texts, '3' the record at
 * that place, '(3' a list with the fields of that record in its places, '|s|[s|3' one of those, '?s' a text or nothing,
 * '-s' a text or null, '~s' a text, null or missing, '*' anything, '.' only that it was said.
 */
export interface Forms {
  forms: Record<string, string>
  /** The forms of their fields; '*' stands for those that have other names. */
  records: Record<string, string>[]
}

const WORDS = new Map<unknown, boolean>([
  ['true', true],
  ['True', true],
  ['false', false],
  ['False', false],
])
const FLAGS = new Map([...WORDS, [1, true], ['1', true], [0, false], ['0', false]])

export const isNothing = (value: unknown) => value === undefined || value === null || value === ''

/**
 * Brings what `name` says into the page's form: digits into a number, a single entry into a list, and nothing, be it
 * null or missing, into an empty text, list or record, or a plain "no". A number that isn't told stays unknown. What
 * can't be read or isn't known here stays as it came. Records are changed in place.
 */
export function inForm({ forms, records }: Forms, name: string, told: unknown) {
  if (!Object.hasOwn(forms, name)) return told
  return read(told, forms[name])

  function read(value: unknown, form: string): unknown {
    switch (form[0]) {
      case '*':
        return value
      case '.':
        return undefined
      case '?':
        return isNone(value, form.slice(1)) ? undefined : read(value, form.slice(1))
      case '~':
        return value === undefined ? undefined : read(value, `-${form.slice(1)}`)
      case '-':
        return isNone(value, form.slice(1)) ? null : read(value, form.slice(1))
      case 's':
      case 'e':
        return typeof value === 'number' || value === true ? String(value) : value || ''
      case 'w':
        return typeof value === 'number' ? String(value) : (value ?? undefined)
      case 'n':
        return isNothing(value) ? undefined : asNumber(value)
      case 'b':
        return isNothing(value) ? false : (FLAGS.get(value) ?? value)
      case '|':
        return readOneOf(value, form.slice(1).split('|'))
      case '(':
        if (Array.isArray(value)) readFields(value as never, records[Number(form.slice(1))])
        return value
      case '[':
        return entriesOf(value, form.slice(1)).map((entry) =>
          entry === false && form === '[s' ? 'false' : read(entry, form.slice(1)),
        )
      default:
        return asRecord(value, records[Number(form)])
    }
  }

  /** What arrives tells which form it has; nothing has the first one. Digits stay a text where that will do. */
  function readOneOf(value: unknown, forms: string[]) {
    const kinds = forms.filter(isPlace).map((place) => records[Number(place)])
    if (isRecord(value) && kinds.length) return asRecord(value, nearest(value, kinds))
    const list = forms.find((form) => form[0] === '[')
    if (list && Object(value) === value) return read(value, list)
    if (isNothing(value)) return read(value, forms[0])
    if (typeof value !== 'string') return value
    const flag = forms.includes('b') ? WORDS.get(value) : undefined
    return flag ?? (/[sw]/.test(forms[0]) ? value : asNumber(value))
  }

  /** The kind of record that has most of its fields there. */
  function nearest(value: Record<string, unknown>, kinds: Record<string, string>[]) {
    const lacks = (kind: Record<string, string>) =>
      Object.keys(value).filter((key) => !(key in kind)).length
    return kinds.reduce((best, kind) => (lacks(kind) < lacks(best) ? kind : best))
  }

  function asRecord(value: unknown, fields: Record<string, string>) {
    const record = !value || isEmptyList(value) ? {} : value
    if (!isRecord(record)) return value
    readFields(record, fields)
    if (fields['*'])
      for (const key in record) if (!(key in fields)) readField(record, key, fields['*'])
    return record
  }

  function readFields(record: Record<string, unknown>, fields: Record<string, string>) {
    for (const key in fields) if (key !== '*') readField(record, key, fields[key])
  }

  /** What is unknown is left out, so that a default of its reader stands. */
  function readField(record: Record<string, unknown>, key: string, form: string) {
    const now = read(record[key], form)
    if (now === record[key]) return
    if (now === undefined) delete record[key]
    else record[key] = now
  }
}

const isPlace = (form: string) => /^\d/.test(form)

/** Whether a record is due of which something must be told, and nothing was. */
export function lacksRecord({ forms, records }: Forms, name: string, told: unknown) {
  const form = forms[name] ?? ''
  if (!isPlace(form) || !isNone(told, form)) return false
  return Object.entries(records[Number(form)]).some(
    ([field, one]) => field !== '*' && !/^[?~-]/.test(one),
  )
}

/** '' is a text as well, and false a number. A record that says nothing is none. */
const isNone = (value: unknown, form: string) =>
  isPlace(form)
    ? !value || isBlank(value) || isEmptyList(value)
    : value === false
      ? form[0] === '['
      : isNothing(value) && !(value === '' && /^\|?[swe*]/.test(form))

/** Digits, or a flag. Anything else stays as it is. */
export const asNumber = (value: unknown) =>
  typeof value === 'boolean' ||
  (typeof value === 'string' && !!value.trim() && isFinite(Number(value)))
    ? Number(value)
    : value

const isEmptyList = (value: unknown) => Array.isArray(value) && !value.length

/** A record that says nothing is no entry. A list of numbers may be the only one among lists. */
function entriesOf(value: unknown, form: string): unknown[] {
  const isTold = (entry: unknown) => !!entry && !isBlank(entry)
  if (!Array.isArray(value)) return isTold(value) || (value === 0 && form === 'n') ? [value] : []
  if (form[0] === '[' && value.length && !value.some(Array.isArray)) return [value]
  return /^[\d|]+$/.test(form) ? value.filter(isTold) : value
}
