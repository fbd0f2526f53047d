/*
 * Tests the page's connection to a box through the global links object, without the screens of the
 * whole program. Two boxes run at neighbouring addresses, and tests connect to them, cut or
 * restart them, or let a second tablet take one. Before each test the page disconnects and
 * reloads, while the boxes run on and keep their state. Functions given to until and evaluate run
 * inside the page: they can use links, but values from the test have to be passed as arguments.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { newTablet, openPart } from '@test/helpers/browser'
import * as drive from '@test/helpers/links'
import { freeAddress, neighbourOf } from '@test/helpers/address'

const host = await freeAddress()
/**
 * Neighbours of the host that differ in their last part. No box is started at 99, so a connection
 * to it has to fail.
 */
const [FIRST, SECOND, NOBODY] = [2, 30, 99].map((last) => neighbourOf(host, last))

let first: Box
let second: Box
let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  const options = { pace: 10, restartTime: 500 }
  first = await startBox({ ...options, address: FIRST, name: 'First' })
  second = await startBox({
    ...options,
    address: SECOND,
    name: 'Second',
    interfaceVersion: '1.15.8', // the page holds the program
  })
  open = await openPart('link', { host })
})
afterAll(async () => {
  await open.close()
  first.stop()
  second.stop()
})
// Disconnects before reloading, so that the box is given up properly, and then waits until the new
// page has set links again.
beforeEach(async () => {
  await open.page.evaluate(() => links.bothDisConnect())
  await open.page.reload()
  await until(() => globalThis.links)
})

const until = (isTrue: () => unknown) => drive.until(open.page, isTrue)
const connect = (ip: string) => drive.connect(open.page, ip)
const move = (box: Box) => drive.move(open.page, box)
const answer = (button: string) => open.page.getByRole('button', { name: button }).tap()

/**
 * Runs in the page and compares the first joint with its value 300 ms later. It tells whether
 * positions still arrive, not whether the arm itself moves.
 */
const isMoving = () => {
  const [before] = links.state.data.CURRENT_JOINT_POSITIONS
  return new Promise((resolve) =>
    setTimeout(() => resolve(links.state.data.CURRENT_JOINT_POSITIONS[0] !== before), 300),
  )
}

test('the boxes of the subnet are found, and only the chosen one is heard', async () => {
  await open.page.evaluate(() => {
    links.dispatch('ipConnect/controlBoxListDialogShow', true)
    links.getNewInfoList()
  })
  await until(() => links.state.ipConnect.controlBoxInfoList.length === 2)
  const names = () => links.state.ipConnect.controlBoxInfoList.map(({ name }) => name)
  expect(await open.page.evaluate(names)).toEqual(['First', 'Second'])

  expect(await connect(FIRST)).toBe(true)
  await move(first)
  await until(isMoving)
  expect(await connect(SECOND)).toBe(true)
  // The first box was set moving and not stopped, so still values show that its data no longer
  // reaches the page.
  expect(await open.page.evaluate(isMoving)).toBe(false)
  expect(await open.page.evaluate(() => links.state.data.robotStatusNow)).toBe('PowerOff')
})

test.each(['sdk', 'socket'] as const)(
  'a cut %s link comes back, and nothing is lost',
  async (link) => {
    await connect(FIRST)
    await move(first)
    await open.page.evaluate(() => {
      // A mark that exists in the page alone; if it is still set at the end, reconnecting has not
      // reset the state.
      links.dispatch('data/installationDataIsChange', true)
      // Writes the time of the latest torque message into the title, where the test can read how
      // old it is.
      links.listen('joint_torque', () => (document.title = String(Date.now()))) // an open screen
    })

    first.cut(link)
    // The loss must be noticed first, or the next wait would be met by the old connection.
    await until(() => !links.state.ipConnect.bothWsRes)
    await first.open(link)
    await until(() => links.state.ipConnect.bothWsRes)
    await until(isMoving)
    // Less than 300 ms old means that the listener set up before the cut is being served again.
    await until(() => Date.now() - Number(document.title) < 300)
    const { data, ipConnect } = await open.page.evaluate(() => links.state)
    expect(data.installationDataIsChange).toBe(true)
    expect([ipConnect.connectMaskType, ipConnect.hbCtrlRenum]).toEqual(['', 0])
  },
)

