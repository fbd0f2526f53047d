/*
 * Tests the program steps for a driving base, a bin, a cutter and a lift column, against a box
 * whose vehicle and motions can be read directly. One page, finger and box are opened once and
 * shared; each test of the standard edition begins with a new program, while other state of the
 * box carries over. The steering test stands last, as it leaves that page and puts a hosted one in
 * its place.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { childrenOf } from '@/program/model/outline'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { openPage } from '@test/helpers/browser'
import { fingerOn, type Finger } from '@test/helpers/finger'
import { askPage, openHost, pickOnMap, untilPickerOpens } from '@test/helpers/host'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { programScreen, type ProgramScreen } from '@test/helpers/program'
import { main, node, until } from '@test/helpers/programs'
import { noteToasts } from '@test/helpers/toasts'
import { driveTo } from '../../../box/examples/mobile-base'
import { stationOf } from '../../../box/subjects/base-tasks/ways'

const SLOW = 0.02 // so that no held move comes to its end

let open: Awaited<ReturnType<typeof openPage>>
/**
 * Reassigned by the last test. The helpers below read it when they are called, so they follow to
 * the new page.
 */
let screen: ProgramScreen
let finger: Finger

beforeAll(async () => {
  // The newest of the backends that install no external axes, and offer every kind.
  open = await openPage({ customization: { enableAgv: true }, interfaceVersion: '1.15.17' })
  open.page.setDefaultTimeout(15_000)
  screen = programScreen(open)
  finger = await fingerOn(open.page)
  await powerUp(open.box)
})
// The arrow function reads the variable only when the hook runs; when it is registered, nothing
// has been opened yet.
afterAll(() => open.close())

/**
 * The name has to match exactly, or Test would also find the button while it reads Testing.
 */
const inForm = (name: string) => screen.form.getByRole('button', { name, exact: true })

/** The values of the main program's steps, as they are saved. */
async function saved(file: string) {
  await screen.fileMenu('Save')
  // The plain name, without the mark of unsaved changes, shows that the file may now be read.
  await expect.poll(screen.fileName).toBe(file)
  // The first node holds the start values and the second the main program, in the order in which
  // the rows show them.
  const nodes: ProgramNode[] = open.box.openProgram.read(`/${file}.pro`).VuroProgram.Nodes
  return childrenOf(nodes[1]).map(({ config }) => config)
}

