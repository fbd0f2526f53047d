import { shallowRef, watch } from 'vue'
import { keyboard } from './open'

interface Left {
  /** The value that the field had. */
  value: string
  entry: unknown
}
let left = new WeakMap<HTMLElement, Left>()

/** What may let a field show the value of another thing. */
const CHOICES = 'button:not([role=checkbox], [role=switch]), tr, [role=treeitem]'

/** An entry belongs to what the field was about when it was typed. */
export const forgetLeftEntries = ({ target }: Event) => {
  const tapped = target as Element
  if (!tapped.closest('.field') && tapped.closest(CHOICES)) left = new WeakMap()
}

/**
 * What is typed into the open keyboard. Who taps beside it or on the next field, instead of the confirm key, finds the
 * entry as he has left it when he opens the field again, unless its value has changed since.
 */
export function useEntry<Entry>(start: Entry) {
  const { field } = keyboard.value!
  const value = JSON.stringify(start)
  const before = left.get(field)
  const entry = shallowRef(before?.value === value ? (before.entry as Entry) : start)
  watch(entry, (now) => left.set(field, { value, entry: now }), { flush: 'sync' })
  return { entry, forget: () => left.delete(field) }
}
