/*
 * Lays out the keys of the expression keyboard as rows of key names and gives some of those names
 * a face: icon, text, width or look. Layout and face meet by name alone, so a key such as "delete"
 * has to be spelled alike in ROWS and in keyFaces. What a key types may differ from its name:
 * SPACED_WORDS puts spaces around words and comparisons, and turns "≠" into " ~= ".
 */
import { t } from '@/texts'
import { rowsOf, type Faces } from '../keyboard/rows'

/** The keys of the expression keyboard. A key that has no action types what stands on it. */
export const ROWS = {
  functions: rowsOf(`
    true false _ , " #
    and or xor not
    == ≠ < > ( ) % ^
    { } ≤ ≥ [ ] : ;
    ABC symbol space left right
  `),
  numbers: rowsOf(`
    Esc * / delete
    1 2 3 +
    4 5 6 -
    7 8 9 =
    0 . confirm
  `),
  lowercase: rowsOf(`
    q w e r t y u i o p
    a s d f g h j k l
    shift z x c v b n m delete
    Esc F(x) symbol space language left right Enter confirm
  `),
  uppercase: rowsOf(`
    Q W E R T Y U I O P
    A S D F G H J K L
    shift Z X C V B N M delete
    Esc F(x) symbol space language left right Enter confirm
  `),
  symbols: [
    rowsOf(`
      lock . , ? ! ' ...
      up : ~ @ ; " /
      down ( ) [ ] { }
      Back + - * = _ #
    `),
    rowsOf(`
      lock & · ￥ % ‰ $
      up ^ \` \\ | < >
      down empty
      Back empty
    `),
  ],
  digits: rowsOf(`
    1 2 3
    4 5 6
    7 8 9
    0 .
  `),
}

/** The words and comparisons of the function page stand free in the text; as symbols, "<" and ">" do not. */
export const SPACED_WORDS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(rowsOf('and or xor not < == > ≤ ≥')[0].map((key) => [key, ` ${key} `])),
  '≠': ' ~= ',
}

/**
 * A face goes by the name of a key and not by its place: "0" stands both in numbers and in digits.
 */
const WIDE = rowsOf('true false and or xor not 0')[0]

/**
 * A function and not a constant, so that t() is called when the faces are asked for and not when
 * the module loads. A name without an entry, such as "q", gets no face from here.
 */
export const keyFaces = (): Faces => ({
  ...Object.fromEntries(WIDE.map((text) => [text, { text, width: 4 }])),
  delete: { icon: 'backspace', look: 'tool' },
  left: { icon: 'arrow-left', look: 'tool' },
  right: { icon: 'arrow-right', look: 'tool' },
  up: { icon: 'up', look: 'tool' },
  down: { icon: 'down', look: 'tool' },
  lock: { icon: 'lock', look: 'tool' },
  space: { icon: 'space', width: 6 },
  ABC: { icon: 'keyboard', text: 'ABC', width: 3, look: 'tool' },
  'F(x)': { icon: 'keyboard', text: 'F(x)', look: 'tool' },
  symbol: { text: t('?123'), width: 3, look: 'tool' },
  Enter: { text: t('Enter'), look: 'tool' },
  Back: { text: t('Back'), look: 'tool' },
  Esc: { icon: 'exit', look: 'tool', late: true },
  confirm: { icon: 'check', look: 'main', late: true },
  empty: { look: 'none', width: 12 },
})
