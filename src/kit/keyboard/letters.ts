import { rowsOf } from './rows'

/** The keys of the text keyboard: small, capital and, behind them, two pages of signs. */
export const LETTERS = {
  lowercase: rowsOf(`
    q w e r t y u i o p
    a s d f g h j k l
    top z x c v b n m delete
    123 lang esc clear blank left right confirm
  `),
  uppercase: rowsOf(`
    Q W E R T Y U I O P
    A S D F G H J K L
    top Z X C V B N M delete
    123 lang esc clear blank left right confirm
  `),
  lowercase123: rowsOf(`
    1 2 3 4 5 6 7 8 9 0
    ~ ! = ( ) ' & [ ]
    top { } + _ : ; * delete
    123 esc clear blank left right confirm
  `),
  uppercase123: rowsOf(`
    1 2 3 4 5 6 7 8 9 0
    % ? $ # ⬇ " | < >
    top @ ⬆ - ^ . , / delete
    123 esc clear blank left right confirm
  `),
}
