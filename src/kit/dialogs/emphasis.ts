interface Piece {
  text: string
  isBold: boolean
  isItalic: boolean
}

/**
 * Reads a text in which `<br>` breaks the line and plain `<b>`, `<strong>`, `<i>` and `<em>` emphasise. Any other
 * markup, also one of these with an attribute, is text like the rest.
 */
export function readEmphasis(text: string) {
  const pieces: Piece[] = []
  let isBold = false
  let isItalic = false

  const split = text.replace(/<br ?\/?>/gi, '\n').split(/<(\/?(?:b|strong|i|em))>/i)
  split.forEach((piece, index) => {
    const isMark = index % 2 === 1
    if (!isMark) {
      if (piece) pieces.push({ text: piece, isBold, isItalic })
    } else if (/b|s/i.test(piece)) isBold = !piece.startsWith('/')
    else isItalic = !piece.startsWith('/')
  })
  return pieces
}
