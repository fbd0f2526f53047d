import { watch } from 'vue'
import { pause } from '@/shared/waiting/pause'
import { useScope } from './scope'

/**
 * Acts when the component is shown and when `source` changes: at once, then with `ms` of rest after each time. The
 * last change is always acted on. Call it in `setup`.
 */
export function useThrottled(source: () => unknown, ms: number, act: () => unknown) {
  useScope().own(() => {
    let isDue = false
    let isBusy = false

    async function catchUp() {
      isDue = true
      if (isBusy) return
      isBusy = true
      try {
        while (isDue) {
          isDue = false
          await act()
          await pause(ms)
        }
      } finally {
        isBusy = false
      }
    }

    const stop = watch(source, catchUp, { immediate: true })
    return () => {
      stop()
      isDue = false
    }
  })
}
