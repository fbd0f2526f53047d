import ts from 'typescript'

/** The rows of a `texts.ts` as they are written, and where. */
function rowsIn(source: string) {
  const found: { key: string; line: string; start: number; end: number }[] = []
  function visit(node: ts.Node) {
    if (!ts.isPropertyAssignment(node) || !ts.isArrayLiteralExpression(node.initializer))
      return void ts.forEachChild(node, visit)
    const line = node
      .getText()
      .replace(/\[\n\s*/g, '[')
      .replace(/,\n\s*\]/g, ']')
      .replace(/\n\s*/g, ' ')
    const start = source.lastIndexOf('\n', node.getStart())
    const end = source.indexOf('\n', node.end)
    found.push({ key: (node.name as ts.Identifier).text, line, start, end })
  }
  visit(ts.createSourceFile('texts.ts', source, ts.ScriptTarget.Latest, true))
  return found
}

/** The row on one line; nothing if the file computes it. */
export const rowOf = (source: string, key: string) =>
  rowsIn(source).find((row) => row.key === key)?.line

export function withoutRow(source: string, key: string) {
  const row = rowsIn(source).find((one) => one.key === key)
  if (!row) return source
  const rest = source.slice(0, row.start) + source.slice(row.end)
  if (/[[ ]EN[,\]]/.test(rest.replace(/^import .*/gm, ''))) return rest
  return rest.replace('import { EN, type Row }', 'import type { Row }')
}

/** Writes a line for each key, in the order of the keys, so that rows added side by side rarely meet. */
export function inOrder(source: string, added: string[] = []) {
  const rows = rowsIn(source)
  const all = [...rowsIn(`({${added.join(',\n')}})`), ...rows]
  const lines = [...new Map(all.map(({ key, line }) => [key, line]))]
    .sort(([a], [b]) => a.localeCompare(b, 'en'))
    .map(([, line]) => `\n  ${line},`)
  return source.slice(0, rows[0].start) + lines.join('') + source.slice(rows.at(-1)!.end)
}
