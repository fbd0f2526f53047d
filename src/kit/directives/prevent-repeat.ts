import type { Directive } from 'vue'

/** `v-prevent-repeat="1000"`: of several clicks within the time, 500 ms unless given, only the first counts. */
export const preventRepeat: Directive<HTMLElement, number | undefined> = {
  created(node, { value = 500 }) {
    let free = 0
    const drop = (event: Event) => {
      if (event.timeStamp < free) return event.stopImmediatePropagation()
      free = event.timeStamp + value
    }
    node.addEventListener('click', drop, true)
  },
}
