/*
 * Counts welding by calendar day and serves the counts for a range of days. Each addition reads
 * the entry of the day in the box's own time zone, sums it with the new figures and stores the
 * result in the settings. The made-up fortnight gives a new box something to show.
 */
import { sumOfFigures } from '@/plugins/welding/pages/production/sum'
import type { ProductionStats, WeldingFigures } from '@/shared/wire/welding-crafts'
import type { Box } from '../../../box'
import { Refusal } from '../../../doors/refusal'
import type { Routes } from '../../../subject'
import { localTime, OWN_ZONE } from '../../date-time'

/** By days, as "2025-01-31". One without welding has no entry. */
export type DailyFigures = Record<string, WeldingFigures>

/** What was welded with the arc on. */
interface Welded {
  seams?: number
  /** m */
  length?: number
  isVertical?: boolean
  seconds?: number
}

const DAY = 86_400_000 // ms
const LONGEST_RANGE = 366 // days

/**
 * The length goes entirely to one position: 0.5 m with `isVertical` gives 0 flat and 0.5 vertical.
 */
const figuresOf = ({ seams = 0, length = 0, isVertical, seconds = 0 }: Welded): WeldingFigures => ({
  welding_count: seams,
  welding_length: length,
  flat_welding_length: isVertical ? 0 : length,
  vertical_welding_length: isVertical ? length : 0,
  welding_time: seconds,
})
const NOTHING = figuresOf({})

/**
 * Relies on the local time being text with the date before the first space.
 */
const dayOf = (instant: number, timeZone: string) => localTime(instant, timeZone).split(' ')[0]

/** Adds to today's figures. They are written to a file: call it once for a bead or a seam, not at each step. */
export function countWelding({ settings, clock }: Box, welded: Welded) {
  const days = settings.now.weldedByDay
  const today = dayOf(clock.now(), settings.now.clock.timeZone)
  const figures = sumOfFigures([days[today] ?? NOTHING, figuresOf(welded)])
  settings.set({ weldedByDay: { ...days, [today]: figures } })
}

/** Up to today, with a rest on Sundays. */
export function twoWeeksOfWork(): DailyFigures {
  // Today comes first, then backwards, so index 0 below is the latest day worked.
  const days = Array.from({ length: 14 }, (_, ago) => dayOf(Date.now() - ago * DAY, OWN_ZONE))
  const workOf = (number: number) =>
    sumOfFigures([
      figuresOf({
        seams: 40 + 9 * number,
        length: 14 + 3.15 * number,
        seconds: 1400 + 315 * number,
      }),
      figuresOf({
        seams: 12,
        length: 9.4 - number,
        seconds: 1880 - 200 * number,
        isVertical: true,
      }),
    ])
  // A text with just a date is parsed as midnight UTC, so the weekday has to be read in UTC too.
  const worked = days.filter((day) => new Date(day).getUTCDay() !== 0)
  // Steps of 5 modulo 8 scatter the numbers from 0 to 7: 2, 7, 4, 1, 6, 3, 0, 5, then again from
  // 2. Number 2 makes 58 flat seams and 12 vertical ones.
  return Object.fromEntries(worked.map((day, index) => [day, workOf((index * 5 + 2) % 8)]))
}

function daysOf(first: string, last: string) {
  const [from, to] = [first, last].map((day) => Date.parse(`${day}T00:00Z`))
  // Both ends count: 27 February to 1 March 2001 is 2 days apart and gives 3.
  const count = (to - from) / DAY + 1
  // Written as a negation so that NaN, from a date that cannot be parsed, is refused as well.
  if (!(count >= 1 && count <= LONGEST_RANGE))
    throw new Refusal(400, 'That is no range of days', '日期范围无效')
  return Array.from({ length: count }, (_, index) => dayOf(from + index * DAY, 'UTC'))
}

export const statisticsRoutes = ({ settings }: Box): Routes => ({
  'POST /api/welding/production-stats/list'({ start_time, end_time }): ProductionStats {
    const days = settings.now.weldedByDay
    // Sums all stored days, not just those of the range.
    const total = sumOfFigures(Object.values(days))
    return {
      records: daysOf(start_time, end_time).map((date) => ({ date, ...(days[date] ?? NOTHING) })),
      total_welding_count: total.welding_count,
      total_welding_length: total.welding_length,
      total_flat_welding_length: total.flat_welding_length,
      total_vertical_welding_length: total.vertical_welding_length,
      total_welding_time: total.welding_time,
    }
  },
})
