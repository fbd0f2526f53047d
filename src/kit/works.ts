import { shallowRef } from 'vue'

/** Whether a page is at work on its data: `<busy-mask v-if="works.isBusy" shows-late />`. */
export function useWorks() {
  const count = shallowRef(0)

  async function busyWith<Result>(work: Promise<Result>) {
    count.value++
    try {
      return await work
    } finally {
      count.value--
    }
  }

  return {
    get isBusy() {
      return count.value > 0
    },
    busyWith,
    /** A second tap adds or deletes nothing more. */
    unlessBusy: (work: () => Promise<unknown>) => (count.value ? undefined : busyWith(work())),
  }
}
