/** What a lamp, a tag, a note or a bar means. Without one it is grey. */
export type Tone = 'accent' | 'info' | 'success' | 'warning' | 'error'

/** A length in px of the design, for a style that is set at run time: the build can't turn that into rem. */
export const designLength = (px?: number) => (px === undefined ? undefined : `${px / 128}rem`)
