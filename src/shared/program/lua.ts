type Table = Record<string, readonly number[] | string>

/** A record's lists and texts as a Lua table, poses first; other values are left out. */
export function toScriptTable(record: Readonly<Record<string, unknown>>) {
  const leading = ['pose', 'joint', 'tcpOffset', 'feature']
  const others = Object.keys(record).filter((key) => !leading.includes(key))
  const entries = [
    ...leading.map((key) => listEntry(key, record[key])),
    ...others.map((key) => listEntry(key, record[key]) ?? textEntry(key, record[key])),
  ]
  return `{${entries.filter((entry) => entry !== undefined).join(',')}}`
}

const listEntry = (key: string, value: unknown) =>
  Array.isArray(value) ? `${key}={${value.join(',')}}` : undefined

const textEntry = (key: string, value: unknown) =>
  typeof value === 'string' ? `${key}="${value.replace(/[\\"]/g, '\\$&')}"` : undefined

const entry = /(\w+)=(?:\{([^}]*)\}|"((?:\\.|[^"\\])*)")/gs

/** Reads what `toScriptTable` wrote; anything else gives an empty record. */
export function parseScriptTable(text: string) {
  const table: Table = {}
  const [, inner = ''] = /^\{(.*)\}$/s.exec(text.trim()) ?? []
  for (const [, key, list, quoted] of inner.matchAll(entry)) {
    table[key] = quoted === undefined ? numbersOf(list) : quoted.replace(/\\([\\"])/g, '$1')
  }
  return table
}

const numbersOf = (list: string) =>
  list.trim() ? list.split(',').map((piece) => parseFloat(piece) || 0) : []

/** Any value as Lua text, to show it: texts are not escaped. */
export function toScriptLiteral(value: unknown): string {
  if (value === null || value === undefined) return 'nil'
  if (Array.isArray(value)) return `{${value.map(toScriptLiteral).join(',')}}`
  if (typeof value === 'object') {
    const entries = Object.entries(value).map(([key, entry]) => `${key}=${toScriptLiteral(entry)}`)
    return `{${entries.join(',')}}`
  }
  return typeof value === 'number' || typeof value === 'boolean' ? `${value}` : `"${String(value)}"`
}
