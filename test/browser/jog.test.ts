/*
 * Drives the jog buttons with mouse, touch and held fingers, and checks the outcome on the arm of
 * the box as well as in the messages the page sends. A listener on the page's socket collects move
 * orders and counts stop messages; both run on through the whole file, so tests compare with an
 * earlier count or depend on being first. Each test begins in Basic Mode, but joints, selected
 * frames and typed step sizes carry over from one to the next. Motions have to end before a new
 * position is taken up.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { AlertCodeEnum, MoveStatusEnum, MsgTypeEnum } from '@/shared/wire/socket'
import { openPage, tapKeys } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'

/**
 * Position first, then rotation: half a turn about X makes the tool's Z axis point against that of
 * the base.
 */
const DOWN = [0.4, 0, 0.3, Math.PI, 0, 0]
const DEGREE = Math.PI / 180

let open: Awaited<ReturnType<typeof openPage>>
/** What the page has told the backend while the arm was moved. */
const orders: { moveType: string; args: unknown[] }[] = []
/**
 * Never set back. A test notes the count while the arm moves and waits for it to rise by one.
 */
let stops = 0

const button = (name: string) => open.page.getByRole('button', { name, exact: true })
const arm = () => open.box.arm
const axis = (index: number) => arm().axes.motion.joints[index]

/** Holds a button until something has come about. */
async function hold(name: string, until: () => Promise<unknown>) {
  await button(name).hover()
  await open.page.mouse.down()
  await until()
  await open.page.mouse.up()
}

/**
 * Brings the arm to known joints: it waits for rest, demands that the move is accepted with 0, and
 * returns when the motion has ended.
 */
async function stand(joints: number[]) {
  await expect.poll(() => arm().motion.isSteady).toBe(true) // a stop may still be on its way
  expect(await arm().moveJoint(joints, 20, 3)).toBe(0)
  await arm().motion.ended
}
/**
 * Solves the pose from the present joints and takes the first solution, so the joints reached can
 * depend on where the arm stood.
 */
const standAt = (pose: number[]) => stand(arm().solve(arm().joints, pose)[0])

/**
 * The combobox is found by the text it shows now, so the caller must know what earlier steps
 * selected, as in View to Tool and then Tool to Table.
 */
async function choose(current: string, wanted: string) {
  await open.page.getByRole('combobox').filter({ hasText: current }).first().click()
  await open.page.getByRole('option', { name: wanted, exact: true }).click()
}

async function type(label: string, ...keys: string[]) {
  await open.page.getByLabel(label).tap()
  await tapKeys(open.page, ...keys, 'confirm')
}

beforeAll(async () => {
  open = await openPage()
  const { page, box } = open
  // Has to be in place before the reload below, because the event is raised for sockets opened
  // from then on.
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      if (!String(payload).startsWith('{')) return // a ping
      const { type, data } = JSON.parse(String(payload))
      if (type === MsgTypeEnum.TIME_VERIFY_START_MOVE_MSG) orders.push(data)
      if (type === MsgTypeEnum.MOVE_HEART_MSG && data.msgType === MoveStatusEnum.STOP) stops++
    }),
  )
  box.switches.buildInForceSensor()
  await page.reload() // it looks for the sensor while it connects
  box.arm.power.on()
  // A result other than 0 means that the start was not accepted yet, so it is tried again after 20
  // ms.
  while (box.arm.power.start()) await wait(20)
  await button('Move').tap()
  await button('Joint1+').and(page.locator(':enabled')).waitFor()
})
afterAll(() => open.close())
beforeEach(() => button('Basic Mode').tap())

test('a held button turns the tool about its own axis, a tap moves it along a turned feature', async () => {
  await standAt(DOWN)
  await choose('View', 'Tool')
  // Expects exactly one order since the file began, so no earlier test may have sent one.
  await hold('RZ+', () => expect.poll(() => orders.length).toBe(1))
  // The tool's Z points down, so a positive turn about it is a negative one about the base's Z:
  // RZ+ becomes -0.05 in the sixth place.
  expect(orders[0]).toMatchObject({
    moveType: 'speedLine',
    args: [[0, 0, 0, 0, 0, -0.05], 0.2, 100],
  })
  await arm().motion.ended

  await standAt(DOWN)
  await choose('Tool', 'Table')
  await button('Step Mode').tap()
  await type('Position', '1')
  await button('X+').tap()
  // The X of Table runs along the base's Y: a step of 1 adds 0.001 to pose[1] and leaves pose[0]
  // at 0.4.
  await expect.poll(() => arm().pose[1]).toBeCloseTo(0.001, 5)
  expect(arm().pose[0]).toBeCloseTo(0.4, 5)

  await open.page.getByLabel('Position').tap()
  await tapKeys(open.page, '2')
  await open.page.touchscreen.tap(3, 400) // without the tick
  // This tap meets the open key pad and must not step. The end value proves it: 0.001 plus one
  // step of 0.002 is 0.003, while another step of 1 would make it 0.004.
  await button('X+').tap()
  await tapKeys(open.page, 'confirm')
  await button('X+').tap()
  await expect.poll(() => arm().pose[1]).toBeCloseTo(0.003, 5)
})

