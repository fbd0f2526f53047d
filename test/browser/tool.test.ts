/*
 * Drives the installation pages for tool centre points and payloads, and checks what is stored in
 * the installation against what is in force on the arm, which are often meant to differ. One page
 * and one box serve the whole file, and the installation carries over from test to test. The order
 * therefore matters: later tests count on entries, names and defaults that earlier ones left
 * behind. The arm is powered up once, and refusals set on backend calls are removed after each
 * test.
 */
import { afterAll, afterEach, beforeAll, describe, expect, onTestFinished, test } from 'vitest'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_trans, poseAngleDistance } from '@/shared/geometry/pose'
import type { TcpEntry } from '@/shared/wire/installation'
import { POSES } from '@/screens/installation/pages/payload/current/points'
import { EXAMPLE_TOOL, exampleAround } from '@/screens/installation/pages/tcp/examples'
import { enterInto, openPage } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage, replaceInstallation, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'
import { noteToasts } from '@test/helpers/toasts'

const open = await openPage({ pace: 30 })
const { page, box } = open
const { arm, installation, faults } = box
/**
 * Installed before any test, so that a toast can be looked up even when it came while the test was
 * busy elsewhere.
 */
const told = await noteToasts(page)
afterAll(open.close)
afterEach(() => faults.mendCalls())
beforeAll(async () => {
  await powerUp(box)
  await page.getByRole('banner').getByText('Running').waitFor()
})

const REFUSAL = { refuse: { code: 400, message: 'Not now' } }
/**
 * closeTo with 4 digits accepts a difference below 0.00005, which is 0.05 mm for a length in
 * metres.
 */
const near = (numbers: readonly number[], digits = 4) =>
  numbers.map((number) => expect.closeTo(number, digits))
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const entry = (name: string) => page.locator('.named-list').getByText(name, { exact: true }).first()
const chosen = () => page.locator('.named-list [aria-current]')
const see = (text: string) => page.getByText(text).first().waitFor()

async function answer(about: string, name: string | RegExp) {
  // The dialog is picked by its text, so a tap meant for one question cannot answer another that
  // happens to be open.
  await page.getByRole('dialog').filter({ hasText: about }).getByRole('button', { name }).tap()
}
const typeNumber = (field: string, digits: string) => enterInto(button(field), digits)
async function standAt(joints: readonly number[]) {
  // The move has to be accepted, with 0, before its end is worth waiting for.
  expect(await arm.moveJoint([...joints], 20, 3)).toBe(0)
  await arm.motion.ended
}
/** Through the Move screen, once that shows where the arm is. */
async function teach(
  opener: ReturnType<typeof button>,
  joints: readonly number[],
  tool = NO_OFFSET,
) {
  await opener.tap()
  await button('Finish').waitFor()
  await standAt(joints)
  // The first three numbers of the pose are the position in metres, while the screen shows
  // millimetres: 0.085 is awaited as 85.00. Without this wait, Finish could take over a pose from
  // before the arm arrived.
  for (const value of forwardKinematics([...joints], tool).slice(0, 3))
    await see((1000 * value).toFixed(2))
  await button('Finish').tap()
}

