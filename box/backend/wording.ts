/*
 * Turns the language and unit settings into what nodes need to word their titles. Texts come from
 * one table per language, and a key without a text stands for itself. wordingIn adds the question
 * that only the box's signals can answer.
 */
import type { Wording } from '@/program/model/world'
import { fill } from '@/texts/fill'
import { contextOf, LANGUAGES, type Language } from '@/texts/rows'
import { column } from '../../tools/text-columns'
import { rowsOfKinds } from '../kinds'
import type { Box } from '../box'
import type { Settings } from '../subject'

const columns = new Map<Language, Map<string, string>>()

function textsIn(code: string) {
  const language = LANGUAGES.find((one) => one === code) ?? 'en'
  // Built at the first request for a language, then shared by all boxes in the process.
  if (!columns.has(language)) columns.set(language, new Map(column(rowsOfKinds, language)))
  return columns.get(language)!
}

/** The language and the units that are set on the box. */
export function wordingOf({
  lang,
  unit,
  angleUnit,
}: Pick<Settings, 'lang' | 'unit' | 'angleUnit'>): Wording {
  // Looked up once: a wording made before the language changes keeps its old texts.
  const texts = textsIn(lang)
  return {
    t: (key, ...values) => fill(texts.get(key) ?? key, values, true),
    nameText: (name) => (contextOf(name) ? name : (texts.get(name) ?? name)),
    units: { system: unit.toUpperCase() === 'IMPERIAL' ? 'IMPERIAL' : 'METRIC', angle: angleUnit },
  }
}

/** For the titles of nodes. */
export const wordingIn = ({ settings, signals }: Box): Wording => ({
  ...wordingOf(settings.now),
  isVoltage(signal) {
    const vaType = signals.all.find(({ name }) => name === signal)?.range?.vaType
    return vaType && vaType === 1
  },
})
