import { shallowRef, watch, type VNode } from 'vue'
import { keyboard, type OpenKeyboard } from './open'

interface Left {
  /** The value that the field had. */
  value: string
  entry: unknown
  draw: OpenKeyboard['draw']
}
const left = new Map<HTMLElement, Left>()

/** The field's value, as its keyboard would begin with it now. */
const valueOf = ({ draw }: Pick<Left, 'draw'>) =>
  JSON.stringify((draw() as VNode[])[0].props!.start)

/** What acts on the values around it: at a click, or as soon as it is touched. */
const ACTS: Record<string, string> = {
  click: '[data-kind=main]:not([data-stops]), [data-uses-values]',
  pointerdown: '[data-uses-values=touched]',
}
const dialogOf = (element: Element) => element.closest('[role=dialog]')

/** What may let a field show the value of another thing. */
const CHOICES = 'button:not([role=checkbox], [role=switch]), tr, [role=treeitem]'
const CHOOSES_NOTHING = '.field, [data-stops], [data-runs]'

/** No button acts while an entry is left that it would miss: the keyboard comes back instead. */
export function guardEntries(event: Event) {
  const tapped = event.target as Element
  const button = tapped.closest(ACTS[event.type])
  if (button && [...left].some((entry) => isAround(button, entry) && comesBack(entry))) {
    event.preventDefault() // the caret stays in the keyboard
    event.stopImmediatePropagation()
  } else if (event.type === 'click') forgetEntries(tapped)
}

const isAround = (button: Element, [field]: [HTMLElement, Left]) =>
  dialogOf(field) === dialogOf(button)

/** Not on a hidden screen, nor in a field that is locked. */
function comesBack([field, entry]: [HTMLElement, Left]) {
  if (!field.getClientRects().length || valueOf(entry) !== entry.value) return false
  if (keyboard.value?.field !== field) {
    field.scrollIntoView({ block: 'nearest' })
    field.click()
  }
  return keyboard.value?.field === field
}

/** An entry belongs to what the field was about when it was typed. A dialog that came over it changes nothing there. */
function forgetEntries(tapped: Element) {
  if (tapped.closest(CHOOSES_NOTHING) || !tapped.closest(CHOICES)) return
  const dialog = dialogOf(tapped)
  for (const field of left.keys()) if (!dialog || dialog.contains(field)) left.delete(field)
}

/** Whether a tap beside the open keyboard counts as its confirm key: that on the main button of the dialog around it. */
export function confirmsEntry(tapped: Element) {
  const { field } = keyboard.value!
  const dialog = dialogOf(field)
  const button = tapped.closest(ACTS.click)
  return !!dialog && !!button && dialogOf(button) === dialog && left.has(field)
}

/**
 * What is typed into the open keyboard, and what its confirm key does. Who taps beside it or on the next field, instead
 * of that key, finds the entry as he has left it when he opens the field again, unless its value has changed since.
 */
export function useEntry<Entry>(start: Entry, confirm: () => void) {
  const open = keyboard.value!
  open.confirm = confirm
  const { field, draw } = open
  const value = valueOf(open)
  const before = left.get(field)
  const entry = shallowRef(before?.value === value ? (before.entry as Entry) : start)
  const forget = () => left.delete(field)
  const isStart = (now: Entry) => JSON.stringify(now) === JSON.stringify(start)
  const note = (now: Entry) =>
    isStart(now) ? forget() : left.set(field, { value, entry: now, draw })
  watch(entry, note, { flush: 'sync' })
  return { entry, forget }
}
