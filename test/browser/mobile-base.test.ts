/*
 * Drives the pages of the mobile base in a browser and compares them with the simulated vehicle:
 * what is shown, what is sent, and whether the base really moves or stands. One page, one finger
 * and one listener for toasts are opened while the module loads and serve nearly all tests. A
 * listener on the base's socket collects the orders; the tests that compare them empty the list
 * before they press a key. Two tests open the base's page alone instead and close it themselves.
 * The last one closes the shared page, so nothing that needs it can follow.
 */
import { once } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import type { Locator } from 'playwright-core'
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import type { AgvSocketMessage } from '@/shared/wire/mobile-base'
import { GRID } from '../../box/subjects/mobile-base/hall'
import { pictureOfHall } from '../../box/subjects/mobile-base/picture'
import { openPart, tapKeys } from '../helpers/browser'
import { fingerOn } from '../helpers/finger'
import { openInstallationPage, shownName } from '../helpers/installation'
import { lookFaults } from '../helpers/look'
import { openBasePage, openMonitor } from '../helpers/mobile-base'
import { powerUp } from '../helpers/power'
import { programScreen } from '../helpers/program'
import { noteToasts } from '../helpers/toasts'

const open = await openBasePage()
const { page, box } = open
const { vehicle, switches } = box
afterAll(open.close)

const finger = await fingerOn(page)
const toldOf = await noteToasts(page)
const area = page.locator('.page-area')
const button = (name: string) => page.getByRole('button', { name, exact: true })
const tab = (name: string) => area.getByRole('tab', { name })
/**
 * Looks within the page area only, as the app has a Move entry in its navigation too.
 */
const tapMove = () => area.getByRole('button', { name: 'Move', exact: true }).tap()
const MAP = '/api/map/base64map'
/**
 * Sets both where the base is and where it takes itself to be, so that the two agree.
 */
const standAt = (x: number, y: number) => (vehicle.pose = vehicle.truePose = { x, y, yaw: 0 })

/** By mouse: after a finger's drag the next tap may only end the fling. */
async function drag(element: Locator, right: number, down: number) {
  // Starts at the middle of the element, whose box is null unless it is visible.
  const { x, y, width, height } = (await element.boundingBox())!
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  // Two steps give a move on the way as well as the one at the end.
  await page.mouse.move(x + width / 2 + right, y + height / 2 + down, { steps: 2 })
  await page.mouse.up()
}

/** What the page has told the base, without repetitions: "v w", "stop" and "closed". */
let orders: string[] = []
page.on('websocket', (socket) => {
  if (!socket.url().includes(':8186')) return
  socket.on('framesent', ({ payload }) => {
    const { status, data } = JSON.parse(String(payload)) as AgvSocketMessage
    // A speed becomes its values with a blank between them: 0 and 0.5 give "0 0.5".
    const order = status === 2 ? 'stop' : Object.values(data!).join(' ')
    // A held key repeats its speed, which is noted once as long as it stays the same. Stops are
    // noted each time, so a second stop would show up in the comparisons. Messages of another
    // status are left out.
    if (status === 2 || (status === 1 && order !== orders.at(-1))) orders.push(order)
  })
  socket.on('close', () => orders.push('closed'))
})

// A test that failed halfway may have left the finger down. The base goes back to a free spot, and
// 80% lies above the levels that bring a battery notice.
beforeEach(async () => {
  await finger.lift()
  standAt(1, 1)
  switches.setBaseBattery(80)
})

test('a base that sends its records to another client can be disconnected all the same', async () => {
  const other = new WebSocket(`ws://${box.options.address}:8186`)
  // The other client has to be connected first, or the page would be the one that gets the
  // records.
  await once(other, 'open')
  await openInstallationPage(open, 'Vuroagv')
  await button('Connect').tap()
  await area.getByText('Connected', { exact: true }).waitFor()
  await button('Connect').waitFor() // for when the other one has gone
  await button('Disconnect').tap()
  await expect.poll(() => tab('Monitor').isDisabled()).toBe(true)
  other.close()
})

