/*
 * Tests how the page finds, joins, loses and regains boxes, using two simulated boxes on loopback
 * addresses and a page that has the link modules but no screens. The tests act through the page's
 * global links object and judge by its store, while faults such as a cut or a restart are made on
 * the box objects here. Page and boxes are shared, so each test starts by disconnecting and
 * reloading. Functions handed to until or evaluate run in the page and can't use variables of this
 * file.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startBox, type Box } from '../box/box'
import { openPart } from './browser'
import * as drive from './link/drive'

let first: Box
let second: Box
let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  const options = { pace: 10, restartTime: 500 }
  first = await startBox({ ...options, address: '127.0.12.2', name: 'First' })
  second = await startBox({
    ...options,
    address: '127.0.12.30',
    name: 'Second',
    interfaceVersion: '1.15.8', // the page holds the program
  })
  open = await openPart('test/link', { host: '127.0.12.1' })
})
afterAll(async () => {
  await open.close()
  first.stop()
  second.stop()
})
beforeEach(async () => {
  // The store outlives a reload, as the page saves it on pagehide and restores it, so the link is
  // dropped first.
  await open.page.evaluate(() => links.bothDisConnect())
  await open.page.reload()
  await until(() => globalThis.links)
})

const until = (isTrue: () => unknown) => drive.until(open.page, isTrue)
const connect = (ip: string) => drive.connect(open.page, ip)
const move = (box: Box) => drive.move(open.page, box)
const answer = (button: string) => open.page.getByRole('button', { name: button }).tap()

/**
 * Compares the first joint at two moments 300 ms apart. It is false for an arm that stands, and
 * also when the store no longer hears the arm.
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

  expect(await connect('127.0.12.2')).toBe(true)
  await move(first)
  await until(isMoving)
  expect(await connect('127.0.12.30')).toBe(true)
  // First was the one set moving, so a changing joint here would mean that its messages still
  // reach the store.
  expect(await open.page.evaluate(isMoving)).toBe(false)
  expect(await open.page.evaluate(() => links.state.data.robotStatusNow)).toBe('PowerOff')
})

test.each(['sdk', 'socket'] as const)(
  'a cut %s link comes back, and nothing is lost',
  async (link) => {
    await connect('127.0.12.2')
    await move(first)
    await open.page.evaluate(() => {
      // A flag that is set by hand and that nothing on the box would send again: if it is still
      // true at the end, the store wasn't reset on the way.
      links.dispatch('data/installationDataIsChange', true)
      // Writes the time of each torque message into the title, which lets the test see from
      // outside whether this subscription still gets data.
      links.listen('joint_torque', () => (document.title = String(Date.now()))) // an open screen
    })

    first.cut(link)
    // The loss has to be seen before the link is opened again; otherwise the next wait could pass
    // at once on the old value.
    await until(() => !links.state.ipConnect.bothWsRes)
    await first.open(link)
    await until(() => links.state.ipConnect.bothWsRes)
    await until(isMoving)
    // A stamp younger than 300 ms shows that the listener from before the cut is served again,
    // without having been registered anew.
    await until(() => Date.now() - Number(document.title) < 300)
    const { data, ipConnect } = await open.page.evaluate(() => links.state)
    expect(data.installationDataIsChange).toBe(true)
    // An empty mask and a count of 0 mean that the reconnecting has also cleared up after itself.
    expect([ipConnect.connectMaskType, ipConnect.hbCtrlRenum]).toEqual(['', 0])
  },
)

test('a box that was restarted is another one: the operator chooses again', async () => {
  await connect('127.0.12.2')
  await first.restart()
  await open.page.getByText('(code: 9106)').waitFor()
  await answer('Confirm')
  await until(() => links.state.ipConnect.controlBoxListDialogShow)
  await until(() => links.state.ipConnect.controlBoxInfoList.length === 2)
  expect(await connect('127.0.12.2')).toBe(true)
  await move(first)
  await until(isMoving)
})

test('a box that another client holds is refused, one that is gone as well', async () => {
  // A page made by the browser gets a context of its own, so this client shares no storage with
  // the first page.
  const other = await open.page.context().browser()!.newPage()
  await other.goto(open.page.url())
  await other.waitForFunction(() => globalThis.links)
  await other.evaluate(async () => links.bothConnect(await links.getTargetIpInfo('127.0.12.2')))

  expect(await connect('127.0.12.2')).toBe(false)
  await open.page.getByText('seized by another client').waitFor()
  await answer('Confirm')
  await other.close()

  // The record is written by hand because no box runs at this address that could be asked for one.
  const gone = { ip: '127.0.12.99', interfaceVersion: '1.42.0' } as never
  expect(await open.page.evaluate((info) => links.bothConnect(info), gone)).toBe(false)
  await open.page.getByText('(127.0.12.99) connection failed').waitFor()
  await answer('Confirm')
})

test('an unsaved program outlives the connection, and a reload', async () => {
  await connect('127.0.12.30')
  await until(() => links.state.data.cacheNodes.length)
  await open.page.evaluate(() => links.dispatch('data/isTempProgram', true))
  await open.page.reload()
  await until(() => globalThis.links)
  // Connects with the record that the store kept over the reload, so this relies on the restored
  // store as well.
  await open.page.evaluate(() => links.bothConnect(links.state.ipConnect.curRobotInfo as never))
  await open.page.getByText('whether to continue').waitFor()
  // Cancel refuses to go on, so the program must still be marked as unsaved.
  await answer('Cancel')
  expect(await open.page.evaluate(() => links.state.data.isTempProgram)).toBe(true)
})
