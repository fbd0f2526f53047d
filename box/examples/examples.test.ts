/*
 * Checks which examples an edition is given, and runs a selection of them on live boxes. The two
 * boxes start and are powered up before any test, and are shared: the programs run on them one
 * after another, and each load replaces the program before.
 */
import { afterAll, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { answerProgram, runProgram } from '@test/helpers/programs'
import { startBox } from '../box'
import { MOBILE_BOX } from '../subjects/mobile-base'
import { WELDING_BOX } from '../subjects/welding/edition'
import { exampleFiles } from '.'

/**
 * Each box takes a free address of its own, so both can be up at once.
 */
const start = async (options = {}) =>
  startBox({ address: await freeAddress(), pace: 100, ...options })
const plain = await start()
const mobile = await start(MOBILE_BOX)
afterAll(() => [plain, mobile].forEach((box) => box.stop()))
await Promise.all([plain, mobile].map(powerUp))

/**
 * The order matters: the filter keeps it, and the wanted strings below are compared as a whole.
 */
const RARE = ['/gripper.pro', '/vision/marker.pro', '/mobile-base/harvest.pro', '/motion-tour.pro']

// The welding box is to have none of these, because its examples replace the common ones.
test.each([
  ['a plain box', {}, '/gripper.pro /motion-tour.pro'],
  ['an older box', { interfaceVersion: '1.32.0' }, '/motion-tour.pro'],
  ['a mobile base', MOBILE_BOX, '/vision/marker.pro /mobile-base/harvest.pro /motion-tour.pro'],
  ['a welding box', WELDING_BOX, ''],
])('%s has no example with a node that it lacks', (_, edition, wanted) => {
  const files = exampleFiles({ interfaceVersion: '1.42.0', customization: {}, ...edition })
  expect(RARE.filter((file) => file in files).join(' ')).toBe(wanted)
})

// Name, answers to the prompts in their order, and variables expected at the end. For "ask-first",
// true answers the popup and 1 is the number of parts, which one round of the loop brings down to
// 0.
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
  // The marker example needs the mobile base, as the table above shows.
  const box = name === 'vision/marker' ? mobile : plain
  box.openProgram.load(`/${name}.pro`)
  const ended = runProgram(box)
  // The race with the end keeps the test from waiting for a prompt that never comes when a program
  // stops early.
  for (const answer of answers) await Promise.race([ended, answerProgram(box, answer)])
  expect(await ended).toMatchObject(variables)
})