describe('tool centre points', () => {
  // Looks the entry up anew at each call, because the installation's data changes during a test.
  const tcp = (name: string) => installation.data.tcps.find((one) => one.name === name)!
  const measure = (group: string) =>
    page.getByRole('group', { name: group }).getByRole('button', { name: 'Measure' }).tap()
  // Index 0 is the card Waypoint 1. The pattern is open at its end, so whatever follows the number
  // on the card does not matter.
  const card = (index: number) => button(new RegExp(`^Waypoint ${index + 1}`))

  test('are added, typed and deleted; the offset stored last is in force; a refused name is not taken', async () => {
    await openInstallationPage(open, 'TCP')
    expect(await lookFaults(page)).toEqual([])
    await button('Add').tap()
    await expect.poll(() => chosen().textContent()).toContain('TCP_1')
    // Just above π, so it is refused, and RX is still 0 in the offset expected below.
    await typeNumber('RX', '3.1416')
    await answer('between -3.14159265358979 and 3.14159265358979.', 'OK')
    await typeNumber('Z', '85')
    await page.getByRole('combobox', { name: 'Unit' }).tap()
    await page.getByRole('option', { name: 'Rotation Vector [°]' }).tap()
    await typeNumber('RY', '30')
    // Stored in metres and radians, whatever unit the page shows: 85 mm gives 0.085 and 30° gives
    // π / 6.
    const typed = [0, 0, 0.085, 0, Math.PI / 6, 0]
    await expect.poll(() => arm.tcpOffset).toEqual(near(typed))
    expect([tcp('TCP_1').offset, await shownName(page)]).toEqual([
      near(typed),
      expect.stringContaining('*'),
    ])

    await typeInto(page, 'Rename', 'Gripper')
    await answer('Name Already Used', 'Confirm')
    // The refused name left TCP_1 as it was and still chosen, so this deletes TCP_1 and not the
    // Gripper whose name was tried.
    await button('Delete').tap()
    await expect
      .poll(() => installation.data.tcps.map(({ name }) => name))
      .toEqual(['TCP', 'Gripper'])
    await expect.poll(() => chosen().textContent()).toContain('Gripper')
  })

  test('another default leaves the arm its tool', async () => {
    await entry('Gripper').tap()
    await button('Set as default').tap()
    await expect.poll(() => tcp('Gripper').isDefault).toBe(true)
    // The arm already has the expected offset, so only time can show a wrong change. The same
    // pause serves this purpose in the tests below.
    await page.waitForTimeout(1000)
    expect(arm.tcpOffset).toEqual(tcp('TCP').offset)
  })

  test('a new name of the active one does so too, also where only its name tells which it is', async () => {
    const all = 'GET /api/installation/general/tcp/all'
    const serve = box.routes[all]!
    // An undefined id is left out of the JSON, so the page gets a list in which only the name
    // tells the entries apart. The true route is put back when the test ends, passed or not.
    box.routes[all] = async (...call) =>
      ((await serve(...call)) as TcpEntry[]).map((one) => ({ ...one, id: undefined }))
    onTestFinished(() => void (box.routes[all] = serve))
    await openInstallationPage(open, 'TCP')
    await entry('Gripper').tap()
    await typeNumber('Z', '90')
    await expect.poll(() => arm.tcpOffset).toEqual(near([0, 0, 0.09, 0, 0, 0]))
    await entry('TCP').tap()
    await button('Set as default').tap()
    await expect.poll(() => tcp('TCP').isDefault).toBe(true)
    await entry('Gripper').tap()
    await typeInto(page, 'Rename', 'Claw')
    // There is no entry called Claw until the rename has arrived, hence the optional access.
    await expect.poll(() => tcp('Claw')?.offset[2]).toBe(0.09)
    await page.waitForTimeout(1000)
    expect(arm.tcpOffset).toEqual(near([0, 0, 0.09, 0, 0, 0]))

    await page.route('**/tcp/rename', async (route) => {
      // The request does reach the backend, which renames the entry, and only then does it fail
      // for the page. So the page believes in the old name while the installation has the new one.
      await route.fetch()
      await route.abort() // the answer gets lost
    })
    await typeInto(page, 'Rename', 'Hand')
    await expect.poll(() => tcp('Hand')).toBeTruthy()
    await page.waitForTimeout(1000)
    expect(arm.tcpOffset).toEqual(near([0, 0, 0.09, 0, 0, 0]))
    await page.unroute('**/tcp/rename')
    // Later tests look for the entry under the name Gripper.
    await entry('Hand').tap()
    await typeInto(page, 'Rename', 'Gripper')
    await expect.poll(() => tcp('Gripper')).toBeTruthy()
  })

  test('that a new name is refused late gives the arm no tool that it has left', async () => {
    await openInstallationPage(open, 'TCP')
    await entry('Gripper').tap()
    await typeNumber('Z', '80')
    await expect.poll(() => arm.tcpOffset).toEqual(near([0, 0, 0.08, 0, 0, 0]))
    const path = '/api/installation/general/tcp/rename'
    // The call is held and will be refused once released. That way the refusal arrives after the
    // page has been left and the arm has its default tool back. A page that then restored its own
    // tool would change the offset checked at the end.
    const release = faults.hold(path)
    faults.calls[path] = REFUSAL
    await typeInto(page, 'Rename', 'Claw')
    const { offset } = tcp('TCP')
    await page.getByRole('navigation').getByText('Move').tap()
    await expect.poll(() => arm.tcpOffset).toEqual(offset)
    await page.getByRole('navigation').getByText('Home').tap()
    release()
    await told('Not now')
    await page.waitForTimeout(1000)
    expect(arm.tcpOffset).toEqual(offset)
  })

  test('a list without a default gets one', async () => {
    // Takes the mark from each entry, a state that the page's own Set as default does not produce.
    installation.set({ tcps: installation.data.tcps.map((one) => ({ ...one, isDefault: false })) })
    await openInstallationPage(open, 'TCP')
    await expect.poll(() => tcp('TCP').isDefault).toBe(true)
  })

  test('four tilted poses give the tip, four alike give nothing; a feature gives the direction', async () => {
    await openInstallationPage(open, 'TCP')
    await entry('Gripper').tap()
    const before = tcp('Gripper').offset
    await measure('Position')
    // The same pose four times: without a change of tilt, any tip would fit the points equally
    // well, so no offset can be computed and the old one must stay.
    for (const index of [0, 1, 2, 3]) await teach(card(index), exampleAround(0))
    await button('Set').tap()
    await answer('Test TCP failed', 'OK')
    expect(tcp('Gripper').offset).toEqual(before)

    await measure('Position')
    // Taught out of order and with the second card left empty, so that Set has to depend on the
    // cards being filled and not on which was taught last.
    for (const index of [3, 0, 2]) await teach(card(index), exampleAround(index))
    await card(1).waitFor()
    expect(await button('Set').isDisabled()).toBe(true)
    await teach(card(1), exampleAround(1))
    // A fifth point that does not belong to the example's set. It is deleted again before Set, and
    // the result must show no trace of it.
    await teach(button('Add Waypoint'), POSES[0].joints)
    await card(4).waitFor()
    expect(await lookFaults(page)).toEqual([])
    await button('Delete Waypoint 5').tap()
    await button('Set').tap()
    await expect.poll(() => tcp('Gripper').offset).toEqual(near([0, 0, EXAMPLE_TOOL, 0, 0, 0]))

    await measure('Direction')
    await teach(button('Set point'), exampleAround(1))
    await button('Modify point').waitFor()
    await button('Cancel').tap()
    // Cancel here declines the discarding, so the point stays and Set can still use it.
    await answer('discard the measured results', 'Cancel')
    await button('Set').tap()
    await button('Add').waitFor()
    // The flange pose combined with the stored offset gives the pose of the tip. Its rotation must
    // match that of the base within 0.001 rad, which shows that the direction was measured. The Z
    // checked next shows that the position found earlier was kept.
    const tip = pose_trans(forwardKinematics(exampleAround(1)), tcp('Gripper').offset)
    expect(poseAngleDistance(tip, NO_OFFSET)).toBeLessThan(1e-3)
    expect(tcp('Gripper').offset[2]).toBeCloseTo(EXAMPLE_TOOL, 4)
  }, 120_000)
})

