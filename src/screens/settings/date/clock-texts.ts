import { wallTimeOf } from '@/shared/formats/times'
import type { ClockSettings } from '@/shared/wire/preferences'

export const twoDigits = (number: number) => String(number).padStart(2, '0')

/** The box's date ("2025-01-31") and time ("15:15:42"), `elapsed` ms after it told them. */
export function clockAfter(told: { date: string; time: string }, elapsed: number) {
  const instant = wallTimeOf(told) + elapsed
  const [date, time] = new Date(instant).toISOString().split(/[T.]/)
  return { date, time }
}

/** "15:15:42" as the operator has chosen to read it. */
export function timeText(time: string, format: ClockSettings['timeFormat']) {
  if (format === '24') return time
  const hours = parseInt(time, 10)
  return `${twoDigits(hours % 12 || 12)}${time.slice(2)} ${hours < 12 ? 'AM' : 'PM'}`
}

export function dateText(date: string, format: ClockSettings['dateFormat'], language: string) {
  const [fullYear, month, day] = date.split('-')
  const year = format === 'yyyy-MM-dd' ? fullYear : fullYear.slice(2)
  if (language.startsWith('zh') || language === 'ja') return `${year}年${month}月${day}日`
  if (language !== 'en') return `${year}-${month}-${day}`
  const name = new Date(date).toLocaleString('en', { month: 'short', timeZone: 'UTC' })
  return `${name} ${Number(day)}, ${year}`
}

export const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate()

/** The date, or the last day of a month that is too short for it. */
export const dateOf = ([year, month, day]: number[]) =>
  [year, month, Math.min(day, daysIn(year, month))].map(twoDigits).join('-')

/** Options from one number to another. */
export const numbersFrom = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, i) => ({
    value: first + i,
    label: twoDigits(first + i),
  }))
