/*
 * Runs 2001 samples through a store that drops its oldest 100 whenever it holds more than 700,
 * then asks for times on both sides of the cut.
 */
import { expect, test } from 'vitest'
import { Samples } from './samples'

test('old samples go, while the others keep their times and the peak is remembered', () => {
  const samples = new Samples(1)
  samples.add([-5000])
  for (let time = 1; time <= 2000; time++) samples.add([time])

  expect(samples.between(1500.5, 1502)).toEqual({
    times: [1500, 1501, 1502],
    rows: [[1500], [1501], [1502]],
  })
  // By now 1400 rows are gone, so 1400 is the earliest time still found. The peak of 5000 comes
  // from the very first row, dropped long ago.
  expect(samples.between(-50, 1000).rows).toEqual([])
  expect([samples.at(1400.2), samples.at(3), samples.peak]).toEqual([[1400], undefined, 5000])
})
