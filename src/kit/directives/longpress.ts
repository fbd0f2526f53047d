import type { Directive } from 'vue'
import { pause } from '@/shared/waiting/pause'
import { LONG_PRESS, pressOn } from '../press'

type Press = () => void
type Value = Press | { press: Press; enabled: boolean }

const UNREADABLE_DELAY = 1000 // ms

const values = new WeakMap<HTMLElement, Value>()

/** `v-longpress="press"`, `v-longpress.1500="{ press, enabled }"`: held still for so many ms. A short press is a click. */
export const longpress: Directive<HTMLElement, Value, string> = {
  created(node, { value, modifiers }) {
    values.set(node, value)
    const [wanted] = Object.keys(modifiers)
    const delay = wanted ? Number(wanted) || UNREADABLE_DELAY : LONG_PRESS
    let wasLong = false

    node.addEventListener('pointerdown', (event) => {
      wasLong = false
      if (event.button !== 0) return
      pause(delay, pressOn(event, delay).signal).then(
        () => (wasLong = run(node)),
        () => {}, // it was short
      )
    })
    // The lift of the finger makes one; a click without a detail is the page's own.
    node.addEventListener(
      'click',
      (event) => wasLong && event.detail && event.stopImmediatePropagation(),
      true,
    )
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
