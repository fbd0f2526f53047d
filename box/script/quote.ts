import { KEYWORDS } from '@/shared/program/expression'

/** Lua that is written as it stands. All else that reaches a script is data, and is quoted. */
export class Code {
  constructor(private text: string) {}

  toString() {
    return this.text
  }
}

const ESCAPES: Record<string, string | undefined> = { '\\': '\\\\', '\n': '\\n' }
const escaped = (sign: string) =>
  ESCAPES[sign] ?? `\\${String(sign.charCodeAt(0)).padStart(3, '0')}`

/**
 * Pages search a script for labels and for the markers of embedded scripts, so no text looks like one of those, and none
 * holds a double quote.
 */
export const quote = (text: string) =>
  `"${text.replace(/["\\]|[^ -~\u0080-\uffff]|\((?<=setLabel\s*\()|-(?=subscript)/g, escaped)}"`

/** A value as Lua. */
export function literal(value: unknown): string {
  if (value instanceof Code || typeof value === 'boolean') return String(value)
  if (typeof value === 'string') return quote(value)
  if (Array.isArray(value)) return `{ ${value.map(literal).join(', ')} }`
  if (value && typeof value === 'object') {
    const fields = Object.entries(value).filter(([, one]) => one !== undefined)
    const keyOf = (key: string) =>
      /^[a-z]\w*$/i.test(key) && !KEYWORDS.has(key) ? key : `[${quote(key)}]`
    return `{ ${fields.map(([key, one]) => `${keyOf(key)} = ${literal(one)}`).join(', ')} }`
  }
  return Number.isFinite(value) ? String(value) : 'nil'
}

export const callOf = (name: string, ...args: unknown[]) =>
  new Code(`${name}(${args.map(literal).join(', ')})`)
