import { passing, showPassing, type Passing } from './toasts/passing'

/** A short notice that goes by itself, or stays with a duration of 0. It gives the way to close it early. */
export const toast = (
  text: string,
  type: Passing['type'] = 'info',
  duration = 3000, // ms
  place: 'top' | 'bottom' = 'top',
) => showPassing({ text, type, place }, duration)

let lastWork = 0

/** A toast with a spinner, for work under way. It comes with its first text and stays until it is closed. */
export function workToast() {
  const key = `work ${++lastWork}`
  return {
    show: (text: string) => void showPassing({ text, type: 'loading', place: 'top' }, 0, key),
    close: () => passing.get(key)?.close(),
  }
}
