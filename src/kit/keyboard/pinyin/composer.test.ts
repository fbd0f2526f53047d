/*
 * Plays a string of keys on a fresh composer and compares, in one string, what it has typed and
 * what it still shows. A digit chooses a candidate, a sign from `keys` calls its method, and any
 * other character is added as a letter.
 */
import { expect, test } from 'vitest'
import { PinyinComposer } from './composer'

/**
 * `ni` has seven characters, so it fills a page of five and leaves two for the next. `xi` begins
 * `xian`, so the longer one has to win.
 */
const syllables = new Map([
  ['a', '啊阿'],
  ['hao', '好号'],
  ['ni', '你尼泥拟逆妮倪'],
  ['xi', '西'],
  ['xian', '先'],
])

const keys: Record<string, (composer: PinyinComposer) => string[] | void> = {
  '⌫': (composer) => composer.erase(),
  '⇧': (composer) => composer.leave(),
  '↵': (composer) => composer.finish(),
  '»': (composer) => composer.turn(1),
  '«': (composer) => composer.turn(-1),
}

// "|" stands between the pieces that are typed; what is still shown follows in brackets.
test.each([
  ['splits off the first syllable', 'nihao', "[ni'hao 你尼泥拟逆]"],
  ['goes on with the next syllable', 'nihao1', '[你hao 好号]'],
  ['types character by character after the last syllable', 'nihao12', '你|号'],
  ['prefers the longer syllable', 'xian', '[xian 先]'],
  ['offers the first syllable behind a letter', 'h', '[h 好号]'],
  ['offers i for itself', 'i', '[i i]'],
  ['drops letters that begin no syllable', 'u', '[ ]'],
  ['starts afresh after them', 'ua', '[a 啊阿]'],
  ['shows the rest on the next page', 'ni»', '[ni 妮倪]'],
  ['stays on the last page', 'ni»»', '[ni 妮倪]'],
  ['turns back to the first page', 'ni»««', '[ni 你尼泥拟逆]'],
  ['counts candidates from the page', 'ni»2', '倪'],
  ['stays open when there is no such candidate', 'ni»3', '[ni 妮倪]'],
  ['takes letters back', 'nihao⌫⌫⌫', '[ni 你尼泥拟逆]'],
  ['ends with the last letter', 'ni⌫⌫', ''],
  ['types what was chosen in one piece with the last letter', 'nihaohao11⌫⌫⌫', '你好'],
  ['types the first candidate and letters when left', 'nihao⇧', '你|h|a|o'],
  ['stays open when left without a candidate', 'u⇧', '[ ]'],
  ['types the letters as they are', 'nihao1↵', '你|h|a|o'],
])('%s', (_, typing, shown) => {
  const composer = new PinyinComposer(syllables)
  // The pieces of all keys are collected in order. In "nihao12" the 1 takes 你 and answers nothing,
  // as `hao` is still to convert; the 2 takes 号 and ends the composition with two pieces, drawn as
  // "你|号".
  const typed = [...typing].flatMap((key) => {
    if (/\d/.test(key)) return composer.choose(Number(key))
    // Adding a letter and turning a page answer nothing; the empty list keeps an `undefined` out
    // of the pieces.
    return (keys[key] ? keys[key](composer) : composer.add(key)) ?? []
  })
  const { isOpen, hanzi, pinyin, candidates } = composer
  // Brackets appear only while the composition is open, so "[ ]" is one without letters or
  // candidates, and an empty string is one that has ended with nothing typed.
  expect(typed.join('|') + (isOpen ? `[${hanzi}${pinyin} ${candidates.join('')}]` : '')).toBe(shown)
})