describe('in the standard edition', () => {
  beforeEach(async () => {
    await screen.open()
    await screen.newProgram()
  })
  // A press that outlasts its test, whether through a failure or on purpose as with the cutter,
  // must not reach into the next one.
  afterEach(() => finger.lift())

  test('a route is put together from the stations of the map', async () => {
    await screen.add('Line Following')
    expect(await inForm('speed:').isDisabled()).toBe(true)
    await screen.form.getByRole('radio', { name: 'Move To:' }).tap()
    await screen.choose('Move To:', 'B1')
    await screen.choose('middle station point:', 'A2')
    await screen.untilTaken()
    await inForm('Add').tap()
    // The middle station comes first in the route and the target last, although they were chosen
    // the other way round.
    await screen.form.getByText('A2->B1').waitFor()
    await screen.form.getByText('wspeed: ∈ [0, 86]').waitFor()
    expect((await screen.rows()).at(-1)).toBe(
      '  AMR Line Following:target station point B1 ,forward',
    )
    expect(await lookFaults(screen.page)).toEqual([])

    await screen.add('Recharge')
    await screen.form.getByRole('combobox', { name: 'Charging Station' }).tap()
    const options = screen.page.getByRole('option')
    await expect
      .poll(async () => (await options.allInnerTexts()).map((text) => text.trim()))
      .toEqual(['Auto Select', 'CP1', 'CP2'])
    await options.last().tap()
  })

  test('a contact in a run asks, and the trip goes on to its end', async () => {
    const { box, page } = open
    const { pose } = stationOf('A1')
    // The base starts 0.2 short of the station. The last check rounds to one decimal and allows a
    // difference below 0.05, so a trip that ended at the contact would fail it.
    box.vehicle.pose = box.vehicle.truePose = { ...pose, x: pose.x - 0.2 }
    box.switches.touchBase('front')
    await screen.load('trip', main(driveTo(['A1'])))
    await screen.play()
    await page.getByRole('button', { name: 'Continue task' }).tap()
    await until(() => box.base.navInfo.status === 'FINISHED')
    await screen.untilRunState('Stopped')
    expect(box.vehicle.truePose.x).toBeCloseTo(pose.x, 1)
  })

  test('a bin is taught point by point, and a copy has points of its own', async () => {
    const { page, box } = open
    const dialog = page.getByRole('dialog', { name: 'Vertex Calibration' })
    const point = (name: string) => dialog.getByRole('group', { name })
    const untilToast = await noteToasts(page)
    // The dialog makes way for the move screen, and both buttons lead back to it. Only then can
    // the next point be tapped.
    async function visitMove(name: string, button: 'Finish' | 'Cancel') {
      await point(name).getByRole('button').tap()
      await screen.button(button).tap()
      await dialog.waitFor()
    }

    await screen.add('Picking')
    await screen.form.getByText('Recognition Status: Bin_Full_1').waitFor()
    await screen.enter('Row (Corner 1 to Corner 4)', 1)
    await screen.enter('Column (Corner 1 to Corner 4)', 1)
    expect(await lookFaults(page)).toEqual([])
    await inForm('Vertex Calibration').tap()
    // With one row and one column just two points are left to teach, P1 and P5.
    await expect.poll(() => dialog.getByRole('group').count()).toBe(2)

    await visitMove('P1', 'Cancel')
    await point('P1').getByText('Uncalibrated').waitFor()
    // The toast check must come before the finished visit, which brings up that very message.
    expect(await page.evaluate(() => shownToasts.join())).not.toContain('Succeeded')
    await visitMove('P1', 'Finish')
    await untilToast('P1 Point Input Succeeded')
    await visitMove('P5', 'Finish')
    await point('P5').getByText('Calibrated', { exact: true }).waitFor()
    await dialog.getByRole('button', { name: 'Confirm' }).tap()

    await screen.act('Copy')
    await screen.act('Paste')
    await expect.poll(screen.rows).toEqual(['Init Variables', 'Program', '  Picking', '  Picking'])
    // Each of the two bins has five waypoint names, two of them taught, which gives 10 and 4. The
    // copy shares the variable, so there is still one.
    expect([box.named.names('waypoint').length, box.named.taught.size]).toEqual([10, 4])
    expect(box.named.names('variable')).toEqual(['Bin_Full_1'])
  })

  test('a bin whose points the box lacks is not calibrated, whatever its file says', async () => {
    // The file names a variable for the bin, but the box has been taught none of its points.
    await screen.load('hollow', main(node('VuroVisionPick', { need_unload_flag_variable: 'full' })))
    await screen.select('Picking')
    await expect.poll(screen.rows).toEqual(['Init Variables', '!Program', '  !Picking'])
    // The name without an asterisk shows that marking the step as incomplete did not change the
    // program.
    expect(await screen.fileName()).toBe('hollow')
  })

  test('the cutter turns only within the limits, and while its button is held and shown', async () => {
    const { motion } = open.box.arm
    motion.speedFraction = SLOW
    await screen.add('Picking')
    async function pressFor(degrees: number) {
      await screen.enter('Cutting Pose', degrees)
      // The press has to wait until the form shows the new angle, or it could send the former one.
      await inForm('Cutting Pose').getByText(`${degrees}.00`).waitFor()
      await finger.press(inForm('Test'))
    }
    const before = motion.joints

    await pressFor(350)
    await screen.page.getByText(/^Target joint positions .* out of reach\.$/).waitFor()
    await finger.lift()
    await screen.page.getByRole('button', { name: 'OK' }).tap()
    // The target of 350 degrees is refused before anything moves, so the joints are compared
    // exactly.
    expect(motion.joints).toEqual(before)

    await pressFor(170)
    await until(() => motion.joints[5] > before[5])
    // The finger stays down. The dispatched click selects another step without a second touch, so
    // the button vanishes while it is still pressed.
    await screen.row('Program').locator('.title').dispatchEvent('click')
    // A motion that reaches its target would report true; the slow speed makes sure that it is
    // still far from there.
    expect(await motion.ended).toBe(false)
    expect(motion.joints.slice(0, 5)).toEqual(before.slice(0, 5))
  })

  test('the column stops however the press ends, and its height can be taken', async () => {
    const { box, page } = open
    const { motion } = box.arm.axes
    motion.speedFraction = SLOW
    const untilToast = await noteToasts(page)
    async function raise() {
      const before = motion.joints[2]
      await finger.press(inForm('Test'))
      // The column must really be moving before a test ends the press, or there would be nothing
      // to stop.
      await until(() => motion.joints[2] > before)
    }
    await screen.add('Lift Column')
    await screen.enter('Lift Height', 1500)
    await screen.row('Lift Column:1500mm').waitFor()

    await raise()
    await finger.lift()
    expect(await motion.ended).toBe(false)

    // The stop overtakes the order. Each stop goes both ways.
    const release = box.faults.hold('moveExtJoint')
    // The spy shows when the order has reached the box and is being held. The finger may lift only
    // after that, or the stop would have nothing to overtake.
    const calls = vi.spyOn(box.faults, 'waitOf').mock.calls
    await finger.press(inForm('Test'))
    await inForm('Testing').waitFor()
    await until(() => calls.some(([call]) => call === 'moveExtJoint'))
    const { orders } = motion // by now with the last stop of the first press
    await finger.lift()
    await until(() => motion.orders === orders + 2)
    release()
    // The stop on lifting counted two orders. After the release come the late order itself and one
    // more stop, 1 + 2, so the total is five and the column ends at rest.
    await until(() => motion.orders === orders + 5 && motion.isSteady)

    await raise()
    await screen.row('Program').locator('.title').dispatchEvent('click')
    expect(await motion.ended).toBe(false)
    await finger.lift()

    // The height is stored in metres with a small remainder, and 1.200004 has to be taken as 1200
    // mm.
    motion.joints = [0.7, 0, 1.200004]
    await screen.select('Lift Column:1500mm')
    await expect
      .poll(() => inForm('Get Current Position').tap().then(screen.selected))
      .toBe('Lift Column:1200mm')
    await untilToast('Position Acquisition Succeeded: 1200mm')
    // The step now asks for the height at which the column already stands.
    expect(await inForm('Test').isDisabled()).toBe(true)
  })
})

