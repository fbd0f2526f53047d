import type { IconName } from '../icons'

/** How a key looks that does not simply type what stands on it. */
export interface Face {
  text?: string
  /** Stands small before the text. */
  hint?: string
  icon?: IconName
  /** In half keys; a key is 2 wide. */
  width?: number
  /** `on` is a tool that is switched on, `none` an empty place. */
  look?: 'tool' | 'on' | 'main' | 'none'
  /** The key disappears when it is pressed: then it waits for the click, which would hit what lies below. */
  late?: boolean
}
export type Faces = Readonly<Record<string, Face>>

/** Keys are written as they lie, with blanks between them. */
export const rowsOf = (drawn: string) =>
  drawn
    .trim()
    .split('\n')
    .map((row) => row.trim().split(/ +/))

/** Places the keys on a grid of half keys, each row in the middle. */
export function layOut(rows: readonly (readonly string[])[], faces: Faces) {
  const widthOf = (key: string) => faces[key]?.width ?? 2
  const widths = rows.map((row) => row.reduce((width, key) => width + widthOf(key), 0))
  const columns = Math.max(...widths)

  const keys = rows.flatMap((row, index) => {
    let column = 1 + Math.floor((columns - widths[index]) / 2)
    return row.map((key) => {
      const area = `${index + 1} / ${column} / auto / span ${widthOf(key)}`
      column += widthOf(key)
      return { key, area, face: faces[key] ?? { text: key } }
    })
  })
  return { columns, keys }
}
