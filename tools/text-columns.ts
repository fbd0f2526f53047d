import { contextOf, type Language, type Row } from '../src/texts/rows.ts'
import { traditional } from './traditional.ts'

/** The rows of every `texts.ts`, by file. */
export type RowFiles = Record<string, Record<string, Row>>

/** What one language shows for each key; a key that shows itself is left out. */
export function column(files: RowFiles, language: Language) {
  const texts: [key: string, text: string][] = []
  for (const [key, row] of Object.values(files).flatMap(Object.entries<Row>)) {
    const text = cellOf(row, language, key) ?? englishOf(row, key)
    if (text !== key) texts.push([key, text])
  }
  return texts
}

/** Everything that would show a wrong text, one line each. */
export function faults(files: RowFiles) {
  const found: string[] = []
  const home = new Map<string, string>()
  for (const [file, rows] of Object.entries(files)) {
    for (const [key, row] of Object.entries(rows)) {
      const fault = (text: string) => found.push(`${file}: "${key}" ${text}`)

      if (home.has(key)) fault(`stands in ${home.get(key)} too`)
      home.set(key, file)
      if (key.startsWith('NameSpaceGroups.')) fault('is written without "NameSpaceGroups."')

      const places = placesOf(englishOf(row, key))
      for (const cell of row.slice(0, 4).flat()) {
        if (cell === '') fault('has an empty cell: write EN where English is meant')
        else if (cell && placesOf(cell) !== places)
          fault(`has ${places || 'no places'} in English, but "${cell}"`)
      }
    }
  }
  return found
}

/** Null where the language shows English. */
function cellOf([chinese, ja, ko, ru]: Row, language: Language, key: string) {
  const [simplified, own] = Array.isArray(chinese) ? chinese : [chinese]
  const converted = () =>
    simplified && !key.startsWith('weldingNameSpace.') ? traditional(simplified) : simplified
  return {
    en: () => null,
    zh_CN: () => simplified,
    ja: () => ja,
    ko: () => ko,
    ru: () => ru,
    zh_TW: () => (own === undefined ? converted() : own),
  }[language]()
}

const englishOf = (row: Row, key: string) => row[4] ?? key.slice(contextLength(key))
const contextLength = (key: string) => (contextOf(key)?.length ?? -1) + 1
const placesOf = (text: string) => (text.match(/%\d/g) ?? []).sort().join(' ')
