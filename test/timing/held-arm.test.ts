import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import {
  box,
  finger,
  isMoving,
  open,
  said,
  untilItStands,
  useMoveScreen,
} from '@test/helpers/move-screen'

useMoveScreen()

/** Gives the moment at which it happens in the page. */
const pageHides = () =>
  open.page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true, configurable: true })
    setTimeout(() => delete (document as { hidden?: boolean }).hidden)
    document.dispatchEvent(new Event('visibilitychange'))
    return Date.now()
  })
const screenChanges = () =>
  open.page.evaluate(() => {
    void caller.goTo('I/O')
    return Date.now()
  })
const linkBreaks = async () => {
  box.cut('socket')
  return Date.now()
}

test.each([
  ['the finger is lifted', () => finger.lift()],
  ['the finger leaves the button', () => finger.moveTo(400, 400)],
  ['the page is hidden', pageHides],
  ['another screen is opened', screenChanges],
  ['the link breaks', linkBreaks],
])('the arm stands at once when %s', { retry: 2 }, async (_what, happens) => {
  await finger.press('Joint1+')
  await expect.poll(() => said.includes('go on') && isMoving()).toBe(true)

  const [end, standstill] = await Promise.all([happens(), untilItStands()])
  expect(standstill - end).toBeLessThan(550)
  await wait(700) // nothing moves it again
  expect(isMoving()).toBe(false)
  expect(said.filter((line) => line !== 'go on').join()).toMatch(/^speedJoint(,STOP)?$/)
})

test('the arm stands soon after its page was closed', async () => {
  await finger.press('Joint1-')
  await expect.poll(() => said.includes('go on') && isMoving()).toBe(true)
  const end = Date.now()
  const [standstill] = await Promise.all([untilItStands(), open.page.close()])
  expect(standstill - end).toBeLessThan(550)
})
