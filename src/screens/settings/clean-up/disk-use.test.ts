/*
 * Checks the way from written sizes to ring angles; 900 MB would get about 13 degrees and is
 * raised to 15.
 */
import { expect, test } from 'vitest'
import { anglesOf, bytesIn } from './disk-use'

test.each([
  [
    ['900 MB', '12 GB', '11.1GiB'],
    [15, 179, 166],
  ],
  [
    ['1G', '1024M', '--'],
    [180, 180, 0],
  ],
  [
    ['', '', ''],
    [0, 0, 0],
  ],
])('%j are slices of %j degrees', (sizes, angles) => {
  expect(anglesOf(sizes.map(bytesIn)).map(Math.round)).toEqual(angles)
})
