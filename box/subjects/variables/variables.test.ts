/*
 * Tests how variables are parsed, how programs change them and which edits are refused. One box is
 * started for the whole file, so values written by one test are still there in the next. The
 * parser is called directly; the rest goes through scripts or the HTTP routes.
 */
import { afterAll, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box'
import { valueOf } from './values'

const box = await startBox({ address: await freeAddress(), pace: 20 })
const { call } = clientOf(box)
afterAll(box.stop)

const PATH = '/api/installation/general/variables'
/**
 * Looks the variable up anew each time, because a write puts a new object in the list.
 */
const variable = (name: string) => box.installation.data.variables.find((one) => one.name === name)!

/**
 * Starts a script, waits until the program has stopped, and gives the data of the last unheard
 * error, or undefined if there is none.
 */
async function run(script: string) {
  expect(box.program.start(script)).toBe(0)
  await expect.poll(() => box.program.state, { timeout: 10_000 }).toBe('Stopped')
  return box.reports.unheardError?.data
}

// The last two rows are no literals and come back as they were.
test.each([
  ['-1.5e-3', -0.0015],
  ['TRUE', true],
  ['"a, b"', 'a, b'],
  ['"say "hi""', 'say "hi"'],
  ['{1, 2,{3}}', [1, 2, [3]]],
  ['{pose={1,2},featureId="table"}', { pose: [1, 2], featureId: 'table' }],
  ['{1,2', '{1,2'],
  ['two words', 'two words'],
])('the text %s as a value', (text, value) => expect(valueOf(text)).toEqual(value))

test('programs read and write variables; only one that persists keeps its value for the next', async () => {
  await powerUp(box)
  // The waypoint has six joints, so `partsMade` goes from 0 to 6 and then, as it persists, to 12.
  // `gripForce` starts both runs at 12.5 and ends both at 25.
  const script = 'partsMade = partsMade + #parkPoint.joint\ngripForce = gripForce * 2'
  await run(script)
  await run(script)
  expect([variable('partsMade').value, variable('gripForce').value]).toEqual(['12', '25'])

  // Not a whole number, though it lies within the range.
  expect(await run('partsMade = 0.5')).toContain("partsMade can't hold 0.5")
  expect(await run('gripForce = 101')).toContain("gripForce can't hold 101")
})

test('a value outside its range and a name in use are refused', async () => {
  // Adds an assignment, whose variable name then counts as taken.
  const { name } = (await call('POST', '/api/program/assignment/add')).data
  const replies = [
    await call('PATCH', `${PATH}/edit`, { ...variable('gripForce'), value: '101' }),
    await call('PATCH', `${PATH}/rename`, { name: 'gripForce', newName: 'partsMade' }),
    await call('PATCH', `${PATH}/rename`, { name: 'gripForce', newName: name }),
  ]
  // The value above the maximum of 100 gives 400; a name in use gives 5001, whether a variable of
  // the installation or the program has it.
  expect(replies.map(({ code }) => code)).toEqual([400, 5001, 5001])
})
