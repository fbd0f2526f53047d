import { PROGRAM_IDS } from '@/shared/robot/io-actions'

/** The one after the highest; after the last of all, the lowest that is free. Nothing when all are taken. */
export function nextId(entries: readonly { id: number }[]) {
  const taken = entries.map(({ id }) => id)
  const next = Math.max(0, ...taken) + 1
  if (next <= PROGRAM_IDS.max) return next
  for (let id = PROGRAM_IDS.min; id <= PROGRAM_IDS.max; id++) if (!taken.includes(id)) return id
}
