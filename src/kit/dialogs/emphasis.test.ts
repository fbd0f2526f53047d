/*
 * Writes the pieces as one string with emphasis in brackets, so that a whole parse compares as
 * text.
 */
import { expect, test } from 'vitest'
import { readEmphasis } from './emphasis'

const shown = (text: string) =>
  readEmphasis(text)
    .map(({ text: piece, isBold, isItalic }) =>
      isBold || isItalic ? `[${isBold ? 'b' : ''}${isItalic ? 'i' : ''}:${piece}]` : piece,
    )
    .join('')

// An unclosed `<i>` holds to the end; a `</b>` without its opening mark vanishes without effect.
test.each([
  ['one<br>two<br/>three<BR />four\nfive', 'one\ntwo\nthree\nfour\nfive'],
  ['a <b>b</b> <strong>c <em>d</em></strong> <i>e', 'a [b:b] [b:c ][bi:d] [i:e]'],
  ['<b onclick="x()">b</b><img src=x>', '<b onclick="x()">b<img src=x>'],
  ['a < b && b > c &lt;', 'a < b && b > c &lt;'],
])('%s', (text, wanted) => expect(shown(text)).toBe(wanted))
