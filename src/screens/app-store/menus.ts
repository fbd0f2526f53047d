/*
 * Defines the store's menus with their sections, and turns a section into the filter of a list
 * request. `filterOf` adds the code of the section's kind and the search text to the fixed filter;
 * an empty search adds no key.
 */
import type { IconName } from '@/kit/icons'
import { PluginKind, type AppFilter, type AppStorePluginType } from '@/shared/wire/app-store'
import type { TextKey } from '@/texts/rows'

export type Menu = 'installed' | 'all' | 'maintenance'

export interface Section {
  caption: TextKey & `app.${string}`
  icon?: IconName
  filter?: AppFilter
  /** The name of the kind of plug-in that the section lists. */
  kind?: string
}

/**
 * One shared object: results.ts compares the open section with it by identity, so a copy in the
 * menu would never match.
 */
export const UPDATABLE: Section = {
  caption: 'app.Updatable',
  icon: 'arrow-up',
  filter: { isInstalled: 1, isUpdate: 1 },
}

/**
 * The first section of a menu is the one that `show` opens by default. An empty list leaves the
 * section undefined.
 */
export const SECTIONS: Record<Menu, Section[]> = {
  installed: [
    { caption: 'app.Enabled', icon: 'check', filter: { isInstalled: 1, status: 1 } },
    { caption: 'app.Disabled', icon: 'prohibited', filter: { isInstalled: 1, status: 0 } },
    UPDATABLE,
  ],
  all: [
    { caption: 'app.All' },
    { caption: 'app.Pendant Plugins', kind: PluginKind.PENDANT },
    { caption: 'app.Controller Plugins', kind: PluginKind.CONTROLLER },
  ],
  maintenance: [],
}

/** A kind that the store hasn't named is asked for as null. */
export const filterOf = (
  { filter, kind }: Section,
  search: string,
  kinds: AppStorePluginType[],
): AppFilter => ({
  ...filter,
  ...(kind && { pluginType: kinds.find(({ name }) => name === kind)?.code ?? null }),
  ...(search && { name: search }),
})
