const TAPS = [
  'pointerdown',
  'pointerup',
  'mousedown',
  'mouseup',
  'click',
  'touchstart',
  'touchend',
] as const

/**
 * Taps inside `data-keys` reach nothing else: no field loses its focus, and nothing closes under the finger.
 * A key in there hears `press` instead: with `data-key` when it is touched, with `data-key="click"` after the whole
 * tap. Call it before anything else listens to the window.
 */
export function guardKeys() {
  for (const tap of TAPS) window.addEventListener(tap, guard, true)
  for (const move of ['focusin', 'focusout'] as const) window.addEventListener(move, hide, true)
}

/** A dialog would take the focus back when it leaves for the keyboard of one of its fields. */
function hide(event: FocusEvent) {
  const ends = [event.target, event.relatedTarget]
  const isOurs = ends.some((end) => end instanceof Element && end.closest('[data-keyboard]'))
  if (isOurs) event.stopImmediatePropagation()
}

let touched: Element | null // another key may lie under the finger when it is lifted

function guard(event: Event) {
  const target = event.target as Element
  if (!target.closest?.('[data-keys]')) return
  event.stopImmediatePropagation()
  if (event.type === 'mousedown' && !target.matches('input, textarea')) event.preventDefault() // the focus stays

  const key = target.closest<HTMLElement>('[data-key]')
  if (event.type === 'pointerdown') touched = key
  const isPressed = event.type === (key?.dataset.key || 'pointerdown') && key === touched
  if (isPressed) key?.dispatchEvent(new Event('press'))
}
