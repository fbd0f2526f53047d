import { watch } from 'vue'
import { onOtherInstallation } from '@/link/installation/current'
import { isEditBlocked } from './editing'
import { useNamedList, type ListRules } from './named-list'
import type { Page } from './use-page'

interface Entry {
  name: string
  isDefault: boolean | 0 | 1
}

interface DefaultRules<Data, Item> extends Omit<ListRules<Data, Item>, 'makeDefault'> {
  setDefault(item: Item): Promise<unknown>
  /** Follows when the operator has asked for a default, also for the one that is it. */
  afterDefault?(item: Item): Promise<unknown>
  /** The name of the one that is chosen at first, in place of the default. */
  firstName?(data: Data): string | undefined
}

export const defaultOf = <Item extends Entry>(items: readonly Item[]): Item | undefined =>
  items.findLast(({ isDefault }) => isDefault) ?? items[0]

/** A named list that always has a default, and so never loses its last one. The box judges its names. */
export function useDefaultList<Item extends Entry, Data = readonly Item[]>(
  page: Page<Data>,
  { setDefault, afterDefault, firstName, ...rules }: DefaultRules<Data, Item>,
) {
  const isDefault = (item: Item): boolean => item.name === defaultOf(list.items)?.name
  const list = useNamedList<Item, Data>(page, {
    ...rules,
    refusesTaken: false,
    tellsEmpty: true,
    isDefault,
    canRemove: (): boolean => list.items.length > 1,
    canMakeDefault: (item) => !!afterDefault || !isDefault(item),
    async makeDefault(item) {
      if (!item.isDefault) await setDefault(item)
      await afterDefault?.(item)
    },
  })

  let isNew = true
  onOtherInstallation(() => (isNew = true))
  watch(
    () => page.data,
    (data) => {
      if (!isNew || !data) return
      isNew = false
      const first = list.items.find(({ name }) => name === firstName?.(data))
      list.choose(first ?? defaultOf(list.items))
    },
    { flush: 'sync' },
  )

  // Once for each list that lacks it: a box that refuses isn't asked again and again.
  watch(
    () =>
      list.items.length > 0 && !list.items.some((item) => item.isDefault) && !isEditBlocked.value,
    (isLacking) => isLacking && void list.change(setDefault, list.items[0]),
  )
  return list
}
