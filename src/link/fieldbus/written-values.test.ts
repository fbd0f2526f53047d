/*
 * Tests the layer of written values without Vue components or a link: `output` stands for a single
 * output whose live value, deliveries and answers the test controls.
 */
import { expect, test } from 'vitest'
import { writtenValues } from './written-values'

function output() {
  const live = { value: 0 as number | undefined }
  const written = writtenValues((_name: string) => live.value)
  return {
    shown: () => written.shown('A'),
    write: (value: number, answer = Promise.resolve(0)) => written.write('A', value, () => answer),
    deliver(value?: number) {
      live.value = value
      written.delivered()
      return written.shown('A')
    },
  }
}

// The first 0 after the answer is still covered by 7, the second ends the wait. A delivered 7
// agrees and ends it at once, so the 3 shows.
test('a written value stays until the live one agrees, or for two deliveries', async () => {
  const { write, shown, deliver } = output()
  await write(7)
  expect([shown(), deliver(0), deliver(0)]).toEqual([7, 7, 0])
  await write(7)
  expect([deliver(7), deliver(3)]).toEqual([7, 3])
  await write(7)
  expect(deliver(undefined)).toBeUndefined()
})

// The second write replaces the first one's entry, so the answer to the first starts no count for
// the 0.
test('whatever is delivered before the answer to the last write leaves its value', async () => {
  const { write, deliver } = output()
  const answers: ((code: number) => void)[] = []
  const writeSlowly = (value: number) => write(value, new Promise((answer) => answers.push(answer)))
  const written = [writeSlowly(7), writeSlowly(0)]
  expect(deliver(0)).toBe(0)
  answers[0](0)
  await written[0]
  expect([deliver(7), deliver(7), deliver(7)]).toEqual([0, 0, 0])
  answers[1](0)
  await written[1]
  expect([deliver(7), deliver(0), deliver(7)]).toEqual([0, 0, 7])
})

// The failed 7 finds the entry of the 8 in its place and leaves it alone.
test('a refused or failed write is taken back at once, but takes no later one with it', async () => {
  const { write, shown } = output()
  expect([await write(7, Promise.resolve(-1)), shown()]).toEqual([false, 0])
  const failed = write(7, Promise.reject(new Error('No link')))
  void write(8)
  expect([await failed, shown()]).toEqual([false, 8])
})
