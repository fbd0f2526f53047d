/*
 * Fetches the syllable table when a letter is first typed, and gives it to the composer with each
 * letter.
 */
import { markRaw } from 'vue'
import { t } from '@/texts'
import { toast } from '../../toast'
import type { PinyinComposer, Syllables } from './composer'

let loading: Promise<Syllables> | undefined

/** The syllables are loaded when pinyin is first typed. Without them the composer offers nothing. */
export async function addLetter(composer: PinyinComposer, letter: string) {
  // This has to come before `add`, which looks the letters up at once.
  composer.syllables = await loadSyllables()
  composer.add(letter)
}

function loadSyllables() {
  // The promise itself is kept, so letters typed during the loading share one import.
  return (loading ??= import('./syllables.txt?raw').then(({ default: text }) => read(text))).catch(
    (): Syllables => {
      // A failed promise is dropped, so the next letter tries again.
      loading = undefined
      toast(t('No suitable dictionary file was found!'), 'error')
      return new Map()
    },
  )
}

/**
 * If a syllable stands on two lines, the later one wins. `markRaw` keeps Vue from wrapping the map
 * in a proxy.
 */
const read = (text: string): Syllables =>
  markRaw(
    new Map(
      text
        .split('\n')
        .filter((line) => line && !line.startsWith('#'))
        .map((line) => line.split(' ') as [string, string]),
    ),
  )
