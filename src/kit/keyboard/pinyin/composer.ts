/** What each syllable can stand for: one character a candidate, in the order in which they are offered. */
export type Syllables = ReadonlyMap<string, string>

const PAGE = 5
const LONGEST = 6 // letters in a syllable

/**
 * Turns letters into Chinese characters, syllable by syllable. An answer is what shall be typed into the text, each
 * piece for itself; with it the composition has ended.
 */
export class PinyinComposer {
  isOpen = false
  /** The characters chosen so far. */
  hanzi = ''
  /** The letters still to convert, "ni'hao" once a first syllable is known. */
  pinyin = ''
  /** What the first syllable can stand for. */
  result: string[] = []
  page = 1

  constructor(public syllables: Syllables = new Map()) {}

  get candidates() {
    return this.result.slice((this.page - 1) * PAGE, this.page * PAGE)
  }

  canTurn(by: 1 | -1) {
    return by < 0 ? this.page > 1 : this.page * PAGE < this.result.length
  }

  turn(by: 1 | -1) {
    if (this.canTurn(by)) this.page += by
  }

  add(letter: string) {
    this.isOpen = true
    this.read(this.letters + letter)
  }

  /** Takes the last letter back. */
  erase(): string[] {
    if (this.pinyin.length <= 1) return this.end(this.hanzi ? [this.hanzi] : [])
    this.read(this.pinyin.slice(0, -1).replace("'", ''))
    return []
  }

  /** Takes candidate 1 to 5 of the page. */
  choose(place: number): string[] {
    const character = this.candidates[place - 1]
    if (!character) return []
    this.hanzi += character
    if (!this.rest) return this.end([...this.hanzi])
    this.read(this.rest)
    return []
  }

  /** For keys that lead elsewhere: the first candidate of the page, and the rest as letters. */
  leave(): string[] {
    const [character] = this.candidates
    return character ? this.end([...this.hanzi, character, ...this.rest]) : []
  }

  /** What was chosen, and the letters as they are. */
  finish() {
    return this.end([...this.hanzi, ...this.letters])
  }

  private get letters() {
    return this.pinyin.replace("'", '')
  }

  /** What follows the first syllable. */
  private get rest() {
    return this.pinyin.split("'")[1] ?? ''
  }

  private read(letters: string) {
    const syllable = firstSyllable(letters, this.syllables)
    const rest = letters.slice(syllable.length)
    this.result = [...candidatesOf(syllable, this.syllables)]
    this.pinyin = syllable && rest ? `${syllable}'${rest}` : syllable
    this.page = 1
  }

  private end(typed: string[]) {
    this.isOpen = false
    this.hanzi = this.pinyin = ''
    this.result = []
    return typed
  }
}

/** The whole, or the first part that none of the longer ones continues. Empty when nothing begins so. */
function firstSyllable(letters: string, syllables: Syllables) {
  const isSyllable = (length: number) =>
    length <= letters.length && candidatesOf(letters.slice(0, length), syllables) !== ''
  if (isSyllable(letters.length)) return letters

  for (let length = 1; length < letters.length; length++) {
    const longer = Array.from({ length: LONGEST - 1 }, (_, more) => length + 1 + more)
    if (isSyllable(length) && !longer.some(isSyllable)) return letters.slice(0, length)
  }
  return ''
}

/** A letter that is no syllable offers what the first syllable behind it does. */
function candidatesOf(letters: string, syllables: Syllables) {
  const own = syllables.get(letters)
  if (own || letters.length !== 1) return own ?? ''
  const first = [...syllables.keys()].find((syllable) => syllable.startsWith(letters))
  return syllables.get(first ?? '') ?? (letters === 'i' ? 'i' : '')
}
