import { computed } from 'vue'

type Numbers = readonly number[]

/** In m and rad; at the end of an arm it is less than a pixel. */
const UNSEEN = 0.0002

/** Values of the arm that change only when that can be seen: sensors never rest. */
export const withoutJitter = (read: () => Numbers) =>
  computed<Numbers>((before) => {
    const now = read()
    return before?.length === now.length && now.every((value, i) => isUnseen(value - before[i]))
      ? before
      : now
  })

/** An angle may jump by a whole turn, and stays where it is. */
const isUnseen = (change: number) => Math.abs(2 * Math.sin(change / 2)) < UNSEEN
