/*
 * Looks up and checks items by name or range, throwing a refusal where something does not fit, so
 * callers go on without testing a result.
 */
import { nameTaken } from '../../../backend/files'
import { Refusal } from '../../../doors/refusal'

export function findNamed<Item extends { name: string }>(items: Item[], name: string) {
  const item = items.find((one) => one.name === name)
  if (!item) throw new Refusal(404, `There is no "${name}"`, `“${name}”不存在`)
  return item
}

/**
 * A rename must leave the item itself out of `others`, or keeping its name would be refused.
 */
export function demandFreeName(others: { name: string }[], name: string) {
  if (!name.trim()) throw new Refusal(400, 'The name is empty', '名称为空')
  if (others.some((one) => one.name === name)) throw nameTaken()
}

export function demandWithin(key: string, value: number, min = -Infinity, max = Infinity) {
  if (value < min || value > max)
    throw new Refusal(400, `${key} is out of range`, `${key} 超出范围`)
}

export const withDefault = <Item>(items: Item[], chosen: Item) =>
  items.map((one) => ({ ...one, hasDefault: one === chosen }))