test('the tabs follow the link, and the installation stays saved', async () => {
  await openInstallationPage(open, 'Vuroagv')
  expect(await area.getByRole('tab', { disabled: true }).allInnerTexts()).toEqual([
    'Monitor',
    'Status',
    'Logs',
  ])
  switches.refuseBaseLink(true)
  await button('Connect').tap()
  await toldOf('Connection failed')
  switches.refuseBaseLink(false)
  await button('Connect').tap()
  await tab('Status').tap()
  await area.getByText(/^114h \d+min/).waitFor()
  await area.getByText('Hall 1').waitFor()
  await button('Real-time Status').tap()
  await area.getByText('X：1.000 m').waitFor()
  expect(await lookFaults(page)).toEqual([])

  // The base goes away while it is linked: the page has to lock its tabs, and to open them again
  // without a tap on Connect.
  switches.setBaseAway(true)
  await area.getByText('Please connect the AMR robot first').waitFor()
  expect(await tab('Status').isDisabled()).toBe(true)
  switches.setBaseAway(false)
  box.base.link() // the controller comes back by itself
  // Keeps the new link alive while the page is still finding out about it.
  box.base.feed(60_000)
  await tab('Status').tap()
  await area.getByText('Hall 1').waitFor()
  await tab('Connect').tap()
  await button('Disconnect').tap()
  await expect.poll(() => box.base.isLinked).toBe(false)
  // An asterisk beside the name would mean unsaved changes; linking and unlinking must not cause
  // any.
  expect(await shownName(page)).not.toContain('*')
})

test('the base is driven to a wall, and its log tells of that and of its past', async () => {
  // Close enough to the wall behind it that driving backward soon ends there.
  standAt(-0.5, 1)
  await openMonitor(open)
  await tapMove()
  await finger.press('Drive backward')
  await area.getByText('Obstacle detected, movement stopped.').waitFor()
  await finger.lift()

  await tab('Logs').tap()
  await area.getByText('Obstacle detected').waitFor()
  // An empty entry has to give no line and the other one two, so the last three lines are the
  // obstacle, "Two" and "lines".
  for (const text of ['', 'Two\nlines']) box.baseLog.add(text)
  const lines = () => area.locator('.entry span').allInnerTexts()
  await expect
    .poll(async () => (await lines()).slice(-3))
    .toEqual(['Obstacle detected, movement stopped', 'Two', 'lines'])

  await button('Refresh').tap()
  await expect.poll(async () => (await lines()).length).toBe(5) // one entry has none, and one two
  // Pulling the list down at its top fetches older entries.
  await drag(area.locator('.feed'), 0, 60)
  await expect.poll(async () => (await lines()).length).toBeGreaterThan(10)
})

test('a jog ends with one stop: at the release, when the pad goes, and before the page is left', async () => {
  await openMonitor(open)
  await tapMove()
  await page.getByRole('radio', { name: '1.50 m/s' }).tap()
  // A dispatched click brings no touch of its own. So it is the change of the screen, not a
  // release, that has to end the jog.
  const click = (name: Locator) => name.dispatchEvent('click') // the finger stays on its key
  // Key, expected orders, and what ends the jog. In the last row the stop has to come before
  // "closed": once the socket is closed it could no longer be sent. That row leaves the page, so
  // it stands at the end.
  const ends = [
    ['Turn right', ['0 -1', 'stop'], () => finger.lift()],
    ['Turn left', ['0 1', 'stop'], () => click(tab('Status'))],
    ['Drive forward', ['1.5 0', 'stop', 'closed'], () => click(button('Home'))],
  ] as const
  for (const [key, expected, end] of ends) {
    // The second round has left the page on Status, so each one goes back to the pad first.
    await tab('Monitor').tap()
    await button(key).waitFor()
    standAt(1, 1)
    // Emptied just before the press, so that the comparison sees this jog alone.
    orders = []
    await finger.press(key)
    await expect.poll(() => vehicle.isStanding).toBe(false)
    await end()
    await expect.poll(() => orders).toEqual(expected)
    await expect.poll(() => vehicle.isStanding).toBe(true)
    // Only now does the finger leave; the orders have been compared while it was still down in the
    // last two rounds.
    await finger.lift()
  }
})

