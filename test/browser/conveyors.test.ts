import { afterAll, afterEach, expect, test } from 'vitest'
import { conveyorOf } from '@box/subjects/conveyors/records'
import { conveyorTrackApi as api } from '@/shared/paths'
import { enterInto, openPage } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { point, until } from '@test/helpers/programs'

const open = await openPage({ pace: 20 })
afterAll(() => open.close())
const { page, box } = open
const { arm, belt, faults, switches } = box
page.setDefaultTimeout(20_000)
afterEach(() => faults.mendCalls())
await powerUp(box)
switches.setBeltSpeed(0)
const area = await openInstallationPage(open, 'ConveyorBelt')

// No screen shows the count at every step, so the test hears what the page hears.
let heard = ''
const network = await page.context().newCDPSession(page)
await network.send('Network.enable')
network.on('Network.webSocketFrameReceived', ({ response: { payloadData } }) => {
  if (payloadData.includes('enc_tick_count')) heard = payloadData
})

const REFUSAL = { refuse: { code: 400, message: 'Not now' } }
const button = (name: string) => page.getByRole('button', { name, exact: true })
const see = (text: string) => page.getByText(text).first().waitFor()
const heading = (name: string) => area.getByRole('heading', { name, exact: true }).waitFor()

async function choose(select: string, option: string) {
  await area.getByRole('combobox', { name: select }).tap()
  await page.getByRole('option', { name: option }).tap()
}
const enter = (field: string, digits: string) => enterInto(button(field), digits)
async function moveBelt(distance: number) {
  switches.moveBelt(distance)
  await until(() => heard.includes(`[${belt.count}]`))
}
/** From 1 mm before an edge to 1 mm behind it: the page notes either count. */
async function passEdge(distance: number, isLit: boolean) {
  await moveBelt(distance - 0.001)
  await moveBelt(0.002)
  await area.locator(isLit ? '.lamp.lit' : '.lamp:not(.lit)').waitFor()
}
async function passWorkpiece() {
  switches.layWorkpiece()
  await passEdge(0.06, true)
  await passEdge(0.079, false)
}
/** The belt moves while the Move screen is shown. */
async function teach(name: string, distance: number) {
  await button(name).tap()
  await button('Finish').waitFor()
  await moveBelt(distance)
  const [x, y, z] = switches.getWorkpiecePlace()!
  arm.motion.joints = point('', x, y, z).position
  await see((1000 * y).toFixed(2))
  await button('Finish').tap()
}

test('a calibration that is cancelled changes nothing', async () => {
  expect(await lookFaults(page)).toEqual([])
  const before = box.installation.data
  await area.getByRole('navigation').getByText('Conveyor 2').tap()
  await button('Quick calibration').tap()
  await button('Start').tap()
  await choose('Signal Input:', 'ENC00')
  await button('Next').tap()
  await heading('Configure Workpiece Detection Sensor')
  await choose('Signal Input:', 'Part_present') // on Modbus
  switches.setInput('Part_present', true)
  await area.locator('.lamp.lit').waitFor()
  await button('Cancel').tap()
  await button('Quick calibration').waitFor()
  expect(box.installation.data).toBe(before)
  expect(await shownName(page)).not.toContain('*')
})

