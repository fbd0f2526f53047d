import { shallowReactive } from 'vue'
import type { IconName } from '../icons'

/** A toast or a notification. */
export interface Passing {
  text: string
  type: 'success' | 'warning' | 'error' | 'info' | 'loading'
  place: 'top' | 'bottom' | 'corner'
  title?: string
  detail?: string
  /** In place of its type's. */
  icon?: IconName
  /** The operator has closed it. */
  whenDismissed?: () => void
}

interface Shown extends Passing {
  timer?: ReturnType<typeof setTimeout>
  close(): void
}

/** `ToastHost` draws them. */
export const passing = shallowReactive(new Map<string, Shown>())

/** A notice that is already there is shown once, and its time begins anew. Gives the way to close it. */
export function showPassing(notice: Passing, duration: number, key = JSON.stringify(notice)) {
  function close() {
    clearTimeout(passing.get(key)?.timer)
    passing.delete(key)
  }
  clearTimeout(passing.get(key)?.timer)
  passing.set(key, { ...notice, close, timer: duration ? setTimeout(close, duration) : undefined })
  return close
}
