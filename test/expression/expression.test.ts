/*
 * Starts a box at a loopback address and a browser page that is told of it in its query, then
 * enters an expression by tapping keys of the on-screen keyboard. The result is read back twice:
 * as the text of the field, and as the tokens that the page prints as JSON in its output element.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { openPart } from '../browser'

const address = '127.0.18.1'
let box: Box
let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  box = await startBox({ address })
  open = await openPart('test/expression', { host: address, query: `?box=${address}` })
})
afterAll(async () => {
  await open.close()
  box.stop()
})

const field = (name: string) => open.page.locator(`[data-field=${name}]`)
const tokens = async (name: string) => {
  const values = JSON.parse((await open.page.locator('output').textContent())!)
  return values[name].map(({ tagName, value }: Record<string, string>) => `${tagName} ${value}`)
}

/** Taps keys, each named by what it types or does. */
async function tap(...keys: string[]) {
  for (const key of keys) {
    await open.page.locator('.keyboard').getByRole('button', { name: key, exact: true }).tap()
  }
}

test('an expression is typed by touch alone, with names of the control box', async () => {
  await field('condition').tap()
  await tap('ABC', 'a', 'F(x)', 'space', '+', 'space')
  // "sin()" leaves the cursor between its brackets, so that the b typed next lands inside them.
  await tap('< Function >', 'sin()', 'ABC', 'b', 'confirm')
  expect(await field('condition').textContent()).toBe('a + sin(b)')

  await field('condition').tap()
  // One tap on "delete" takes away DI03 as a whole, so the expected tokens end in DI04 alone.
  await tap('==', '< Input >', 'DI03', 'delete', '< Input >', 'DI04', 'confirm')
  expect(await tokens('condition')).toEqual([
    ...['a', ' ', '+', ' ', 'sin', '(', 'b', ')', ' == '].map((text) => `String ${text}`),
    'Io DI04',
  ])
})
