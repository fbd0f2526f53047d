import type { Directive } from 'vue'
import { state } from '@/store'
import './scrollbar.css'

const SHORTEST = 100 // px of the design: a thumb that a finger can hold

interface Lengths {
  clientHeight: number
  scrollHeight: number
  scrollTop: number
}

/** Where the thumb stands in its track; nothing when all is seen. */
function thumbOf({ clientHeight, scrollHeight, scrollTop }: Lengths, shortest: number) {
  const range = scrollHeight - clientHeight
  if (range <= 0) return undefined
  const height = Math.max(shortest, clientHeight ** 2 / scrollHeight)
  const track = clientHeight - height
  return { height, track, range, top: (scrollTop / range) * track }
}

const watchers = new WeakMap<HTMLElement, { place(): void; stop(): void }>()

/** `v-custom-scrollbar="true"`: a thumb over the right edge of a scrolling element that a finger can drag. */
export const customScrollbar: Directive<HTMLElement, boolean> = {
  mounted(node, { value }) {
    if (!value) return
    const thumb = node.appendChild(document.createElement('div'))
    thumb.className = 'custom-scrollbar'
    const measure = () => thumbOf(node, SHORTEST * state.data.heightScale)

    // Scrolling and dragging report once a frame.
    const place = () => {
      const { top = 0, height = 0 } = measure() ?? {}
      const box = node.getBoundingClientRect()
      thumb.style.visibility = height ? 'visible' : 'hidden'
      thumb.style.height = `${height}px`
      thumb.style.top = `${box.top + top}px`
      thumb.style.left = `${box.right - thumb.offsetWidth}px`
    }
    node.addEventListener('scroll', place)
    node.addEventListener('pointerenter', place)
    const size = new ResizeObserver(place)
    size.observe(node)
    watchers.set(node, { place, stop: () => size.disconnect() })

    thumb.addEventListener('pointerdown', (down) => {
      const start = node.scrollTop
      const { range, track } = measure()!
      thumb.setPointerCapture(down.pointerId)
      thumb.onpointermove = (move) => {
        node.scrollTop = start + ((move.clientY - down.clientY) / track) * range
      }
      thumb.onlostpointercapture = () => (thumb.onpointermove = null)
      down.preventDefault()
      down.stopPropagation()
    })
  },
  updated: (node) => watchers.get(node)?.place(),
  beforeUnmount: (node) => watchers.get(node)?.stop(),
}
