/*
 * Checks the week's range and name, the words in a chart's tip, and facts in imperial units. Each
 * case gives only the figures it needs, and sumOfFigures fills in the others with 0.
 */
import { expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { chartsOf, factsOf } from './figures'
import { sumOfFigures } from './sum'
import { rangeOfWeek, weekName } from './weeks'

// A text is the last part of its key, so expectations can say "Hour" or "Yard".
vi.mock('@/texts', () => ({ t: (key: string) => key.split('.').at(-1), language: { value: 'en' } }))

const day = (figures: object) => sumOfFigures([figures as never])

// The rows include a Sunday's last minute, a December Monday that belongs to the next year, and a
// 53rd week.
test.each([
  ['2025-03-12T09:00', '2025-03-10', '2025-03-16', '2025 11'],
  ['2025-03-30T23:59', '2025-03-24', '2025-03-30', '2025 13'],
  ['2024-12-30T00:00', '2024-12-30', '2025-01-05', '2025 01'],
  ['2027-01-03T12:00', '2026-12-28', '2027-01-03', '2026 53'],
])('the week of %s', (time, start_time, end_time, name) => {
  expect(rangeOfWeek(new Date(time))).toEqual({ start_time, end_time })
  expect(weekName(new Date(time)).replace(' Week Picker Text2', '')).toBe(name)
})

test('a tip tells hours and minutes, and leaves out what is zero', () => {
  const days = [5400, 7200, 900, 0].map((welding_time) => day({ welding_time }))
  const [, time] = chartsOf(days, ['Mon', 'Tue', 'Wed', 'Thur'])
  expect(time.series[0].values).toEqual([1.5, 2, 0.25, 0])
  expect(days.map((_, at) => time.tipOf(at)[1].split('：')[1])).toEqual([
    '1 Hour 30 Minute',
    '2 Hour',
    '15 Minute',
    '0 Minute',
  ])
})

test('lengths may be yards, and hours go on beyond a day', () => {
  dispatch('data/cacheUnitData', 'IMPERIAL')
  // The extra 119.9 seconds count as one full minute, not two.
  const facts = factsOf(day({ welding_length: 10, welding_time: 30 * 3600 + 119.9 }))
  expect(facts[1]).toMatchObject({ value: 10.94, unit: 'Yard' })
  expect(facts[4].value).toBe('30 Hour 01 Minute')
})
