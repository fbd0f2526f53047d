const CHUNK = '[string "user_program"]' // what the controller calls the script
const PLACE = /:(\d+):\s(.+)/
const LABEL = /setLabel\(\s*(\d+),\s*"([^"]*)"\)/ // stands where the part of a node begins
const EMBEDDED = '--subscript context start'
const EMBEDDED_END = '--subscript context end'
const AROUND = 4 // lines shown before and after the failing one

/** What went wrong, and in which row of the script if that is known. Rows count from 1. */
export function readFailure({ data, traceback }: { data: string; traceback: string }) {
  const message = /^".{3,}"$/s.test(data) ? data.slice(1, -1) : data
  const isInMessage = message.includes(CHUNK)
  const source = isInMessage ? message : traceback.slice(traceback.indexOf(CHUNK))
  const [, row, rest] = PLACE.exec(source.includes(CHUNK) ? source : '') ?? []
  if (!row) return { message: traceback || message }
  const text = isInMessage ? rest : (PLACE.exec(message)?.[2] ?? message)
  return { message: text, row: Number(row) }
}

const rowsOf = (script: string) => script.replace(/\r?\n$/, '').split(/\r?\n/)

/** The rows around one of them, each with its number. "..." stands for those before and after. */
export function excerpt(script: string, row: number) {
  const rows = rowsOf(script)
  const first = Math.max(1, row - AROUND)
  const last = Math.min(rows.length, row + AROUND)
  const shown = rows.slice(first - 1, last).map((text, i) => ({ number: first + i, text }))
  if (first > 1) shown.unshift({ number: first - 1, text: '...' })
  if (last < rows.length) shown.push({ number: last + 1, text: '...' })
  return shown
}

/** A node, as its part of the script names it: by its line number in the program. */
export interface NodeLabel {
  line: number
  title: string
  row: number
}

/** A title has its double quotes and other such signs as Lua's escapes. */
const unescaped = (title: string) =>
  title.replace(/\\(\d{3}|\\)/g, (_, code) => (code === '\\' ? code : String.fromCharCode(code)))

function labelIn(text: string, row: number): NodeLabel | undefined {
  const [, line, title] = LABEL.exec(text) ?? []
  return line ? { line: Number(line), title: unescaped(title), row } : undefined
}

/** The node to which a row of the script belongs. Scripts that it embeds have labels of their own, which don't count. */
export function labelAbove(script: string, row: number) {
  const rows = rowsOf(script).slice(0, row)
  let depth = 0
  let found: NodeLabel | undefined
  for (const [index, text] of rows.entries()) {
    if (text.includes(EMBEDDED)) depth++
    else if (text.includes(EMBEDDED_END)) depth = Math.max(0, depth - 1)
    else if (!depth || index === row - 1) found = labelIn(text, index + 1) ?? found
  }
  return found
}

/** Where the part of the node with this line number begins. */
export const labelOfLine = (script: string, line: number) =>
  rowsOf(script)
    .map((text, index) => labelIn(text, index + 1))
    .find((label) => label?.line === line)
