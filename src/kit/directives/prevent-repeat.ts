import type { Directive } from 'vue'

const REACH = 40 // px

/** The last click on a guarded thing: what it removes may bring the next one's button under the finger. */
let last = { free: 0, clientX: 0, clientY: 0 }

/**
 * `v-prevent-repeat="1000"`: of several clicks within the time, 500 ms unless given, only the first counts. Guarded
 * buttons in the same place are one.
 */
export const preventRepeat: Directive<HTMLElement, number | undefined> = {
  created(node, { value = 500 }) {
    let free = 0
    const drop = (event: MouseEvent) => {
      const { timeStamp, clientX, clientY } = event
      const isHere = Math.hypot(clientX - last.clientX, clientY - last.clientY) < REACH
      if (timeStamp < free || (isHere && timeStamp < last.free))
        return event.stopImmediatePropagation()
      free = timeStamp + value
      last = { free, clientX, clientY }
    }
    node.addEventListener('click', drop, true)
  },
}
