/*
 * Gives the tests of a file one Move screen, on a box of its own with a powered arm. The hooks of
 * `useMoveScreen` fill `box`, `open` and `finger`, which the other helpers read, so these work
 * only once `beforeAll` has run. What the page sends over its sockets passes through `hear` into
 * `said`, which starts empty in each test.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, afterEach, beforeAll, beforeEach, expect } from 'vitest'
import { MoveStatusEnum, MsgTypeEnum } from '@/shared/wire/socket'
import { startBox, type Box } from '../../box/box'
import { freeAddress } from './address'
import { openPart, untilConnected } from './browser'
import { fingerOn, type Finger } from './finger'

const ADDRESS = await freeAddress()

export let box: Box
export let open: Awaited<ReturnType<typeof openPart>>
export let finger: Finger
/** What the page has said of moving: "speedJoint" and what else began, "go on" and "STOP". */
export const said: string[] = []

export const button = (name: string) =>
  open.page.getByRole('main').getByRole('button', { name, exact: true })
export const untilEnabled = (name: string) =>
  button(name).and(open.page.locator(':enabled')).waitFor()
export const isMoving = () => !box.arm.motion.isSteady
export const see = (text: string | RegExp) => open.page.getByText(text).first().waitFor()

export async function stand(joints: number[]) {
  expect(await box.arm.moveJoint(joints, 20, 3)).toBe(0)
  await box.arm.motion.ended
}

function hear({ payload }: { payload: string | Buffer }) {
  // Other frames are skipped unparsed, so `type` has to be the first key of a message to count.
  if (!String(payload).startsWith('{"type"')) return
  const { type, data } = JSON.parse(String(payload))
  if (type === MsgTypeEnum.MOVE_HEART_MSG)
    said.push(data.msgType === MoveStatusEnum.STOP ? 'STOP' : 'go on')
  else if (data?.moveType) said.push(data.moveType)
}

async function connect() {
  await open.page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(open.page)
  await open.page.evaluate(() => caller.goTo('Move'))
  await open.page.locator('canvas').waitFor()
  await untilEnabled('Joint1+')
}

/** The tests of this file share one Move screen and its powered arm. */
export function useMoveScreen() {
  beforeAll(async () => {
    box = await startBox({ address: ADDRESS, pace: 1 })
    const { power } = box.arm
    open = await openPart('move', { host: ADDRESS })
    // Storage belongs to the page's origin, so the page is opened first, then loaded again to
    // start with these values. `hear` is attached before that, to catch the sockets opened by the
    // reload.
    await open.page.evaluate((address) => {
      Object.assign(localStorage, { lang: 'en', prveInputControlBoxIp: address })
    }, ADDRESS)
    open.page.on('websocket', (socket) => socket.on('framesent', hear))
    await open.page.reload()
    power.on()
    while (power.start()) await wait(20)
    finger = await fingerOn(open.page)
    await connect()
  })
  afterAll(async () => {
    await open.close()
    box.stop()
  })
  beforeEach(async () => {
    await box.open('socket')
    await open.page.waitForFunction(() => caller.state.ipConnect.bothWsRes)
    await open.page.evaluate(() => caller.goTo('Move'))
    // Last, so that nothing sent while getting here counts as said by the test.
    said.length = 0
  })
  afterEach(async () => {
    if (!open.page.isClosed()) await finger.lift()
  })
}

export async function untilItStands() {
  // Looks every millisecond, so the time returned is close to the moment the arm came to rest.
  while (isMoving()) await wait(1)
  return Date.now()
}
