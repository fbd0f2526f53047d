import { on } from '@/store/bus'

/**
 * A dialog of which only the latest is of interest: it takes the place of the one before. `closeSidebarAllDialog` ends
 * it as well, unless it is an alarm.
 */
export function singleDialog({ isAlarm = false } = {}) {
  let life: AbortController | undefined
  const close = () => life?.abort()
  if (!isAlarm) on('closeSidebarAllDialog', close)

  return {
    close,
    get isOpen() {
      return !!life && !life.signal.aborted
    },
    async show<Answer>(open: (signal: AbortSignal) => Promise<Answer>) {
      close()
      const mine = (life = new AbortController())
      const answer = await open(mine.signal)
      mine.abort()
      return answer
    },
  }
}
