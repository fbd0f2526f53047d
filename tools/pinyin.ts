/*
 * Reads tab-separated lines of word, syllable and weight, keeps the single characters, and writes
 * one line for each syllable with its characters in a row.
 */
import { readFileSync, writeFileSync } from 'node:fs'

/** Makes the composer's characters from `pinyin_simp.dict.yaml` (Debian's `rime-data-pinyin-simp`), given as argument. */

const NOTICE = `# The characters of each syllable, frequent ones first.
# Made from rime-pinyin-simp: its single characters, sorted by weight, without the weights.
#
# Copyright GONG Chen. Derived from the Android Pinyin IME of the Android Open Source Project.
# Licensed under the Apache License, Version 2.0; see the file LICENSE beside this one, or
# http://www.apache.org/licenses/LICENSE-2.0
`

/**
 * Spreading counts code points, so a rare character made of two UTF-16 units still has length 1.
 */
const entries = readFileSync(process.argv[2], 'utf8')
  .split('\n')
  .map((line) => line.split('\t'))
  .filter(([word, syllable]) => [...word].length === 1 && /[aeiouv]/.test(syllable)) // "ng" would split others
  .sort(([, , a], [, , b]) => Number(b) - Number(a))

/**
 * Characters are appended in the order of `entries`, so the sort by weight must come first:
 * weights 9 for 中 and 5 for 种 give "zhong 中种".
 */
const syllables: Record<string, string> = {}
for (const [character, syllable] of entries)
  syllables[syllable] = (syllables[syllable] ?? '') + character

const lines = Object.keys(syllables)
  .sort()
  .map((syllable) => `${syllable} ${syllables[syllable]}\n`)
writeFileSync('src/kit/keyboard/pinyin/syllables.txt', NOTICE + lines.join(''))