describe('payloads', () => {
  const payload = (name: string) => installation.data.payloads.find((one) => one.name === name)!

  test('reach the controller by Set Now and by becoming the default, never by an edit', async () => {
    await openInstallationPage(open, 'Payload')
    expect(await lookFaults(page)).toEqual([])
    await entry('Gripper').tap()
    await typeNumber('Mass', '1.5')
    await page.getByRole('switch').tap()
    await typeNumber('XY', '4')
    // The page's 4 is stored as 0.004, and XY is the fourth number of the stored inertia.
    await expect.poll(() => payload('Gripper').inertiaMatrix![3]).toBe(0.004)
    // The edit is in the installation, but the arm still carries a mass of 0.
    expect([payload('Gripper').mass, arm.payload.mass]).toEqual([1.5, 0])

    const { payloads } = installation.data
    const heavier = { ...payload('Gripper'), mass: 2.5 }
    // The page has last written 1.5 and the installation now says 2.5. The arm must get 2.5, so
    // Set Now has to go by what is stored and not by what was typed here.
    installation.set({ payloads: payloads.with(1, heavier) }) // by another tablet
    await button('Set Now').tap()
    await answer('Successfully set', 'OK')
    expect(arm.payload).toMatchObject({ name: 'Gripper', mass: 2.5 })
    await openInstallationPage(open, 'Payload')
    expect((await chosen().textContent())!.trim()).toBe('Gripper')

    await entry('Gripper and part').tap()
    await button('Set as default').tap()
    await answer('Successfully set', 'OK')
    expect(arm.payload.mass).toBe(2.1)
    // Deletes the entry that has just become the default. The arm must not keep its 2.1, so the
    // empty hand takes over.
    await button('Delete').tap()
    await answer('Successfully set', 'OK')
    expect(arm.payload).toMatchObject({ name: 'Empty hand', mass: 0 })
  })

  test('what was switched for one installation is not so in the next', async () => {
    // Goes on with the page as the test before left it, with no entry opened first.
    await page.getByRole('switch', { checked: false }).tap()
    await page.getByRole('switch', { checked: true }).waitFor()
    replaceInstallation(box)
    await page.getByRole('switch', { checked: false }).waitFor()
    expect(await chosen().textContent()).toContain('Empty hand')
  })

  async function openWizard() {
    await openInstallationPage(open, 'Payload')
    await entry('Gripper').tap()
    await button('Measure').tap()
    await page.getByRole('radio', { name: 'Current Loop' }).tap()
    await answer('how to estimate', 'Confirm')
    await button('Start').waitFor()
    expect(await lookFaults(page)).toEqual([])
    await button('Start').tap()
  }
  async function runUntried() {
    // The run is started without confirming all points as reachable, and the page asks about that
    // risk first.
    await button('Run and calculate').tap()
    await answer('Risk Warning', 'Still continuing')
  }
  const point = (index: number) => page.getByRole('group', { name: String(index + 1), exact: true })

  test('the joint currents tell the load; the result stays until it is stored', async () => {
    await openWizard()
    expect(await lookFaults(page)).toEqual([])
    // Puts the arm 0.05 rad beside the first point in each joint, so that holding the button has
    // something to do. The check below, to 2 digits, allows less than 0.005 and would fail if the
    // arm had stayed.
    await standAt(POSES[0].joints.map((angle) => angle + 0.05))
    const finger = await fingerOn(page)
    const hold = point(0).getByRole('button', { name: 'Confirm reachable' })
    await finger.press(hold)
    // The finger stays down until the point is marked as reached, since the arm is moved by
    // holding.
    await hold.locator('[data-tone=success]').waitFor()
    await finger.lift()
    expect(arm.joints).toEqual(near(POSES[0].joints, 2))

    await runUntried()
    await see('Measurement completed')
    // The first Apply fails and the second goes through without a new measurement, so the result
    // must have outlived the refusal.
    faults.calls['/api/installation/general/payload/change'] = REFUSAL
    await button('Apply').tap()
    await told('Not now')
    faults.mendCalls()
    await button('Apply').tap()
    await told('Payload estimation (current) completed.')
    expect(payload('Gripper')).toMatchObject({
      mass: expect.closeTo(box.load.mass, 2),
      cog: near(box.load.cog, 3),
    })
    // Storing the measured load does not put it in force; that is left to Set Now or to the
    // default.
    expect(arm.payload.mass).toBe(0)
  })

  test('points that tell nothing move nothing, and are dropped only when the operator says so', async () => {
    await openWizard()
    // The second and third points get the joints of the first pose, so the measurement has no
    // differing poses to work with.
    for (const index of [1, 2]) {
      const opener = point(index).getByRole('button', { name: 'Custom Position' })
      await teach(opener, POSES[0].joints)
      await point(index).locator('img').waitFor()
    }
    // The arm waits away from those points, so that a run that did start would show in its joints.
    await standAt(POSES[1].joints)
    await runUntried()
    await answer('Pose fails measurement specs', 'Confirm')
    expect(arm.joints).toEqual(near(POSES[1].joints))

    // Cancel comes first and must keep the points: the second round finds the picture still there.
    // Confirm then drops them and leaves the wizard.
    for (const choice of ['Cancel', 'Confirm']) {
      await point(1).locator('img').waitFor()
      await button('Back').tap()
      await answer('will discard the measured results', choice)
    }
    await button('Back').waitFor({ state: 'detached' })
  })

  test.each<[string, () => unknown]>([
    [
      'the operator',
      async () => {
        await button('Stop measuring').tap()
        await answer('Stop measuring?', /^Stop$/)
        // The page's Stop sets the same variable that the second case sets directly.
        await expect.poll(() => box.registers.get('payload_estimation_interrupt', false)).toBe(true)
      },
    ],
    ['the variable', () => box.registers.set('payload_estimation_interrupt', true)],
    ['a safety stop', () => arm.power.protectiveStop()],
  ])('%s ends the run between two points', async (_, interrupt) => {
    await standAt(POSES[0].joints)
    // Compared by identity at the end: the entry must still be the very same object, so nothing
    // was stored in its place.
    const before = payload('Gripper')
    await openWizard()
    arm.motion.speedFraction = 0.005 // the first way lasts longer than the test
    try {
      await runUntried()
      // Interrupting before the arm moves would not test a run that is under way.
      await expect.poll(() => arm.motion.isSteady).toBe(false)
      await interrupt()
      await page.getByRole('dialog').getByText('Estimation failed').waitFor()
      await expect
        .poll(() => [arm.motion.isSteady, box.torqueRecords.open])
        .toEqual([true, undefined])
      // The way led to the second point. Being more than 0.1 away from it shows that the arm was
      // halted and did not simply arrive.
      expect(arraysAlmostEqual(arm.joints, POSES[1].joints, 0.1)).toBe(false)
      expect(payload('Gripper')).toBe(before)
    } finally {
      // Restored even when a check fails, or the later moves in this file would crawl.
      arm.motion.speedFraction = 1
    }
    // After the protective stop the arm's safety is not Normal, and the dialog is left unanswered.
    if (arm.power.safety === 'Normal') await answer('Estimation failed', 'Confirm')
  })
})
