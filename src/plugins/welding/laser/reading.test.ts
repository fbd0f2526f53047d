/*
 * Checks how raw register words become a laser reading and the X, Y and Z values shown for it.
 * Each row varies one good sample, and read condenses the outcome to connected, on and the joined
 * values.
 */
import { expect, test } from 'vitest'
import { LASER_SIGNALS } from '@/shared/wire/line-laser'
import { pointFacts, readingOf } from './reading'

type Key = keyof typeof LASER_SIGNALS
/**
 * As a signed 16-bit word z is 65036 - 65536 = -500, shown as -5 mm. The 7 in x must not show up,
 * because X stays 0.
 */
const SEEN = { operate: 1, job: 1, validity: 1, x: 7, y: 500, z: 65036 }

function read(values: Partial<Record<Key, number>>, brand = 0, failing?: Key) {
  const all = Object.entries({ ...SEEN, ...values }) as [Key, number | undefined][]
  // An undefined value keeps its name listed but has no state, which makes the whole reading lost,
  // except for x.
  const states = new Map<string, { value: number; error: number } | undefined>(
    all.map(([key, value]) => [
      LASER_SIGNALS[key],
      value === undefined ? value : { value, error: key === failing ? -1 : 0 },
    ]),
  )
  const link = { connection: { laser_brand: brand }, signalNames: LASER_SIGNALS }
  const reading = readingOf(link, (name) => states.get(name))
  const shown = pointFacts(reading).map(({ value }) => value)
  return [reading.isConnected, reading.isOn, shown.join(' ')]
}

test.each([
  ['signed hundredths of a mm', read({}), [true, true, '0 5 -5']],
  ['the ends of a register', read({ y: 32767, z: 32768 }), [true, true, '0 327.67 -327.68']],
  ['nothing recognised', read({ validity: 0 }), [true, true, '0 0 0']],
  ['1 is off for another brand', read({}, 1), [true, false, '0 0 0']],
  ['255 is on for it', read({ operate: 255, validity: 255 }, 1), [true, true, '0 5 -5']],
  ['X need not be listed', read({ x: undefined }), [true, true, '0 5 -5']],
  ['a signal that the controller lacks', read({ job: undefined }), [false, false, '0 0 0']],
  ['a signal that fails', read({}, 0, 'z'), [false, false, '0 0 0']],
])('%s', (_, found, expected) => expect(found).toEqual(expected))
