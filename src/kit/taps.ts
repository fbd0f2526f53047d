import { guardKeys } from './keyboard/guard'
import { confirmsEntry } from './keyboard/left-entry'

const QUICK = 500 // ms between two taps
const FINGER = 40 // px
const FINGERTIP = 20

const CONTROLS = 'button, input, textarea, [contenteditable], [role=slider], [role=treeitem], tr'
const LAYERS = '[style*="z-index"]' // dialogs, menus and keyboards lie over each other

const STOPS = '[data-stops]:not([data-stops=click])'

/** What takes only the first of two quick taps. */
const ONCE = 'button:not([data-repeats], [role=checkbox], [role=switch])'

/** Fields do no harm: they open their keyboard. */
const ACTS = 'button:not(.field-box), [role=slider], [role=treeitem], tr'

interface Tap {
  pointerId: number
  /** Nothing, if all it did was close a menu. */
  control?: Element
  said?: string
  /** The tap's click has come, too. */
  isClick?: boolean
  /** It stops something, which was done at the touch. */
  isStop?: boolean
  end: { timeStamp: number; clientX: number; clientY: number }
}
let tap: Tap | undefined // the one under way, if it may reach anything
let last: Tap | undefined
let resting: number | undefined // the pointer of the last finger, until it is lifted

let heardAt = -Infinity // when a finger was last put down or lifted, or a key pressed
let quiet = Infinity // ms from then to what is being answered
let touchedAt = -Infinity

const touched = () => void (touchedAt = performance.now())

/** When a finger or a key was last put down or lifted, as `performance.now()` tells it: either can give an order. */
export const lastTouch = () => touchedAt

/** Whether a finger rests on the screen. */
export const isTouched = () => resting !== undefined

/** Whether the operator has tapped so shortly before this tap, wherever that was. */
export const hasJustTapped = (ms: number) => quiet < ms

function listen({ timeStamp }: Event) {
  quiet = timeStamp - heardAt
  heardAt = timeStamp
}

/**
 * A finger meets what it saw. Of two quick taps in one place the second reaches only what took the first and still says
 * the same; a tap that closes a menu does nothing else, and one on what has just come does nothing (`just-come.ts`). What
 * is marked with `data-stops` takes every tap, and is clicked at the first touch: a browser makes no click for a finger
 * that slides off, nor while another one rests on the screen. Call it before anything else listens to the window.
 */
export function guardTaps() {
  for (const name of ['pointerdown', 'pointerup', 'keydown', 'keyup'])
    window.addEventListener(name, touched, true)
  window.addEventListener('pointerdown', touch, true)
  document.addEventListener('pointerdown', stop, true)
  window.addEventListener('pointerup', lift, true)
  window.addEventListener('pointercancel', cancel, true)
  window.addEventListener('click', click, true)
  window.addEventListener('keydown', press, true)
  guardKeys()
}

function touch(event: PointerEvent) {
  listen(event)
  resting = event.pointerId
  const target = event.target as Element
  const [control, said] = seenAt(target)
  const isTick = confirmsEntry(target)
  const hasClosed = closeBeside(target)
  const isSecond = !!last && event.timeStamp - last.end.timeStamp < QUICK
  const isAgain = isSecond && isSame(last!, control, said)

  tap = { pointerId: event.pointerId, control, said, end: event }
  tap.isStop = !!target.closest(STOPS)
  if (tap.isStop) return
  if (isRefused(target)) {
    tap = undefined
  } else if (hasClosed) {
    if (!isTick && target.closest('[data-runs]')) return
    tap.control = undefined
  } else if (isAgain) {
    if (last!.isClick && control.matches(ONCE)) tap = undefined
    return // a key that works while it is held hears each press
  } else {
    if (!isSecond || !isNear(last!, event, control) || isNeighbour(control)) return
    tap = undefined
  }
  drop(event)
}

/** By what has just come, which hears so. A dialog stays where it is while the screen that it lies over moves. */
function isRefused(target: Element) {
  if (target.closest('[data-stops]')) return false
  const place = target.closest(ACTS) && target.closest(`[data-just-come], ${LAYERS}`)
  if (!place?.matches('[data-just-come]')) return false
  place.dispatchEvent(new Event('refused'))
  return true
}

const stop = ({ target }: Event) => (target as Element).closest<HTMLElement>(STOPS)?.click()

function lift(event: PointerEvent) {
  heardAt = event.timeStamp
  if (event.pointerId === resting) resting = undefined
  if (event.pointerId === tap?.pointerId) last = Object.assign(tap, { end: event })
}

/** The finger scrolls. */
function cancel({ pointerId }: PointerEvent) {
  if (pointerId === resting) resting = undefined
  if (pointerId === tap?.pointerId) tap = undefined
}

function click(event: MouseEvent) {
  if (!event.detail) return // a key's, or the page's own
  const [control, said] = seenAt(event.target as Element)
  if (tap && !tap.isStop && (isSame(tap, control, said) || isRow(tap, control))) tap.isClick = true
  else drop(event)
}

/** Enter that is held would press a button thirty times a second. */
function press(event: KeyboardEvent) {
  listen(event)
  const target = event.target as Element
  if (!['Enter', ' '].includes(event.key) || !target.matches?.('button')) return
  const isRepeated = event.repeat && event.key === 'Enter' && target.matches(ONCE)
  if (isRepeated || isRefused(target)) event.preventDefault()
}

function drop(event: Event) {
  event.stopImmediatePropagation()
  event.preventDefault()
}

/** What a finger takes for one thing, and what it says. Numbers may count on. */
function seenAt(target: Element | null): [control: Element, said?: string] {
  const control = target?.closest('[data-keyboard]') ? null : target?.closest(CONTROLS)
  if (!control) return [target?.closest(LAYERS) ?? document.body]
  return [control, (control.ariaLabel || control.textContent!).replace(/\P{L}/gu, '')]
}

/** Whether a tap meets the same control, be it drawn anew. */
const isSame = (tap: Tap, control: Element, said?: string) =>
  said === tap.said && (control === tap.control || (!!said && tap.control?.isConnected === false))

/** Live values change while a finger is on their row. */
const isRow = (tap: Tap, control: Element) => control === tap.control && control.matches('tr')

/** A tab changes nothing, so it may be hit close to what has led there. */
const isNear = ({ end }: Tap, { clientX, clientY }: PointerEvent, control: Element) =>
  Math.hypot(clientX - end.clientX, clientY - end.clientY) <
  (control.matches('[role=tab]') ? FINGERTIP : FINGER)

/** Whether a control lay beside what took the last tap, and still does: the finger has moved on. */
function isNeighbour(control: Element) {
  const { clientX, clientY } = last!.end
  const [there] = seenAt(document.elementFromPoint(clientX, clientY))
  return (
    there !== control &&
    there === last!.control &&
    there.closest(LAYERS) === control.closest(LAYERS)
  )
}

interface Overlay {
  /** Whether a tap there leaves it open. */
  holds(target: Element): boolean
  close(tapped: Element): void
}

/** In this layer or over it, as an alarm is that has come since: that isn't beside it. */
export const isAbove = (layer: number, target: Element) =>
  Number(getComputedStyle(target.closest(LAYERS) ?? document.body).zIndex) >= layer

/** What is open and closes at a tap beside it, such as a menu. */
export const openOverlays = new Set<Overlay>()

/** Whether there was something to close. */
export function closeBeside(target: Element) {
  const left = [...openOverlays].filter((overlay) => !overlay.holds(target))
  for (const overlay of left) overlay.close(target)
  return left.length > 0
}
