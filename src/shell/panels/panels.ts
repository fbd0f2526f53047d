import type { Component } from 'vue'
import type { IconName } from '@/kit/icons'
import type { TextKey } from '@/texts/rows'

/** A row in the table of a screen's panels. */
export interface Panel {
  value: string
  /** The title that it is listed under. */
  section: string
  caption: TextKey
  icon?: IconName
  /** A `page-frame` that reads its own data. Its action button stands in the footer. */
  component(): Promise<{ default: Component }>
  /** For a component that serves several panels. */
  props?: object
}

export interface Section {
  value: string
  caption: TextKey
}
