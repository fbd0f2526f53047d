type Check<T> = (value: unknown) => value is T

/**
 * How a value of the wire must look, written as the value is: `{ name: text, pose: [number] }`. A record may hold
 * more than its shape names, so name only what the readers rely on.
 */
export type Shape<T> =
  | Check<T>
  | ([T] extends [readonly (infer Item)[]]
      ? readonly [Shape<Item>]
      : [T] extends [object]
        ? { [Name in keyof T]?: Shape<T[Name]> }
        : never)

export function fits<T>(value: unknown, shape: Shape<T>): value is T {
  if (typeof shape === 'function') return shape(value)
  if (Array.isArray(shape))
    return Array.isArray(value) && value.every((item) => fits<unknown>(item, shape[0]))
  return (
    isRecord(value) &&
    Object.entries(shape).every(([name, part]) => fits(value[name], part as Check<unknown>))
  )
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const isBlank = (value: unknown) => isRecord(value) && !Object.keys(value).length

export const anything = (_value: unknown): _value is unknown => true
export const text = (value: unknown) => typeof value === 'string'
export const flag = (value: unknown) => typeof value === 'boolean'
export const number = <T extends number>(value: unknown): value is T => Number.isFinite(value)

/** A name of an enumeration, such as "PowerOff". One that only a newer peer knows is still truer than the last one. */
export const word = <T extends string>(value: unknown): value is T =>
  text(value) && /^[A-Z]\w*$/.test(value)

export const oneOf =
  <const T>(...values: T[]): Check<T> =>
  (value): value is T =>
    values.includes(value as T)

/** A list of so many numbers, or more. */
export const numbers =
  (least: number): Check<number[]> =>
  (value): value is number[] =>
    fits<number[]>(value, [number]) && value.length >= least

/** A value that may be missing, or null. */
export const optional =
  <T>(shape: Shape<NoInfer<NonNullable<T>>>): Check<T> =>
  (value): value is T =>
    value === undefined || value === null || fits(value, shape)

/** A record with any names. */
export const tableOf =
  <T>(shape: Shape<NoInfer<T>>): Check<Record<string, T>> =>
  (value): value is Record<string, T> =>
    isRecord(value) && Object.values(value).every((entry) => fits(entry, shape))