test('a box that was restarted is another one: the operator chooses again', async () => {
  await connect(FIRST)
  await first.restart()
  await open.page.getByText('(code: 9106)').waitFor()
  await answer('Confirm')
  // The page must not reconnect by itself here: it opens the list, and the box has to be found and
  // picked anew.
  await until(() => links.state.ipConnect.controlBoxListDialogShow)
  await until(() => links.state.ipConnect.controlBoxInfoList.length === 2)
  expect(await connect(FIRST)).toBe(true)
  await move(first)
  await until(isMoving)
})

test('a box that another client holds is refused, one that is gone as well', async () => {
  const other = await newTablet(open.page.context().browser()!)
  await other.goto(open.page.url())
  await other.waitForFunction(() => globalThis.links)
  // The second tablet takes the box first. The address is passed as an argument because FIRST does
  // not exist in that page.
  await other.evaluate(async (ip) => links.bothConnect(await links.getTargetIpInfo(ip)), FIRST)

  expect(await connect(FIRST)).toBe(false)
  await open.page.getByText('seized by another client').waitFor()
  await answer('Confirm')
  await other.close()

  // Holds just the address and version; the cast lets this short record stand for a full one.
  const gone = { ip: NOBODY, interfaceVersion: '1.42.0' } as never
  expect(await open.page.evaluate((info) => links.bothConnect(info), gone)).toBe(false)
  await open.page.getByText(`(${NOBODY}) connection failed`).waitFor()
  await answer('Confirm')
})

test('an unsaved program outlives the connection, and a reload', async () => {
  await connect(SECOND)
  // The program must have arrived before it is marked as unsaved, or there would be nothing to
  // keep.
  await until(() => links.state.data.cacheNodes.length)
  await open.page.evaluate(() => links.dispatch('data/isTempProgram', true))
  await open.page.reload()
  await until(() => globalThis.links)
  // After the reload, curRobotInfo still names the box, so the page can return to it without a new
  // search.
  await open.page.evaluate(() => links.bothConnect(links.state.ipConnect.curRobotInfo as never))
  await answer('Keep changes')
  expect(await open.page.evaluate(() => links.state.data.isTempProgram)).toBe(true)
})

test('an upload tells how far it is, and what ends with the connection is no uncaught error', async () => {
  await connect(FIRST)
  const { heard, copy } = await open.page.evaluate(async () => {
    const form = new FormData()
    // 100,000 lines of ten bytes make about a megabyte, enough for progress to be worth telling.
    form.set('file', new Blob(['-- a line\n'.repeat(100_000)]), 'long.lua')
    form.set('name', 'long')
    form.set('type', 'SCRIPT')
    const heard: number[] = []
    const copy = await links.$service('/api/file/simple-upload', 'post', form, {
      onUploadProgress: (percent) => heard.push(percent),
    })
    return { heard, copy }
  })
  expect([heard.at(-1), copy.fileName]).toEqual([100, 'long'])

  // One answer comes late and the other not at all, so both calls are still open when the
  // connection ends.
  first.faults.calls['/api/robot/refresh'] = { delay: 1000 }
  first.faults.calls.getAxisNames = { drop: true }
  await open.page.evaluate(async () => {
    // Neither call is given a catch, so a rejection at the disconnect would go unhandled and could
    // show as an alert.
    void links.$service('/api/robot/refresh', 'get')
    void links.getRobotProxy().getAxisNames().then(String)
    // Gives the calls a frame to get going before the disconnect; the frame after it leaves time
    // for an alert to be drawn.
    await new Promise(requestAnimationFrame)
    await links.bothDisConnect()
    await new Promise(requestAnimationFrame)
  })
  expect(await open.page.getByRole('alert').count()).toBe(0)
})
