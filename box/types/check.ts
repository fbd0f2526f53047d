import type { SdkCall } from '@/shared/wire/sdk'
import { isRecord } from '@/shared/wire/shape'
import { Refusal } from '../doors/refusal'
import { fieldOf, type Type } from './declared'

/** Larger numbers overflow in the first product, and nothing here is that large. */
const isUsable = (value: unknown) =>
  typeof value === 'number' && Math.abs(value) <= Number.MAX_SAFE_INTEGER

/** The first place at which a value isn't of its type, as ".poses[2]". A record may hold more than its type names. */
function wrongPlace(value: unknown, type: Type): string | undefined {
  const unless = (isRight: boolean) => (isRight ? undefined : '')
  switch (type.is) {
    case 'any':
      return undefined
    case 'function':
      return ''
    case 'string':
      return unless(typeof value === 'string')
    case 'number':
      return unless(isUsable(value))
    case 'value':
      return unless(value === type.value)
    case 'union':
      return nearestWrongPlace(value, type.of)
    case 'list':
      return Array.isArray(value) ? firstWrongPlace(value, value.keys(), () => type.of) : ''
    case 'tuple':
      if (!Array.isArray(value) || value.length > type.of.length) return ''
      return firstWrongPlace(value, type.of.keys(), (place) => type.of[place])
    case 'record': {
      if (!isRecord(value)) return ''
      const names = new Set([...type.fields.keys(), ...(type.others ? Object.keys(value) : [])])
      return firstWrongPlace(value, names, (name) => type.fields.get(name) ?? type.others!)
    }
  }
}

function firstWrongPlace<Key extends string | number>(
  whole: Record<Key, unknown>,
  keys: Iterable<Key>,
  typeAt: (key: Key) => Type,
) {
  for (const key of keys) {
    const place = wrongPlace(whole[key], typeAt(key))
    if (place !== undefined) return (typeof key === 'number' ? `[${key}]` : `.${key}`) + place
  }
}

/** Of the choice that the value followed farthest. */
function nearestWrongPlace(value: unknown, choices: Type[]) {
  let nearest = ''
  for (const choice of choices) {
    const place = wrongPlace(value, choice)
    if (place === undefined) return undefined
    if (place.length > nearest.length) nearest = place
  }
  return nearest
}

export const isOfType = (value: unknown, type: Type) => wrongPlace(value, type) === undefined

/** Refuses a value that isn't of its type. `name` is what the refusal calls it. */
export function checkType(name: string, value: unknown, type: Type) {
  const place = wrongPlace(value, type)
  if (place === undefined) return
  throw new Refusal(400, `${name}${place} is missing or wrong`, `${name}${place} 缺失或有误`)
}

/** A chain of calls with arguments of their types. JSON made null of those that were left out. */
export function checkCalls(calls: SdkCall[], root: Type): SdkCall[] {
  let offered: Type | undefined = root
  return calls.map(({ name, args }) => {
    const call = fieldOf(offered, name)
    if (call?.is !== 'function') throw new Error(`The robot knows no ${name}`)
    offered = call.gives
    const given = call.takes.map((type, place) =>
      args[place] === null && !isOfType(null, type) ? undefined : args[place],
    )
    checkType(name, given, { is: 'tuple', of: call.takes })
    return { name, args: given }
  })
}

/** What a saved record must have and lacks, at any depth, is as in the factory's. */
export function filledIn<Whole>(saved: unknown, factory: Whole, type?: Type): Whole {
  if (saved === undefined) return (type && isOfType(undefined, type) ? undefined : factory) as Whole
  if (type?.is !== 'record' || !isRecord(saved) || !isRecord(factory)) return saved as Whole
  const fields = Object.keys(factory)
    .filter((name) => type.fields.has(name))
    .map((name) => [name, filledIn(saved[name], factory[name], type.fields.get(name))])
  return { ...saved, ...Object.fromEntries(fields) }
}
