/** What a box knows a thing by, in a form of its own: it goes back as it came, since a number would lose digits. */
export type Identifier = string | number

/** One answer may tell it as a text, and the next one as a number. */
export const isSameId = (one?: Identifier, other?: Identifier) => String(one) === String(other)
