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
 * tap.
 */
export function guardKeys() {
  for (const tap of TAPS) window.addEventListener(tap, guard, true)
}

let touched: Element | null // another key may lie under the finger when it is lifted

function guard(event: Event) {
  const target = event.target as Element
  if (!target.closest?.('[data-keys]')) return
  event.stopImmediatePropagation()
  if (event.type === 'mousedown' && !target.matches('input, textarea')) event.preventDefault() // the focus stays

  const key = target.closest<HTMLElement>('[data-key]')
  if (event.type === 'pointerdown') touched = key
  if (event.type === (key?.dataset.key || 'pointerdown') && key === touched)
    key?.dispatchEvent(new Event('press'))
}
