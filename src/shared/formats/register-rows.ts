import { compareCells } from './compare'
import { isFloatFormat } from './registers'

/** Where a signal of a fieldbus lies. */
export interface RegisterPlace {
  /** What else two signals must share to be on one register: device and type, or direction and kind. */
  area: string
  /** A signal without one shares its register with nobody. */
  address?: number
  /** Only of a signal that is a whole register. */
  format?: string
}

export interface RegisterRow<Signal> {
  signal: Signal
  /** Lies on a Float's second register: shown under the Float, neither edited nor given a value. */
  isSecondHalf: boolean
  /** A Float without a signal on the next register: its value can't be entered. */
  lacksSecondHalf: boolean
  /** Of a Float: the first signal on the next register. */
  partner?: Signal
}

export interface RowOrder<Signal> {
  cellOf(signal: Signal): string | number
  isDescending: boolean
}

/** The signals of one register stand together, at the place of the first, and a Float's second half right under them. */
export function registerRows<Signal>(
  signals: readonly Signal[],
  placeOf: (signal: Signal) => RegisterPlace,
  order?: RowOrder<Signal>,
): RegisterRow<Signal>[] {
  const isFloat = (signal: Signal) => isFloatFormat(placeOf(signal).format)
  const groups = pairGroups(signals, placeOf, isFloat)
  if (order) {
    const inOrder = (a: Signal, b: Signal) =>
      compareCells(order.cellOf(a), order.cellOf(b)) * (order.isDescending ? -1 : 1)
    for (const { own } of groups) own.sort(inOrder)
    groups.sort((a, b) => inOrder(a.own[0], b.own[0]))
  }
  return groups.flatMap(({ own, second }) => [
    ...own.map((signal) => ({
      signal,
      isSecondHalf: false,
      lacksSecondHalf: isFloat(signal) && !second.length,
      partner: isFloat(signal) ? second[0] : undefined,
    })),
    ...second.map((signal) => ({ signal, isSecondHalf: true, lacksSecondHalf: false })),
  ])
}

function pairGroups<Signal>(
  signals: readonly Signal[],
  placeOf: (signal: Signal) => RegisterPlace,
  isFloat: (signal: Signal) => boolean,
) {
  const groups = new Map<unknown, RegisterPlace & { own: Signal[]; second: Signal[] }>()
  for (const signal of signals) {
    const place = placeOf(signal)
    const key = place.address === undefined ? Symbol() : `${place.area} ${place.address}`
    if (!groups.has(key)) groups.set(key, { ...place, own: [], second: [] })
    groups.get(key)!.own.push(signal)
  }

  // From the lowest address, since a second half takes none of its own.
  const byAddress = [...groups].sort(([, a], [, b]) => (a.address ?? 0) - (b.address ?? 0))
  for (const [key, group] of byAddress) {
    if (!groups.has(key) || group.address === undefined || !group.own.some(isFloat)) continue
    const nextKey = `${group.area} ${Number(group.address) + 1}`
    group.second = groups.get(nextKey)?.own ?? []
    groups.delete(nextKey)
  }
  return [...groups.values()]
}
