/*
 * Refuses values outside their inclusive bounds, and rebuilds a list so that the chosen item,
 * found by identity, carries the default mark.
 */
import { Refusal } from '../../../doors/refusal'

export function demandWithin(key: string, value: number, min = -Infinity, max = Infinity) {
  if (value < min || value > max)
    throw new Refusal(400, `${key} is out of range`, `${key} 超出范围`)
}

export const withDefault = <Item>(items: Item[], chosen: Item) =>
  items.map((one) => ({ ...one, hasDefault: one === chosen }))
