import type { IconName } from '../icons'

export interface Option<Value> {
  value: Value
  label: string
  icon?: IconName
  disabled?: boolean
  /** Small, at the end of its line in a select's list. */
  note?: string
  /** Neighbours of one group stand under this heading, in a select and in a side menu. */
  group?: string
}

/** Whole options, names that are their own labels, or labels by value: `{ on: t('On'), off: t('Off') }`. */
export type Options<Value> =
  | readonly (Option<Value> | (Value & (string | number)))[]
  | { readonly [Name in Value & string]?: string }

export function listOptions<Value>(options: Options<Value>): Option<Value>[] {
  if (!Array.isArray(options))
    return Object.entries(options).map(([value, label]) => ({ value, label }) as Option<Value>)
  return options.map((one) => (typeof one === 'object' ? one : { value: one, label: String(one) }))
}

/** The heading that stands before an option, if one does. */
export function headingAt(options: readonly Option<unknown>[], place: number) {
  const { group } = options[place]
  return group === options[place - 1]?.group ? undefined : group
}

/** One that is an object may be told anew. */
const keyOf = ({ value, label }: Option<unknown>) => (Object(value) === value ? label : value)

/** For a list that is open, where nothing may move under a finger: what comes stands at the end, and what goes is off. */
export function inPlace<Value>(shown: readonly Option<Value>[], now: readonly Option<Value>[]) {
  const added = [...now]
  const kept = shown.map((option) => {
    const at = added.findIndex((one) => keyOf(one) === keyOf(option))
    return at < 0 ? { ...option, disabled: true } : added.splice(at, 1)[0]
  })
  return [...kept, ...added]
}
