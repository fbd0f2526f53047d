import type { TextKey } from '@/texts/rows'

/** The colours of the kinds of I/O, the same in every theme, each with a legible ink. */
export const COLOURS = {
  general: { background: '#5b95cc', color: '#000' },
  safety: { background: '#f19154', color: '#000' },
  link: { background: '#68768c', color: '#fff' },
  safetyConnector: { background: '#ee7a30', color: '#000' },
  digitalConnector: { background: '#4486c5', color: '#000' },
}

export interface Head {
  badge: string
  colour: (typeof COLOURS)[keyof typeof COLOURS]
  title: TextKey
}
