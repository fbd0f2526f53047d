import { t } from '@/texts'
import { caretAtEnd, erase, insert, type Entry } from './edit'

/** What a number must be like. The bounds are in the unit that is typed. */
export interface NumberRules {
  /** A single bound is only shown. */
  min?: number
  max?: number
  onlyInteger?: boolean
  onlyPositive?: boolean
  /** Even numbers only, together with `onlyInteger`. */
  onlyDouble?: boolean
  /** An emptied entry changes nothing, where it would count as 0. */
  ignoresEmpty?: boolean
  /** Of the digits only 0 and 1. */
  binaryMode?: boolean
  binaryMaxLength?: number
  /** Gives what else is wrong with a number. */
  check?: (number: number) => string | undefined
}

/** The keys that do nothing. */
export const disabledKeys = ({ onlyInteger, onlyPositive, binaryMode }: NumberRules) => [
  ...(binaryMode ? '23456789.' : ''),
  ...(onlyInteger ? '.' : ''),
  ...(onlyPositive ? ['sign'] : []),
]

const binaryLength = ({ binaryMaxLength = 16 }: NumberRules) => binaryMaxLength

/** What a key makes of the number. */
export function pressNumber(entry: Entry, key: string, rules: NumberRules): Entry {
  if (key === 'delete') return erase(entry)
  if (key === 'clear') return caretAtEnd('')
  if (key === 'sign') return flipSign(entry)
  const kept = insert(entry, '').text // what is selected is typed over
  const isFull = rules.binaryMode && kept.length >= binaryLength(rules)
  return isFull || (key === '.' && kept.includes('.')) ? entry : insert(entry, key)
}

function flipSign({ text, from, to }: Entry): Entry {
  const flipped = text.includes('-') ? text.replace(/.*?-/, '') : `-${text}`
  const moved = (place: number) => Math.max(0, place + flipped.length - text.length)
  return { text: flipped, from: moved(from), to: moved(to) }
}

/** What is wrong with a number, in words. An empty one counts as 0. A physical keyboard has all keys. */
export function numberFault(text: string, rules: NumberRules) {
  const { min, max, onlyInteger, onlyPositive, onlyDouble, binaryMode, check } = rules
  const number = Number(text)
  if (binaryMode && (/[^01]/.test(text) || text.length > binaryLength(rules)))
    return t('Please enter at most %1 digits, each 0 or 1', binaryLength(rules))
  if (onlyInteger && number % 1) return t('Please enter a whole number')
  if (onlyPositive && number < 0) return t('Please enter a number without a sign')
  if (min !== undefined && max !== undefined && (number < min || number > max))
    return t('Error: The value is between %1 and %2。', min, max)
  if (onlyInteger && onlyDouble && text && number % 2 !== 0) return t('Please enter an even number')
  return check?.(number)
}