test('STOP and the emergency stop end a jog, and their release starts nothing', async () => {
  await openMonitor(open)
  await tapMove()
  // Sent as an event because the finger is busy holding a jog key.
  const tapStop = () => button('STOP').dispatchEvent('pointerdown')
  /** A tap releases it only once it has arrived. */
  const releaseStop = () =>
    expect
      .poll(() => tapStop().then(() => button('STOP').getAttribute('aria-pressed')), {
        interval: 3000, // a second tap would press it again
      })
      .toBe('false')
  // Both ways to stop go through the same steps, each as a pair of pressing and releasing.
  for (const [press, release] of [
    [() => switches.emergencyStop(), () => switches.releaseEmergencyStop()],
    [tapStop, releaseStop],
  ]) {
    orders = []
    await finger.press('Turn left')
    await expect.poll(() => vehicle.isStanding).toBe(false)
    await press()
    await area.getByRole('button', { name: 'Turn left', disabled: true }).waitFor()
    await release()
    // The finger is still down here. The key must be usable again but not count as pressed.
    await area.getByRole('button', { name: 'Turn left', disabled: false, pressed: false }).waitFor()
    // One speed and one stop for the whole round: neither the release of the stop nor the held
    // finger has sent another speed.
    await expect.poll(() => orders).toEqual(['0 0.5', 'stop'])
    await finger.lift()
  }
})

test('a base that falls silent stands, and sets off again only with another press', async () => {
  await openMonitor(open)
  await tapMove()
  orders = []
  await finger.press('Turn left')
  await expect.poll(() => vehicle.isStanding).toBe(false)
  // The base goes on working but reports nothing, which is what the page has to notice by itself.
  const silence = vi.spyOn(box.baseSocket, 'report').mockReturnValue()
  // Also undoes the silence when the test fails before it gets to do so.
  onTestFinished(() => silence.mockRestore())
  await expect.poll(() => orders).toEqual(['0 0.5', 'stop'])
  await finger.lift()
  await finger.press('Turn left')
  await page.getByText('The mobile base does not answer').waitFor()
  silence.mockRestore()
  // Time for a wrong order to go out: the finger is still held from the silence, and the base
  // answers again.
  await wait(500)
  // Just the first turn is there. The press made in the silence was never sent, not even late.
  expect(orders.filter((order) => order !== 'stop')).toHaveLength(1)
  await finger.lift()
  // Lifted and pressed anew, the same key works.
  await finger.press('Turn left')
  await expect.poll(() => vehicle.isStanding).toBe(false)
  await finger.lift()
})

test('a lost socket ends the jog and takes the alert away; a new link brings it back', async () => {
  await openMonitor(open)
  switches.touchBase('rear')
  await page.getByText('Collision occurred at the rear.').waitFor()
  // The pad is there without a tap on Move, as the alert of the collision brings it.
  await finger.press(button('Turn left'))
  await expect.poll(() => vehicle.isStanding).toBe(false)
  box.cut('base')
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await area.getByText('Disconnected').waitFor()
  await expect.poll(() => vehicle.isStanding).toBe(true)
  await finger.lift()

  await tab('Connect').tap()
  await button('Connect').waitFor()
  await box.open('base')
  // Away from the walls, so that only the end of the alert can stop the drive below.
  standAt(1, 1)
  await button('Connect').tap()
  await page.getByText('Collision occurred at the rear.').waitFor()
  // Driving away from the touch at the rear ends the alert. The pad goes with it under the finger,
  // and that has to stop the base.
  await finger.press(button('Drive forward')) // on whichever tab, the pad lies above the alert
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await expect.poll(() => vehicle.isStanding).toBe(true)
})

