import { computed, shallowRef } from 'vue'
import { tell } from '@/kit/ask'
import { twoNamesCheck } from '@/kit/dialogs/notices'
import { endActionWith } from '@/link/actions'
import type { Identifier } from '@/shared/wire/identifier'
import { t } from '@/texts'
import { tellProgram, type Thing } from './tell-program'
import type { ChangeOptions, Page } from './use-page'

/** The requests are sent by `page.change`. What isn't given has no button. */
export interface ListRules<Data, Item> {
  /** Where the list is in the page's data. Not set: it is the data. */
  items?: (data: Data) => readonly Item[]
  /** How program nodes know the items. */
  thing?: Thing
  /** Not set: `name`. */
  nameOf?: (item: Item) => string
  /** What the selection holds on to. Not set: the name, which is unique then. */
  idOf?: (item: Item) => Identifier
  /** False: none is chosen until the operator does that. */
  choosesFirst?: boolean
  /** What is wrong with a name while it is typed; empty when nothing is. */
  check?: (name: string) => string
  /** False: a name that another one has is left to `check`, or to the box. */
  refusesTaken?: boolean
  /** An empty name is refused with an alert, not in silence. */
  tellsEmpty?: boolean
  isDefault?: (item: Item) => boolean
  /** Whether the buttons work now. */
  canAdd?: () => boolean
  canRename?: (item: Item) => boolean
  canRemove?: (item: Item) => boolean
  /** Not set: all but the default. */
  canMakeDefault?: (item: Item) => boolean

  add?: (data: Data) => Promise<unknown>
  rename?: (item: Item, name: string) => Promise<unknown>
  remove?: (items: Item[]) => Promise<unknown>
  makeDefault?: (item: Item) => Promise<unknown>
}

/** A list of things with names: holds the selection, changes the list, and tells the open program. */
export function useNamedList<Item, Data = readonly Item[]>(
  page: Page<Data>,
  rules: ListRules<Data, Item>,
) {
  const { thing, choosesFirst = true, refusesTaken = true } = rules
  const itemsIn = rules.items ?? ((data: Data) => data as readonly Item[])
  const nameOf = rules.nameOf ?? ((item: Item) => (item as { name: string }).name)
  const idOf = rules.idOf ?? nameOf

  const items = computed(() => (page.data === undefined ? [] : itemsIn(page.data)))
  const find = (id: Identifier, among = items.value) => among.find((item) => idOf(item) === id)
  /** The first id that is listed is chosen: a new name comes a moment after it was taken. */
  const wanted = shallowRef<Identifier[]>([])
  const chosen = computed(
    () =>
      wanted.value.map((id) => find(id)).find(Boolean) ??
      (choosesFirst ? items.value[0] : undefined),
  )
  /** From the old ids to the new: on a slow box the list still shows the old ones for a while. */
  const renamed = new Map<Identifier, Identifier>()
  function asItIsNow(item: Item, data: Data) {
    const among = itemsIn(data)
    let id = idOf(item)
    while (!find(id, among) && renamed.has(id)) id = renamed.get(id)!
    return find(id, among) ?? item
  }
  let choices = 0
  function choose(item?: Item) {
    choices++
    wanted.value = item ? [idOf(item)] : []
  }
  endActionWith(() => chosen.value && idOf(chosen.value))

  /** Changes one as it is when its turn has come: `list.change((item) => $service(…, { ...item, mass }))`. */
  async function change(
    request: (item: Item) => Promise<unknown>,
    item = chosen.value,
    options?: ChangeOptions,
  ) {
    if (!item) return false
    return page.change(async (data) => request(asItIsNow(item, data)), options)
  }

  /** Gives the new item, which is chosen unless another one was meanwhile. */
  async function add(request = rules.add!) {
    const choice = choices
    let before: readonly Item[] = []
    const isTaken = await page.change((data) => {
      before = itemsIn(data)
      return request(data)
    })
    if (!isTaken) return undefined
    const added = items.value.find((item) => !find(idOf(item), before))
    if (added && choices === choice) wanted.value = [idOf(added)]
    await tellProgram(thing)
    return added
  }

  async function rename(name: string, item = chosen.value) {
    if (item && rules.tellsEmpty && !twoNamesCheck(name, nameOf(item))) return false
    if (!item || !name || name === nameOf(item)) return false
    if (refusesTaken && items.value.some((other) => nameOf(other) === name)) {
      void tell(t('Name was existed!'))
      return false
    }
    let from = nameOf(item)
    const isTaken = await change(async (now) => {
      from = nameOf(now)
      await rules.rename!(now, name)
      if (rules.idOf) return
      renamed.delete(name)
      renamed.set(from, name)
      if (chosen.value && idOf(chosen.value) === from) wanted.value = [name, from]
    }, item)
    if (!isTaken) return false
    if (find(wanted.value[0])) wanted.value = wanted.value.slice(0, 1)
    await tellProgram(thing, { from, to: name })
    return true
  }

  async function remove(meant: Item[] = chosen.value ? [chosen.value] : []) {
    let gone = meant
    const request = (data: Data) => {
      gone = meant.map((item) => asItIsNow(item, data))
      return rules.remove!(gone)
    }
    if (!gone.length || !(await page.change(request))) return false
    wanted.value = wanted.value.filter((id) => find(id))
    await tellProgram(thing, { gone: gone.map(nameOf) })
    return true
  }

  async function makeDefault(item = chosen.value) {
    if (!(await change(rules.makeDefault!, item))) return false
    await tellProgram(thing)
    return true
  }

  return {
    get items() {
      return items.value
    },
    get chosen() {
      return chosen.value
    },
    /** Until the list was read, it isn't known whether there are any items. */
    get isRead() {
      return page.data !== undefined
    },
    get isChanging() {
      return page.isChanging
    },
    isChosen: (item: Item) => !!chosen.value && idOf(item) === idOf(chosen.value),
    rules: rules as Omit<ListRules<never, Item>, 'items'>,
    nameOf,
    choose,
    change,
    add: add as (request?: () => Promise<unknown>) => Promise<Item | undefined>,
    rename,
    remove,
    makeDefault,
  }
}
export type NamedList<Item> = ReturnType<typeof useNamedList<Item>>
