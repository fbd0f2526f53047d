/*
 * Checks that an arm moved by a held button stands soon after anything that ends the hold, from a
 * lifted finger to a broken link. The whole application runs against one simulated box at normal
 * pace; the arm is read from the box object, and what the page sends is overheard on its sockets.
 * Each case presses Joint1+, waits for real movement, lets the event happen and measures the time
 * to standstill. Page and box clocks can be compared because both run on this machine.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest'
import { startBox, type Box } from '../box/box'
import type { MovePageRequest } from '../src/shared/move-request'
import { openPart, untilConnected } from './browser'
import { fingerOn, type Finger } from './move/drive'

const ADDRESS = '127.0.23.2'
const FAR = { timeout: 15_000 }

let box: Box
let open: Awaited<ReturnType<typeof openPart>>
let finger: Finger
/** What the page has said of moving: "speedJoint" and what else began, "go on" and "STOP". */
let said: string[] = []

const button = (name: string) => open.page.getByRole('button', { name, exact: true })
const untilEnabled = (name: string) => button(name).and(open.page.locator(':enabled')).waitFor()
const isMoving = () => !box.arm.motion.isSteady
const see = (text: string) => open.page.getByText(text).first().waitFor()

/**
 * Keeps a short log of the page's messages. Of type 2, msgType 1 is noted as "go on" and any other
 * as "STOP"; other types are noted if they carry a moveType.
 */
function hear({ payload }: { payload: string | Buffer }) {
  if (!String(payload).startsWith('{"type"')) return
  const { type, data } = JSON.parse(String(payload))
  if (type === 2) said.push(data.msgType === 1 ? 'go on' : 'STOP')
  else if (data?.moveType) said.push(data.moveType)
}

async function connect() {
  await open.page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(open.page)
  await open.page.evaluate(() => caller.goTo('Move'))
  await open.page.locator('canvas').waitFor()
  await untilEnabled('Joint1+')
}

beforeAll(async () => {
  box = await startBox({ address: ADDRESS, pace: 1 })
  const { power } = box.arm
  open = await openPart('test/move', { host: ADDRESS })
  // The language and address are read from storage when the application starts, hence the reload
  // below.
  await open.page.evaluate((address) => {
    Object.assign(localStorage, { lang: 'en', prveInputControlBoxIp: address })
  }, ADDRESS)
  // Registered before the reload, since sockets that are already open wouldn't be reported.
  open.page.on('websocket', (socket) => socket.on('framesent', hear))
  await open.page.reload()
  power.on()
  // start gives something truthy as long as the arm can't be started yet, so it is repeated every
  // 20 ms.
  while (power.start()) await wait(20)
  finger = await fingerOn(open.page)
  await connect()
})
afterAll(async () => {
  await open.close()
  box.stop()
})
beforeEach(() => {
  said = []
})
afterEach(() => finger.lift())

async function untilItStands() {
  while (isMoving()) await wait(1)
  return Date.now()
}

/** Gives the moment at which it happens in the page. */
const pageHides = () =>
  open.page.evaluate(() => {
    // An own property hides the document's real one while the event is handled. Being
    // configurable, it can be deleted afterwards, which brings the real value back.
    Object.defineProperty(document, 'hidden', { value: true, configurable: true })
    setTimeout(() => delete (document as { hidden?: boolean }).hidden)
    document.dispatchEvent(new Event('visibilitychange'))
    return Date.now()
  })
const screenChanges = () =>
  open.page.evaluate(() => {
    // Not awaited, so the time returned is that of the request and not of the finished change.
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
  // An earlier case, or a failed try of this one, may have left another screen open or the socket
  // cut.
  await open.page.evaluate(() => caller.goTo('Move'))
  await box.open('socket')
  await finger.press('Joint1+')
  await expect.poll(() => said.includes('go on') && isMoving(), FAR).toBe(true)

  // Both start together: a watch begun after the event would add the way back from the page to the
  // measured time.
  const [end, standstill] = await Promise.all([happens(), untilItStands()])
  expect(standstill - end).toBeLessThan(550)
  await wait(700) // nothing moves it again
  expect(isMoving()).toBe(false)
  // Apart from "go on", the page may say speedJoint once and then STOP at most once. STOP is
  // optional because a broken link can't carry it; a second speedJoint fails.
  expect(said.filter((line) => line !== 'go on').join()).toMatch(/^speedJoint(,STOP)?$/)
})