test('only a finger that is lifted on the button steps, and no other end locks the arm', async () => {
  await button('Step Mode').tap()
  await arm().motion.ended
  const before = arm().joints
  const { mouse } = open.page

  // Presses on the button but releases away from it, which must not count as a tap.
  for (const name of ['Z+', 'Joint1+']) {
    await button(name).hover()
    await mouse.down()
    await mouse.move(300, 400)
    await mouse.up()
  }
  const { x, y } = (await button('Z+').boundingBox())!
  const finger = await open.page.context().newCDPSession(open.page)
  // A cancelled touch carries no points, whereas a start needs one; 20 pixels from the corner lies
  // on the button.
  const touch = (kind: 'touchStart' | 'touchCancel') =>
    finger.send('Input.dispatchTouchEvent', {
      type: kind,
      touchPoints: kind === 'touchStart' ? [{ x: x + 20, y: y + 20 }] : [],
    })
  await touch('touchStart')
  await touch('touchCancel')

  // Leaves a wrongly triggered step time to show before the joints are compared exactly.
  await wait(200)
  expect(arm().joints).toEqual(before)
  // One good step of a degree, and a held move after it, show that the broken-off presses left the
  // arm usable.
  await button('Joint1+').tap()
  await expect.poll(() => arm().joints[0]).toBeCloseTo(before[0] + DEGREE)

  await button('Basic Mode').tap()
  await hold('Joint1-', () => expect.poll(() => arm().joints[0]).toBeLessThan(before[0]))
})

test('a dialog over the button stops the arm although the finger rests', async () => {
  await stand(arm().joints.with(0, 0)) // a busy machine may have left it at its limit
  const finger = await fingerOn(open.page)
  await finger.press('Joint1-')
  await expect.poll(() => arm().motion.isSteady).toBe(false)
  const before = stops
  open.box.clients.alert({ code: AlertCodeEnum.TransmitRpcRes, args: ['moveJoint', -1] })
  // Comes before the finger is lifted, so the stop can be due to the dialog alone.
  await expect.poll(() => stops).toBe(before + 1)
  await finger.lift()
  await button('Confirm').tap()
})

test('a button shows that the arm stands, as the page was too busy to keep it moving', async () => {
  const finger = await fingerOn(open.page)
  await finger.press('Joint1+')
  await expect.poll(() => arm().motion.isSteady).toBe(false)
  // Blocks the page's own thread for 900 ms, so that none of its timers or messages get through
  // and the arm is left without word from it.
  await open.page.evaluate(() => {
    for (const end = performance.now() + 900; performance.now() < end;);
  })
  await open.page.locator('.hold-button.held').waitFor({ state: 'detached' })
  await expect.poll(() => arm().motion.isSteady).toBe(true)
  await finger.lift()
})

test('a joint is stopped at its limit although the button is held', async () => {
  const { max } = arm().limits
  // Starts 0.2 short of the limit, which leaves room for the arm to get moving before it is
  // stopped.
  await stand(arm().joints.with(5, max[5] - 0.2))
  await hold('Joint6+', async () => {
    // Read with the button already down, so the stop that is awaited belongs to this hold and not
    // to its release.
    const before = stops
    await expect.poll(() => stops).toBe(before + 1)
    expect(arm().joints[5]).toBeGreaterThan(max[5] - 0.01)
  })
  expect(await button('Joint6+').isDisabled()).toBe(true)
})

test('external axes are held and stepped like joints, within their limits', async () => {
  await choose('Robot only', 'External axes only: Positioner')
  expect(await button('X+').isDisabled()).toBe(true)
  await hold('Turntable+', () => expect.poll(() => axis(1)).toBeGreaterThan(0.1))
  await arm().axes.motion.ended
  expect(axis(0)).toBe(0)

  // Puts the track at 1.498 and keeps the turntable where it is. A step of 5 is 0.005 and would
  // lead to 1.503, so the move is cut off at the limit of 1.5.
  await arm().axes.move([1.498, axis(1)], 10, 1)
  await arm().axes.motion.ended
  await button('Step Mode').tap()
  await type('Position', '5')
  await button('Track+').tap()
  await expect.poll(() => axis(0)).toBeCloseTo(1.5, 6)
  await button('Track+').and(open.page.locator(':disabled')).waitFor()
  await choose('External axes only', 'Robot only')
})

test('a hand guides the arm as it may, and can always be stopped', async () => {
  // Holds back the answer with the preferences; until it is released, Enable has to stay disabled.
  const release = open.box.faults.hold('/api/settings/preferences/free-drive')
  await button('HandGuide').tap()
  await button('Enable').and(open.page.locator(':disabled')).waitFor() // who knows what is held back
  release()
  await choose('Base', 'Tool')
  await button('Z').tap()
  // Tapping Z clears the third entry and leaves the other five free. Guiding is still off, as the
  // settings reach the arm before Enable is held.
  await expect
    .poll(() => arm().handGuide)
    .toEqual({ isOn: false, axes: [1, 1, 0, 1, 1, 1], frame: [] })

  await hold('Enable', () => expect.poll(() => arm().handGuide.isOn).toBe(true))
  // The endless program is still running when Disable is tapped, so the button must work during a
  // program as well.
  expect(open.box.program.start('while true do end')).toBe(0)
  await button('Disable').tap()
  await expect.poll(() => arm().handGuide.isOn).toBe(false)
  open.box.program.abort()
})
