import type { state } from '@/store'

type Store = typeof state
type Module = keyof Store & string

/** "data/isAuto" and its like, for tables that name a place in the store. */
export type StoreKey = { [M in Module]: `${M}/${keyof Store[M] & string}` }[Module]
export type StoreValue<Key extends StoreKey> = Key extends `${infer M extends Module}/${infer K}`
  ? Store[M][K & keyof Store[M]]
  : never