test('the base is put where the pin is, and keeps its heading', async () => {
  vehicle.pose = vehicle.truePose = { x: 1, y: 1, yaw: 0.5 }
  await openMonitor(open)
  await tapMove()
  await button('Reposition').tap()
  await area.getByText('Drag the map to obtain the repositioning point').waitFor()
  switches.touchBase('front') // its alert brings the pad, but only for its own time
  await button('Turn left').waitFor()
  switches.touchBase('free')
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  // The pad that came with the alert must go again, as repositioning is still under way.
  await expect.poll(() => button('Turn left').count()).toBe(0)
  expect(await area.getByRole('button', { name: 'Move' }).isDisabled()).toBe(true)

  // How much of the drawing is one metre; the hall is taken as 22 m wide.
  const metre = Number(await area.locator('#svgImage').getAttribute('width')) / 22
  // The path starts with a letter and then the x of its first point, which `slice(1)` lets
  // `parseFloat` read.
  const dot = async () => parseFloat((await area.locator('.cloud').getAttribute('d'))!.slice(1))
  const before = await dot()
  // The pin stays in the middle and the map moves under it. Dragged 6 m to the right and 4 m up,
  // the pin goes from (9, 5) to (9 - 6, 5 - 4), which is (3, 1).
  await drag(area.locator('.surface'), 6 * metre, -4 * metre) // from the middle of the hall
  await button('Confirm').tap()
  await toldOf('Reposition command sent successfully.')
  expect(vehicle.pose).toEqual({
    x: expect.closeTo(3, 1),
    y: expect.closeTo(1, 1),
    yaw: expect.closeTo(0.5),
  })
  await area.getByText('Confidence Level: 33%').waitFor()
  // The base has gone from x = 1 to x = 3, so what its scanner sees must be drawn 2 m further to
  // the right.
  await expect.poll(async () => ((await dot()) - before) / metre).toBeCloseTo(2, 1)
  await button('Confirm').waitFor({ state: 'hidden' })
})

test('a map that could not be read is asked for again, and the base can be driven meanwhile', async () => {
  // With a second argument the call fails from now on; without one, as further down, it works
  // again.
  switches.trouble(MAP, { refuse: 500 })
  await openInstallationPage(open, 'Vuroagv')
  await tab('Monitor').tap()
  await area.getByText('The map could not be read.').waitFor()
  await tapMove()
  await button('Turn left').waitFor()
  switches.trouble(MAP)
  await button('Retry').tap()
  await area.locator('#svgImage').waitFor()
})

test('a base that has got another map meanwhile is shown on that one', async () => {
  await openMonitor(open)
  await button('Home').tap()
  const map = { ...GRID, data: pictureOfHall() } // without stations
  // Not a refusal this time: the answer has code 200 and a proper map, only another one than
  // before.
  switches.trouble(MAP, { refuse: { code: 200, message: '', data: map } })
  await button('Configure').tap()
  await area.locator('.station-a2').waitFor({ state: 'detached' })
  await area.locator('#svgImage').waitFor()

  await button('Home').tap()
  // The page has a map from before, but must not show it when the new reading fails.
  switches.trouble(MAP, { refuse: 500 }) // it may have yet another one
  await button('Configure').tap()
  await area.getByText('The map could not be read.').waitFor()
  switches.trouble(MAP)
})

