import { formatDate } from '@/shared/formats/times'
import { controllerNow, inControllerZone } from '@/shell/services/clock'
import { language, t } from '@/texts'

// Weeks as ISO 8601 has them, in local time.

const WEEK = 7 * 86_400_000 // ms

export const dayNames = () => [
  t('weldingNameSpace.Common.Mon'),
  t('weldingNameSpace.Common.Tue'),
  t('weldingNameSpace.Common.Wed'),
  t('weldingNameSpace.Common.Thur'),
  t('weldingNameSpace.Common.Fri'),
  t('weldingNameSpace.Common.Sat'),
  t('weldingNameSpace.Common.Sun'),
]

/** The box counts by its own clock, which may show another day than the pendant's. */
export const today = () => inControllerZone(+controllerNow() || Date.now())

/** At midnight. */
export const daysAfter = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count)

export const mondayOf = (day: Date) => daysAfter(day, -((day.getDay() + 6) % 7))

export const daysOfWeek = (day: Date) =>
  Array.from({ length: 7 }, (_, count) => daysAfter(mondayOf(day), count))

export function rangeOfWeek(day: Date) {
  const days = daysOfWeek(day)
  return { start_time: formatDate(days[0]), end_time: formatDate(days[6]) }
}

/** A week belongs to the year of its Thursday, so 4 January is always in the first. */
export function weekName(day: Date) {
  const year = daysOfWeek(day)[3].getFullYear()
  const weeks = Math.round((+mondayOf(day) - +mondayOf(new Date(year, 0, 4))) / WEEK)
  const number = String(weeks + 1).padStart(2, '0')
  const word = t('weldingNameSpace.ProductDatas.Week Picker Text2')
  if (!language.value.startsWith('zh')) return `${year} ${word} ${number}`
  return `${year} ${t('weldingNameSpace.ProductDatas.Week Picker Text1')} ${number} ${word}`
}
