/** A message in plain form (`s`) and as it would look enciphered (`c`). */
export interface Sample {
  type: 1 | 2
  sHex: string
  sAscii: string
  cHex: string
  cAscii: string
}

const hexOf = (text: string) =>
  Array.from(text, (sign) => sign.charCodeAt(0).toString(16).toUpperCase()).join(' ')

const sample = (type: Sample['type'], sAscii: string, cAscii: string): Sample => ({
  type,
  sAscii,
  sHex: hexOf(sAscii),
  cAscii,
  cHex: hexOf(cAscii),
})

/** Orders (1) and answers (2). The enciphered forms are made up. */
export const SAMPLES = [
  sample(1, 'GET STATE', 'k7#Qz!2m@'),
  sample(1, 'MOVE P1 V50', 'X9$fL0&t^eB'),
  sample(1, 'SET DO0 ON', 'p%4Wj8*Rc+'),
  sample(2, 'STATE RUN', 'H3~vN6?aZ'),
  sample(2, 'ARRIVED P1', 'd5=Ty1|Gu;'),
  sample(2, 'ACK DO0', 'M8>sE2{'),
]