test('two fingers zoom the map around their middle, and its stations keep their size', async () => {
  await openMonitor(open)
  await button('Legend').tap()
  await page.getByRole('menuitem', { name: 'Restricted Area' }).tap()
  await page.getByRole('menu').waitFor({ state: 'hidden' })

  // Both sizes are measured before the zoom, as the basis for the ratios.
  const boxOf = async (selector: string) => (await area.locator(selector).boundingBox())!
  const [whole, station] = [await boxOf('#svgImage'), await boxOf('.station-a2')]
  // The map must be k times as wide as at first, while the station keeps its width and height.
  // Where the station lies is left open.
  async function expectZoom(k: number) {
    await expect.poll(async () => (await boxOf('#svgImage')).width / whole.width).toBeCloseTo(k, 1)
    await expect
      .poll(() => boxOf('.station-a2'))
      .toEqual({
        x: expect.any(Number),
        y: expect.any(Number),
        width: expect.closeTo(station.width, 0),
        height: expect.closeTo(station.height, 0),
      })
  }

  // Playwright's touchscreen has a single finger, so the two touches are sent by the browser's own
  // protocol.
  const touch = await page.context().newCDPSession(page)
  const [x, y] = [whole.x + whole.width / 4, whole.y + whole.height / 2]
  // Two points at the same distance on either side of x. They go from 80 to 240 pixels apart,
  // which makes the zoom 3.
  const apart = (by: number) => [-by, by].map((side, id) => ({ x: x + side, y, id }))
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: apart(40) })
  await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: apart(120) })
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expectZoom(3)
  // The point between the fingers must stay where it is, so its distance from the left edge of the
  // map grows threefold too.
  expect((x - (await boxOf('#svgImage')).x) / (x - whole.x)).toBeCloseTo(3, 1)

  await button('Show the whole map').click()
  await expectZoom(1)
})

test('a low battery is told until the notice of its level is dismissed', async () => {
  const notice = page.locator('.toasts.corner > *')
  // Called without a level it waits until there is no notice at all.
  const untilTold = (...levels: string[]) =>
    expect
      .poll(() => notice.locator('b').allInnerTexts())
      .toEqual(levels.map((level) => `The robot's battery is below ${level}`))
  await openMonitor(open)
  switches.setBaseBattery(29)
  await untilTold('30%')
  // Pushed aside, the notice for 30% is dismissed. The lower level is a new matter and is told all
  // the same.
  await drag(notice, 60, 0)
  await untilTold()
  switches.setBaseBattery(14)
  await untilTold('15%')

  // Leaving the page takes the notice away but does not dismiss it, so it is back on return.
  await button('Home').tap()
  await untilTold()
  await button('Configure').tap()
  await untilTold('15%')
  await notice.getByRole('button', { name: 'Close' }).tap()
  switches.setBaseBattery(20)
  // The page has to know the new level before the absence of a notice means anything. At 20% only
  // the 30% level is passed, and that one was dismissed.
  await area.getByText('20%').waitFor()
  await untilTold()
  await button('Home').tap()
})

/** The base's page alone, with all its tabs. */
async function openAlone() {
  box.base.link()
  box.base.feed(600_000) // it has no feed
  const { page, close } = await openPart('mobile-base', { host: box.options.address })
  onTestFinished(close)
  return page
}

test('the log stays where the operator reads, and goes back to its end when left alone', async () => {
  const page = await openAlone()
  await page.getByRole('tab', { name: 'Logs' }).tap()
  await page.locator('.entry').first().waitFor()
  const list = page.locator('.feed .list')
  const height = await list.evaluate(async (element) => {
    // Reading further up is imitated by setting the position; the event tells the list at once.
    element.scrollTop = 100
    element.dispatchEvent(new Event('scroll'))
    return element.scrollHeight
  })
  box.baseLog.add('The newest')
  // The list must have taken in the new entry before its position is checked, or the check would
  // pass too early.
  await expect.poll(() => list.evaluate(({ scrollHeight }) => scrollHeight)).toBeGreaterThan(height)
  // Close to 100 with a precision of -1 means less than 5 pixels away.
  expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBeCloseTo(100, -1)

  // Each reading of the clock is now 31 seconds later than the last, so the page believes that
  // nobody has touched the list for long.
  await page.evaluate('{ let now = performance.now(); performance.now = () => (now += 31000) }')
  await page.getByText('The newest').waitFor()
})

