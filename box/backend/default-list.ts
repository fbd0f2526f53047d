/*
 * Keeps a list of named entries, one of them the default, behind two callbacks: `all` gives the
 * present list and `store` takes a whole new one. Each operation reads the list afresh, refuses
 * bad input before it stores, and builds new entries instead of editing old ones.
 */
import { nextFreeName } from '@/shared/formats/names'
import { emptyName, Refusal } from '../doors/refusal'
import { nameTaken } from './files'

interface Entry {
  name: string
  isDefault: boolean | 0 | 1
}

export function findNamed<Item extends { name: string }>(items: Item[], name: string) {
  const item = items.find((one) => one.name === name)
  if (!item) throw new Refusal(404, `There is no "${name}"`, `“${name}”不存在`)
  return item
}

export function demandFreeName(others: { name: string }[], name: string) {
  if (!name.trim()) throw emptyName()
  if (others.some((one) => one.name === name)) throw nameTaken()
}

export function demandSomeLeft(rest: unknown[]) {
  if (!rest.length) throw new Refusal(400, 'The last one cannot be deleted', '不能删除最后一项')
}

/** Things with unique names, of which exactly one is the default. `word` begins the names of new ones. */
export function defaultList<Item extends Entry>(
  word: string,
  all: () => Item[],
  store: (items: Item[]) => void,
) {
  const find = (name: string) => findNamed(all(), name)

  function change(name: string, part: Partial<Item>) {
    const item = find(name)
    // Matches by identity, so `all` has to give the same objects on both calls; fresh copies would
    // match nothing and the change would be lost.
    store(all().map((one) => (one === item ? { ...one, ...part } : one)))
    return true
  }

  const withDefault = (items: Item[], chosen: Item) =>
    items.map((one) => ({ ...one, isDefault: one === chosen }))

  return {
    change,

    add(rest: Omit<Item, keyof Entry>) {
      const names = all().map(({ name }) => name)
      const item = { ...rest, name: nextFreeName(names, word), isDefault: !names.length } as Item
      store([...all(), item])
      return item
    },

    rename(name: string, newName: string) {
      // The entry itself is left out, so that renaming it to its present name is no clash.
      const others = all().filter((one) => one.name !== name)
      demandFreeName(others, newName)
      return change(name, { name: newName } as Partial<Item>)
    },

    /** The first one follows a default that goes. */
    remove(name: string) {
      const gone = find(name)
      const rest = all().filter((one) => one !== gone)
      demandSomeLeft(rest)
      // A default that remains keeps its place. Removing the default A from A, B, C finds none
      // left and makes B the default.
      store(withDefault(rest, rest.findLast(({ isDefault }) => isDefault) ?? rest[0]))
      return true
    },

    makeDefault(name: string) {
      store(withDefault(all(), find(name)))
      return true
    },
  }
}
