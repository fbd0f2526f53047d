import { contextOf, type Language, type Row } from '../src/texts/rows.ts'
import { brokenRules } from './text-rules.ts'
import { traditional } from './traditional.ts'

/** The rows of every `texts.ts`, by file. */
export type RowFiles = Record<string, Record<string, Row>>

/** What one language shows for each key, or for the given ones; a key that shows itself is left out. */
export function column(files: RowFiles, language: Language, keys?: Set<string>) {
  const texts: [key: string, text: string][] = []
  for (const [key, row] of Object.values(files).flatMap(Object.entries<Row>)) {
    if (keys && !keys.has(key)) continue
    const text = cellOf(row, language, key) ?? englishOf(row, key)
    if (text !== key) texts.push([key, text])
  }
  return texts
}

/** Everything that would show a wrong text, one line each. */
export function faults(files: RowFiles) {
  const found: string[] = []
  for (const [file, rows] of Object.entries(files)) {
    for (const [key, row] of Object.entries(rows)) {
      const fault = (text: string) => found.push(`${file}: "${key}" ${text}`)

      if (key.startsWith('NameSpaceGroups.')) fault('is written without "NameSpaceGroups."')

      const cells = row.slice(0, 4).flat()
      if (cells.includes('')) fault('has an empty cell: write EN where English is meant')
      for (const text of [...cells, row[4]]) {
        if (text && placesOf(text) !== placesOf(key)) fault(`has other places than "${text}"`)
      }
      for (const language of ['zh_CN', 'ja', 'ko', 'ru'] as const) {
        const text = cellOf(row, language, key)
        for (const rule of text ? brokenRules(language, text, key, englishOf(row, key)) : [])
          fault(`in ${language}, "${text}", ${rule}`)
      }
    }
  }
  return found
}

/** Null where the language shows English. */
function cellOf([chinese, ja, ko, ru]: Row, language: Language, key: string) {
  const [zh_CN, own] = Array.isArray(chinese) ? chinese : [chinese]
  if (language === 'zh_TW') return own === undefined ? inTraditional(zh_CN, key) : own
  return { en: null, zh_CN, ja, ko, ru }[language]
}

// The welding texts stay in simplified characters.
const inTraditional = (text: string | null, key: string) =>
  text && !key.startsWith('weldingNameSpace.') ? traditional(text) : text

const englishOf = (row: Row, key: string) => row[4] ?? key.slice(contextLength(key))
const contextLength = (key: string) => (contextOf(key)?.length ?? -1) + 1
const placesOf = (text: string) => (text.match(/%\d+/g) ?? []).sort().join(' ')
