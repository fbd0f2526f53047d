import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { typedToken } from '@/shared/program/expression'
import { openPart, tapKeys } from '@test/helpers/browser'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box
let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  box = await startBox({ address })
  open = await openPart('expression', { host: address, query: `?box=${address}` })
})
afterAll(async () => {
  await open.close()
  box.stop()
})

const field = (name: string) => open.page.locator(`[data-field=${name}]`)
const values = async () => JSON.parse((await open.page.locator('output').textContent())!)

const tap = (...keys: string[]) => tapKeys(open.page, ...keys)

test('an expression is typed by touch alone, with names of the control box', async () => {
  await field('condition').tap()
  await tap('ABC', 'a', 'F(x)', 'space', '+', 'space')
  await tap('< Function >', 'sin()', 'ABC', 'b', 'confirm')
  expect(await field('condition').textContent()).toBe('a + sin(b)')

  await field('condition').tap()
  await tap('==', '< Input >', 'DI03', 'delete', '< Input >', 'DI04', 'confirm')
  const { condition } = await values()
  expect(condition).toEqual([
    ...['a', ' ', '+', ' ', 'sin', '(', 'b', ')', ' == '].map(typedToken),
    { key: 'name', tagName: 'Io', value: 'DI04' },
  ])
})

test('a doubtful expression is confirmed only when that is meant', async () => {
  const confirm = open.page.getByRole('button', { name: 'Still to confirm' })
  await field('condition').tap()
  await tap('Clear', '<', 'confirm')
  expect((await values()).condition).toHaveLength(10)
  await confirm.tap()
  expect((await values()).condition).toEqual([typedToken(' < ')])

  await field('flag').tap()
  await tap('1', 'confirm')
  expect(await open.page.getByText('Boolean types can only').isVisible()).toBe(true)
  expect(await confirm.count()).toBe(0)
  await tap('delete', 'true', 'confirm')
  expect((await values()).flag).toEqual([typedToken('true')])
})

test('the script editor finds its lines, and each match in turn', async () => {
  const { page } = open
  const line = await page.evaluate(() => scriptEditor.getStringLineNumber('setLabel(2,'))
  await page.evaluate((line) => scriptEditor.highlightLine(line!), line)
  expect(await page.locator('.highlighted-line').textContent()).toBe('setLabel( 2 , "Wait")')

  const match = page.locator('.cm-line', { has: page.locator('.current-match') })
  for (const found of ['sleep(1)', 'Sleep(2)', 'sleep(1)']) {
    await page.evaluate(() => scriptEditor.performSearch('SLEEP'))
    expect(await match.textContent()).toBe(found)
  }
  await page.locator('.cm-content').focus()
  await page.keyboard.type('x')
  expect((await values()).script).toMatch(/^x\(1\)/)
})
