import { markRaw } from 'vue'
import { t } from '../../../texts'
import { toast } from '../../toast'
import type { Syllables } from './composer'

let loading: Promise<Syllables> | undefined

/** The composer's syllables, loaded when pinyin is first typed. Without them it offers nothing. */
export function loadSyllables() {
  return (loading ??= import('./syllables.txt?raw').then(({ default: text }) => read(text))).catch(
    (): Syllables => {
      loading = undefined
      toast(t('No suitable dictionary file was found!'), 'error')
      return new Map()
    },
  )
}

const read = (text: string): Syllables =>
  markRaw(
    new Map(
      text
        .split('\n')
        .filter((line) => line && !line.startsWith('#'))
        .map((line) => line.split(' ') as [string, string]),
    ),
  )
