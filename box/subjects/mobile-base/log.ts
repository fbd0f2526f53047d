/*
 * Keeps a bounded log in memory, filled at the start with made-up entries, one a minute up to a
 * minute ago. Ids only grow, and both queries page by them, with results oldest first.
 */
import { formatDateTime } from '@/shared/formats/times'
import type { AgvLogEntry } from '@/shared/wire/mobile-base'
import type { Clock } from '../../backend/clock'
import { STATIONS } from './hall'

const MOST = 10_000
const FIRST_ENTRIES = 240
const MINUTE = 60_000

/**
 * Two entries share a station: 2 is "Driving to A1", 3 is "Arrived at A1". After 16 the round
 * begins again.
 */
function earlierEntry(i: number) {
  if (i % 40 === 17) return '' // the controller writes such
  if (i % 40 === 35) return 'Self test passed\nLasers: 2 of 2\nDrives: 2 of 2'
  const { name } = STATIONS[Math.floor(i / 2) % 8]
  return i % 2 ? `Arrived at ${name}` : `Driving to ${name}`
}

/** The log of the base's own controller, oldest first. */
export class BaseLog {
  entries: (AgvLogEntry & { id: number })[] = []

  constructor(private clock: Clock) {
    for (let i = 0; i < FIRST_ENTRIES; i++)
      this.add(earlierEntry(i), clock.now() - (FIRST_ENTRIES - i) * MINUTE)
  }

  add(msg: string, time = this.clock.now()) {
    // Counted on from the last id, not from the length, which stops growing once old entries are
    // dropped.
    const id = (this.entries.at(-1)?.id ?? 0) + 1
    this.entries.push({ id, createdAt: formatDateTime(time), msg })
    if (this.entries.length > MOST) this.entries.shift()
  }

  before(id: number, limit: number) {
    const older = this.entries.filter((entry) => entry.id < id)
    // Gives the newest of the older entries. Without the 0, a limit above their number would make
    // a negative start and lose some.
    return older.slice(Math.max(0, older.length - limit))
  }

  after(id: number, limit: number) {
    return this.entries.filter((entry) => entry.id > id).slice(0, Math.max(0, limit))
  }
}
