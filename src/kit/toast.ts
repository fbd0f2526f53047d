import { showPassing, type Passing } from './toasts/passing'

/** A short notice that goes by itself, or stays with a duration of 0. It gives the way to close it early. */
export const toast = (
  text: string,
  type: Passing['type'] = 'info',
  duration = 3000, // ms
  place: 'top' | 'bottom' = 'top',
) => showPassing({ text, type, place }, duration)
