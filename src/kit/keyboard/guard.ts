const TAPS = [
  'pointerdown',
  'pointerup',
  'mousedown',
  'mouseup',
  'click',
  'touchstart',
  'touchend',
] as const

const DOUBLE_TAP = { time: 500, reach: 40 } // ms, px

/**
 * Taps inside `data-keys` reach nothing else: no field loses its focus, and nothing closes under the finger.
 * A key in there hears `press` instead: with `data-key` when it is touched, with `data-key="click"` after the whole
 * tap. Call it before anything else listens to the window.
 */
export function guardKeys() {
  for (const tap of TAPS) window.addEventListener(tap, guard, true)
}

let touched: Element | null // another key may lie under the finger when it is lifted
let pressed: MouseEvent | undefined // the last tap that may have closed a keyboard or a dialog
let isRest = false // the tap that is under way, of a double one

function guard(event: Event) {
  const target = event.target as Element
  if (!target.closest?.('[data-keys]')) {
    if (event.type === 'pointerdown') isRest = isRestOf(pressed, event as PointerEvent)
    if (isRest) return drop(event)
    if (event.type === 'pointerdown') pressed = undefined // a tap elsewhere: no double tap follows
    if (event.type === 'click' && target.closest?.('[role=dialog]')) pressed = event as MouseEvent
    return
  }
  event.stopImmediatePropagation()
  if (event.type === 'mousedown' && !target.matches('input, textarea')) event.preventDefault() // the focus stays

  const key = target.closest<HTMLElement>('[data-key]')
  if (event.type === 'pointerdown') touched = key
  const isPressed = event.type === (key?.dataset.key || 'pointerdown') && key === touched
  if (!isPressed) return
  if (event.type === 'click') pressed = event as MouseEvent
  key?.dispatchEvent(new Event('press'))
}

function drop(event: Event) {
  event.stopImmediatePropagation()
  if (event.type !== 'touchstart') event.preventDefault() // that one is passive
  if (event.type === 'touchend' || event.type === 'click') isRest = false // the last of a tap
}

/** Of a double tap that has closed a keyboard or a dialog the second one would press what lay below. STOP hears it. */
const isRestOf = (
  tap: MouseEvent | undefined,
  { target, timeStamp, clientX, clientY }: PointerEvent,
) =>
  !!tap &&
  !(tap.target as Element).isConnected &&
  !(target as Element).closest('[data-topmost]') &&
  timeStamp - tap.timeStamp < DOUBLE_TAP.time &&
  Math.hypot(clientX - tap.clientX, clientY - tap.clientY) < DOUBLE_TAP.reach
