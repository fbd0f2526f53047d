import { afterAll, beforeAll, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { answerProgram, runProgram } from '@test/helpers/programs'
import { startBox, type Box } from '../box'

let box: Box

beforeAll(async () => {
  box = await startBox({ address: await freeAddress(), pace: 100 })
  await powerUp(box)
})
afterAll(() => box.stop())

test.each<[string, unknown[], object]>([
  ['pick-and-place', [], { Loop_1: 3 }],
  ['ask-first', [true, 1], { parts: 0 }],
  ['from-taught-point', [], {}],
  ['motion-tour', [], { touches: 1 }],
  ['force/wipe', [], {}],
  ['vision/pick', [], { found: true }],
  ['vision/marker', [], {}],
  ['force/peg-in-hole', [], {}],
  ['logic/count-down', [2], { count: 0, Loop_1: 2 }],
  ['logic/batch', [true], { good: 3, runs: 1 }],
  ['logic/greeting', [], {}],
])('%s runs to its end', async (name, answers, variables) => {
  box.openProgram.load(`/${name}.pro`)
  const ended = runProgram(box)
  for (const answer of answers) await Promise.race([ended, answerProgram(box, answer)])
  expect(await ended).toMatchObject(variables)
})
