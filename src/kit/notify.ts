import { showPassing } from './toasts/passing'

/** Tells in the corner that work in the background has ended. With a duration of 0 it stays until it is closed. */
export const notify = (notice: { title: string; text: string; detail?: string }, duration = 3000) =>
  showPassing({ ...notice, type: 'info', place: 'corner' }, duration)
