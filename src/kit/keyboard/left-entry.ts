import { shallowRef, watch, type VNode } from 'vue'
import { keyboard, type OpenKeyboard } from './open'

interface Left {
  /** The value that the field had. */
  value: string
  entry: unknown
  draw: OpenKeyboard['draw']
}
const left = new Map<HTMLElement, Left>()

/** The field's value, as its keyboard would begin with it now. That of a live one says nothing: it changes by itself. */
const valueOf = ({ field, draw }: Pick<OpenKeyboard, 'field' | 'draw'>) =>
  field.matches('[data-live]') ? '' : JSON.stringify((draw() as VNode[])[0].props!.start)

/** What acts on the values around it: at a click, or as soon as it is touched. One that is off may wait for an entry. */
const ACTS: Record<string, string> = {
  click: '[data-kind=main]:not([data-stops]), [data-uses-values]',
  pointerdown: '[data-uses-values=touched], [data-kind=main]:disabled, [data-uses-values]:disabled',
}
/** What is typed into a dialog or a search is nothing to the page around it. */
const formOf = (element: Element) => element.closest('[role=dialog], [role=search]')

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

const isAround = (button: Element, [field]: [HTMLElement, Left]) => formOf(field) === formOf(button)

/** Not if the field is locked, or shows another value by now. */
function comesBack([field, entry]: [HTMLElement, Left]) {
  if (keyboard.value?.field === field) return true
  if (valueOf({ field, ...entry }) !== entry.value || !canBeFelt(field)) return false // the latter scrolls
  field.click()
  if (keyboard.value?.field !== field) return false
  keyboard.value.cameBackWith = entry
  return true
}

/** Whether a finger reaches it, be it under a menu: not on a hidden screen, nor in a form that takes no taps now. */
function canBeFelt(field: HTMLElement) {
  field.scrollIntoView({ block: 'nearest' })
  const { x, y, width, height } = field.getBoundingClientRect()
  const there = document.elementsFromPoint(x + width / 2, y + height / 2)
  return there.some((element) => field.contains(element))
}

/** An entry belongs to what the field was about when it was typed. A dialog is about one thing for as long as it is open. */
function forgetEntries(tapped: Element) {
  if (tapped.closest(CHOOSES_NOTHING) || !tapped.closest(CHOICES)) return
  const form = formOf(tapped)
  const isDialog = form?.matches('[role=dialog]')
  for (const field of left.keys())
    if (!field.isConnected || (!isDialog && formOf(field) === form)) left.delete(field)
}

/** Who closes a keyboard again that came back by itself doesn't want that entry. */
export function giveUpEntry() {
  const { field, cameBackWith } = keyboard.value!
  if (cameBackWith && left.get(field) === cameBackWith) left.delete(field)
}

/** Whether a tap beside the open keyboard counts as its confirm key: that on a main button of the same dialog or page. */
export function confirmsEntry(tapped: Element) {
  const field = keyboard.value?.field
  const button = tapped.closest(ACTS.click)
  return !!field && !!button && formOf(button) === formOf(field) && left.has(field)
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
  const forget = () => left.delete(field)
  if (left.get(field)?.value !== value) forget()
  const entry = shallowRef((left.get(field)?.entry ?? start) as Entry)
  const isStart = (now: Entry) => JSON.stringify(now) === JSON.stringify(start)
  const note = (now: Entry) =>
    isStart(now) ? forget() : left.set(field, { value, entry: now, draw })
  watch(entry, note, { flush: 'sync' })
  return { entry, forget }
}
