import { contextOf } from '../src/texts/rows.ts'

// What a machine can see of "How a text is written" in docs/terms.md.

type Rule = [fault: string, breaks: RegExp | ((text: string, key: string) => boolean)]

const HAN = /\p{Script=Han}/u
const KANA = /[\p{Script=Hiragana}\p{Script=Katakana}]/u
const HANGUL = /\p{Script=Hangul}/u
const CYRILLIC = /\p{Script=Cyrillic}/u

const holdsAny = (scripts: RegExp[]) => (text: string) => scripts.some((one) => one.test(text))
const foreign = (...scripts: RegExp[]): Rule => ['has letters of another script', holdsAny(scripts)]

/** Names, units and abbreviations may stand alone; two plain words in a row are English. */
const written = (...scripts: RegExp[]): Rule => [
  'is English: write EN where that is meant',
  (text) => !holdsAny(scripts)(text) && /[A-Za-z]{3} [a-z]{3}/.test(text),
]

const THREE_DOTS: Rule = ['writes "…" for "..."', /…/]

/** Labels in a context keep the colon of their Chinese text. */
const NARROW_MARKS: Rule = [
  'has a full-width mark',
  (text, key) => /[（）【】，、。？！；]/.test(text) || (text.includes('：') && !contextOf(key)),
]

const RULES = {
  zh_CN: [
    foreign(KANA, HANGUL, CYRILLIC),
    written(HAN),
    ['quotes otherwise than with “ ”', /[「」«»]|["'][^"']*\p{Script=Han}[^"']*["']/u],
    ['has narrow brackets around Chinese', /\([^()]*\p{Script=Han}[^()]*\)/u],
  ],
  ja: [
    foreign(HANGUL, CYRILLIC),
    written(HAN, KANA),
    ['has a character that only Chinese has', (text) => [...text].some(isOnlyChinese)],
    ['quotes otherwise than with 「 」', /[“”«»"]/],
    ['has narrow brackets', /\((?!\))/], // a function keeps its "()"
    ['has a comma, full stop or question mark that is not 、。？', /，|\P{ASCII}(,|\.$|\?)/u],
    THREE_DOTS,
  ],
  ko: [
    foreign(HAN, KANA, CYRILLIC),
    written(HANGUL),
    ['quotes otherwise than with " "', /[“”‘’「」«»]|'.*'/],
    ['asks with 까요, not 니까', /까요/],
    NARROW_MARKS,
    THREE_DOTS,
  ],
  ru: [
    foreign(HAN, KANA, HANGUL),
    written(CYRILLIC),
    ['quotes otherwise than with « »', /[“”„「」"]/],
    ['writes ё for е', /ё/i],
    NARROW_MARKS,
    THREE_DOTS,
  ],
} satisfies Record<string, Rule[]>

/** Wordings that are fixed, and go before the rules. */
const FIXED = new Set([
  '符号',
  '위치：（%1）',
  '속도：（%1）',
  '파일：%1 존재하지 않음',
  '，경로：',
  '，путь：',
  '行 (从角1至角4)',
  '列 (从角1至角4)',
])

/** The rules that a text breaks; `english` is what its key shows in English. */
export function brokenRules(
  language: keyof typeof RULES,
  text: string,
  key: string,
  english: string,
) {
  if (FIXED.has(text)) return []
  const broken = (RULES[language] as Rule[])
    .filter(([, breaks]) => (breaks instanceof RegExp ? breaks.test(text) : breaks(text, key)))
    .map(([fault]) => fault)
  const numbers = numbersOf(language === 'zh_CN' ? withDigits(text) : text)
  const lacking = numbersOf(english.replace(/[a-z]\d+/gi, '')).filter(
    (number) => !numbers.includes(number),
  )
  return lacking.length ? [...broken, `lacks the number ${lacking.join(', ')}`] : broken
}

const numbersOf = (text: string): string[] => text.replace(/%\d/g, '').match(/\d+/g) ?? []

/** Chinese may count steps and levels in its own numerals. */
const withDigits = (text: string) =>
  text.replace(
    /[一二三四五六七八九]/g,
    (numeral) => ` ${'一二三四五六七八九'.indexOf(numeral) + 1} `,
  )

let japanese: Set<string> | undefined

/** Shift JIS holds every character that Japanese is written with, and no simplified one. */
function isOnlyChinese(character: string) {
  if (!HAN.test(character)) return false
  japanese ??= new Set(new TextDecoder('shift_jis').decode(allPairsOfBytes()))
  return !japanese.has(character)
}

function allPairsOfBytes() {
  const bytes: number[] = []
  for (let first = 0x81; first <= 0xea; first++)
    for (let second = 0x40; second <= 0xfc; second++) bytes.push(first, second, 0x20)
  return new Uint8Array(bytes)
}
