/*
 * Pins the clock text, the duration text and the joints taken from a recorded track, and which
 * records must throw.
 */
import { expect, test } from 'vitest'
import { parseRecordJson2Waypoint, trackLength, trackTime } from './track'

test('a track carries the time of UTC+8', () => {
  expect(trackTime(Date.UTC(2024, 0, 31, 20, 15))).toBe('2024-02-01 04:15:00')
})

// Samples enclose one interval fewer than their count, and tenths are cut, not rounded: 30 samples
// span 2.9 s and read 00:00:02.
test.each([
  [0, '00:00:00'],
  [1, '00:00:00'],
  [11, '00:00:01'],
  [21, '00:00:02'],
  [30, '00:00:02'],
  [36_001, '01:00:00'],
])('%i samples took %s', (count, text) => expect(trackLength(count)).toBe(text))

test('a track is read by its joints alone', () => {
  const points = [{ angles: [1, 2] }, { angles: [3, 4], pose: [] }]
  expect(parseRecordJson2Waypoint({ points })).toEqual([
    [1, 2],
    [3, 4],
  ])
  expect(parseRecordJson2Waypoint({ points: [] })).toEqual([])
  for (const broken of [undefined, {}, { points: 'text' }, { points: [null] }, { points: [{}] }])
    expect(() => parseRecordJson2Waypoint(broken)).toThrow('record file json not correct')
})
