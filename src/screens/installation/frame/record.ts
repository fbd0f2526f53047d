import type { Component } from 'vue'
import type { IconName } from '@/kit/icons'
import type { TextKey } from '@/texts/rows'

export type Section = 'General' | 'Safety' | 'Fieldbus' | 'VuroCaps'

/** What the configuration screen knows of a page. It stands in the `page.ts` of the page's folder. */
export interface PageRecord {
  /** The host and the app store name the page by it. */
  key: string
  section: Section
  /** Among the tiles of its section. */
  place: number
  title: TextKey
  picture: IconName
  /** By gates, capabilities and edition. Not set: always. */
  isOffered?: () => boolean
  /** A steering host has its own way to it, so that it has no tile there. */
  isListedByHost?: boolean
  component: () => Promise<{ default: Component }>
}

export const installationPage = (record: PageRecord) => record