test('the parameter file is saved as it was entered, never unread, and a failure is told', async () => {
  const CALL = '/api/sdk/remote-call'
  const page = await openAlone()
  const toldOf = await noteToasts(page)
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  const show = (name: string) => page.getByRole('tab', { name }).tap()
  // A copy of the file as it stands, changed below in step with the form to give the expected
  // result.
  const file = JSON.parse(box.settings.now.baseParameters)

  // The file is still on its way when Save is tapped. Saving must be refused then, as there is
  // nothing real to write.
  const release = box.faults.hold(CALL)
  await show('Configure')
  await tap('Save Configure')
  await toldOf('The settings could not be read.')
  release()

  await tap('Wheel parameters')
  await tap('Left wheel radius')
  // The spread turns "0.125" into single keys: 0, the point, 1, 2 and 5.
  await tapKeys(page, 'Clear All', ...'0.125', 'confirm')
  await page.getByText('0.125').waitFor()
  await tap('Parameters related to automatic charging')
  await page.getByRole('combobox', { name: 'The charging station' }).tap()
  await page.getByRole('option', { name: 'CP2' }).tap()

  switches.trouble(CALL, { refuse: 500 })
  await tap('Save Configure')
  await toldOf('File save failed')
  switches.trouble(CALL)
  await tap('Save Configure')
  await toldOf('Saved successfully')
  // `id` and `name` are the arrays inside `file`, so writing to their first places changes the
  // expected file itself.
  const { id, name } = file.charging.nav_board_charge_station_header
  ;[file.wheel_parameters.left_wheel_radius[0], id[0], name[0]] = ['0.125', 'cp2', 'CP2']
  // Compared as text, so the order of the keys and all parameters that were not touched have to be
  // the same as well.
  expect(box.settings.now.baseParameters).toBe(JSON.stringify(file))
})

test('the lift column stands as soon as a program starts, or both links are cut', async () => {
  const screen = programScreen(open)
  const { motion } = box.arm.axes
  await powerUp(box)
  motion.speedFraction = 0.02 // it must not arrive
  await screen.open()
  await screen.newProgram()
  await screen.add('Lift Column')
  await screen.enter('Lift Height', 1500)
  const test = screen.form.getByRole('button', { name: 'Test', exact: true })
  await finger.press(test)
  await expect.poll(() => motion.isSteady).toBe(false)
  box.program.start('while true do sleep(0.1) end') // by an input, say
  // The finger is still on Test. The column has to stand and the started program has to be
  // stopped, both at once.
  await expect.poll(() => [motion.isSteady, box.program.state]).toEqual([true, 'Stopped'])
  await finger.lift()

  await finger.press(test)
  await expect.poll(() => motion.isSteady).toBe(false)
  box.cut('socket') // first, so that the stop can't be sent
  await wait(200)
  // With this link gone too, the page has no way left to tell the arm anything while the finger
  // stays down.
  box.cut('sdk')
  expect(await motion.ended).toBe(false)
  await page.locator('.node-editor.guarded').waitFor() // the page has heard of the cut too
  await Promise.all([box.open('sdk'), box.open('socket')])
  await page.locator('.node-editor:not(.guarded)').waitFor()
  await finger.lift() // on a form that is locked it would be a try to edit

  motion.speedFraction = 1
  // Kept to see by comparison that the column moves again after the cuts, now at full speed.
  const before = motion.joints
  await finger.holdUntil(test, motion, () => motion.joints !== before)
})

// The last of this file: it takes the page away.
test('a closed tab ends the jog', async () => {
  await openMonitor(open)
  await tapMove()
  await finger.press('Turn left') // no wall ends a turn
  await expect.poll(() => vehicle.isStanding).toBe(false)
  // The finger is never lifted, so the page gets no release that could send the stop.
  await page.close()
  box.base.feed(600_000) // nor does the end of the link
  await expect.poll(() => vehicle.isStanding).toBe(true)
})
