import type { Directive } from 'vue'

type Press = () => void
type Value = Press | { press: Press; enabled: boolean }

const DELAY = 350 // ms
const UNREADABLE_DELAY = 1000
const REACH = 15 // px that a finger may tremble

const values = new WeakMap<HTMLElement, Value>()

/** `v-longpress="press"`, `v-longpress.1500="{ press, enabled }"`: held still for so many ms. A short press is a click. */
export const longpress: Directive<HTMLElement, Value, string> = {
  created(node, { value, modifiers }) {
    values.set(node, value)
    const [wanted] = Object.keys(modifiers)
    const delay = wanted ? Number(wanted) || UNREADABLE_DELAY : DELAY
    let start: PointerEvent | undefined
    let timer = 0
    let wasLong = false

    node.addEventListener('pointerdown', (event) => {
      wasLong = false
      if (event.button !== 0) return
      start = event
      clearTimeout(timer)
      timer = window.setTimeout(() => (wasLong = run(node)), delay)
    })
    node.addEventListener('pointermove', ({ clientX, clientY }) => {
      const isFar = (a: number, b: number) => Math.abs(a - b) > REACH
      if (start && (isFar(clientX, start.clientX) || isFar(clientY, start.clientY)))
        clearTimeout(timer)
    })
    for (const end of ['pointerup', 'pointerleave', 'pointercancel'])
      node.addEventListener(end, () => clearTimeout(timer))
    node.addEventListener('click', (event) => wasLong && event.stopImmediatePropagation(), true)
  },
  updated: (node, { value }) => void values.set(node, value),
}

/** Whether there was something to do. */
function run(node: HTMLElement) {
  const value = values.get(node)!
  const { press, enabled } = typeof value === 'function' ? { press: value, enabled: true } : value
  if (!enabled || !node.isConnected) return false
  press()
  return true
}