test('in the steering edition only a pick of the node that has asked changes it', async () => {
  await open.page.goto('about:blank') // lets go of the box
  const page = await openHost(open, { htmlSource: 'steering' })
  page.setDefaultTimeout(15_000)
  screen = programScreen({ page, box: open.box })
  await screen.row('Init Variables').waitFor()
  await screen.load(
    'steered',
    main(driveTo(['A1', 'A2'], { advanced_point: 'A3' }), node('VuroRelocation')),
  )

  // Its stored route is stale.
  await screen.select('AMR Line Following:A1->A3,forward')
  await screen.form.getByText('A1->A3').waitFor()
  // The row is put together from the stored stations, and looking at the step must not count as a
  // change to the program.
  expect(await screen.fileName()).toBe('steered')
  await inForm('Route Planning').tap()
  expect(await untilPickerOpens(page)).toMatchObject({ source: 8, singleStationData: null })
  await pickOnMap(page, ['B3', 'B2', 'B1'].map(stationOf))
  await screen.row('AMR Line Following:B3->B1,forward').waitFor()

  await inForm('Route Planning').tap()
  // The picker was asked for by the route, but another step is selected when its answer arrives.
  // Home must then go into neither of them, which the saved values at the end confirm for the
  // route.
  await screen.select('Relocalization:Not Set')
  await inForm('Select Station').waitFor()
  await pickOnMap(page, [stationOf('Home')])

  const untilToast = await noteToasts(page)
  await inForm('Select Station').tap()
  expect(await untilPickerOpens(page)).toMatchObject({ source: 9, type: 1 })
  await pickOnMap(page, { name: 'Elsewhere' })
  await untilToast('The position of the station "Elsewhere" is not known.')
  // It takes the pose from the list, once that has come.
  const pickByName = () =>
    askPage(page, 'selectStationOnMap', { singleStationData: { name: 'B3' } })
  // The request is repeated until the list of stations has arrived, because the message brings
  // only a name.
  await expect.poll(() => pickByName().then(screen.selected)).toBe('Relocalization:B3')

  // The last of the three picked stations is stored apart from the path. The coordinates of B3
  // were in no message, so they must come from the list.
  expect(await saved('steered')).toMatchObject([
    { String_path: 'B3->B2', String_advanced_point: 'B1' },
    { String_station_name: 'B3', Float64_x: 17, Float64_y: 4 },
  ])
})