test('the quick calibration finds the belt; what is refused keeps it on its step', async () => {
  await button('Quick calibration').tap()
  await button('Start').tap()
  await choose('Signal Input:', 'ENC00')
  await button('Next').tap()
  await heading('Configure Workpiece Detection Sensor')
  await choose('Signal Input:', 'DI15')
  await button('Next').tap()
  await see('No Workpiece Detected')
  await passWorkpiece()
  await moveBelt(0.019)
  await button('Next').tap()

  await teach('Teach Start Point', 0.1)
  await teach('Teach Window End Point', 0)
  await see('Teach Window End Point and Teach Start Point cannot be the same waypoint.')
  await button('Ok').tap()
  await teach('Teach Window End Point', 0.1)
  await teach('Teach End Point', 0.3)

  await button('Teach Start Point').tap()
  expect(await lookFaults(page)).toEqual([])
  const finger = await fingerOn(page)
  const moveHere = page.getByRole('button', { name: '(Long Press)' })
  await finger.holdUntil(moveHere, arm.motion, () => Math.abs(arm.pose[1] + 0.24) < 0.002)
  await page.keyboard.press('Escape')

  faults.calls[api.calculaCalib] = REFUSAL
  await button('Next').tap()
  await see('Not now')
  faults.mendCalls()
  await button('Next').tap()
  await see('You have completed the calibration for Conveyor 2.')
  const release = faults.hold(api.applyCalib)
  await button('Apply').tap()
  await button('Cancel').and(page.locator(':disabled')).waitFor() // it could take nothing back
  release()
  await button('Quick calibration').waitFor()
  expect(conveyorOf(box, 1)).toMatchObject({
    hasDefined: true,
    tickPerMeter: expect.closeTo(8000, -1),
    silentLength: expect.closeTo(0.2, 2),
    startupLength: expect.closeTo(0.1, 3),
    workingLength: expect.closeTo(0.4, 3),
  })
  await expect.poll(() => shownName(page)).toContain('*')
})

test('two quick edits both hold, and the next run measures a workpiece of its own', async () => {
  const release = faults.hold(api.updateConveyor)
  await enter('Workpiece Length:', '5')
  await enter('Delay Compensation:', '7')
  release()
  await until(() => conveyorOf(box, 1).responseOffset === 0.007)
  expect(conveyorOf(box, 1).workpieceLength).toBe(0.005)

  await area.getByRole('group', { name: 'Workpiece Detection' }).getByText('Measure').tap()
  await button('Start').tap()
  await heading('Configure Detection Sensor')
  await button('Next').tap()
  await see('No Workpiece Detected')
  await passWorkpiece()
  await button('Next').tap()
  await button('Apply').tap()
  await button('Quick calibration').waitFor()
  expect(conveyorOf(box, 1).workpieceLength).toBeCloseTo(0.08, 2)
})

test('the encoder is measured by two points, which outlast another trip and a lost link', async () => {
  await enter('Counts per Meter:', '0')
  await until(() => conveyorOf(box, 1).tickPerMeter === 0)
  await area.getByRole('group', { name: 'Tracking Encoder' }).getByText('Measure').tap()
  await button('Start').tap()
  await heading('Configure Tracking Encoder')
  await button('Next').tap()
  await teach('Teach Start Point', 0.1)
  await teach('Teach Window End Point', 0.2)

  await button('Teach Start Point').tap()
  await button('Manual').tap()
  await page.locator('.page-area').waitFor({ state: 'hidden' })
  await button('Cancel').tap()
  await heading('Measure Encoder')

  await page.getByRole('banner').or(page.locator('header')).getByText('Conveyor Tracking').tap()
  await area.getByRole('navigation').getByText('Conveyor 1').tap()
  await page.getByRole('dialog').getByText('Cancel', { exact: true }).tap()
  await area.getByRole('group', { name: 'Tracking Encoder' }).getByText('Measure').tap()
  await heading('Measure Encoder')
  box.cut('socket')
  await see('reconnecting ...')
  await box.open('socket')
  await page.getByText('reconnecting ...').waitFor({ state: 'detached' })
  await button('Next').tap()
  await button('Apply').tap()
  await until(() => Math.abs(conveyorOf(box, 1).tickPerMeter - 8000) < 80)
})

test('an old count is not shown while the controller is away', async () => {
  const count = area.locator('p').filter({ hasText: 'Current Skip Count:' })
  await count.getByText(String(belt.count)).waitFor()
  box.cut('sdk')
  await count.getByText('--').waitFor()
})
