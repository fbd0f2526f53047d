import { showPassing, type Passing } from './toasts/passing'

type Notice = Omit<Passing, 'type' | 'place'> & { title: string }

/** Tells in the corner that work in the background has ended. With a duration of 0 it stays until it is closed. */
export const notify = (notice: Notice, duration = 3000) =>
  showPassing({ ...notice, type: 'info', place: 'corner' }, duration)
