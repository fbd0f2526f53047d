/*
 * Works the installation screens in one browser page and compares what they show with the data of
 * the box behind it. The page, the box and its arm are opened once and shared by the four tests,
 * so features, planes and the arm's position carry over from one test to the next. A test acts
 * through the page, then reads the installation's working data, what is in force, or the arm's
 * pose directly from the box. Refusals are injected through the box's faults and mended after each
 * test.
 */
import { afterAll, afterEach, expect, test } from 'vitest'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { enterInto, openPage } from '@test/helpers/browser'
import { doubleTap, fingerOn } from '@test/helpers/finger'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { near } from '@test/helpers/near'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'

const open = await openPage()
afterAll(open.close)
const { page, box } = open
const { arm, installation } = box
afterEach(() => box.faults.mendCalls())

const feature = (name: string) => installation.data.features.find((one) => one.name === name)
const safety = () => installation.data.safety

/**
 * The name must match in full. If several buttons share it, the last one in the document is taken.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
const row = (name: string) => page.getByRole('row').filter({ hasText: name }).first()
/**
 * Asserts by waiting: it resolves once a selected row holds exactly this name, and a timeout is
 * the failure.
 */
const isChosen = (name: string) =>
  page.getByRole('row', { selected: true }).getByText(name, { exact: true }).waitFor()
const answer = (name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).tap()
const goTo = (screen: string) =>
  page.getByRole('navigation').first().getByText(screen, { exact: true }).tap()
const typeNumber = (field: string, digits: string) => enterInto(button(field), digits)
/**
 * Ends only when the box shows the picked option, so a caller can go on from a choice that the
 * page has taken.
 */
async function choose(field: string, option: string) {
  await page.getByRole('combobox', { name: field }).tap()
  await page.getByRole('option', { name: option, exact: true }).tap()
  await page.getByRole('combobox', { name: field }).getByText(option).waitFor()
}
/**
 * The tests share the arm, so it may be running already. The wait for the banner is needed in
 * either case, since the page can learn of the mode later than the box has it.
 */
async function runArm() {
  if (arm.power.mode !== 'Running') await powerUp(box)
  await page.getByRole('banner').getByText('Running').waitFor()
}
/**
 * Takes x, y and z in metres and keeps the present orientation, the last three numbers of the
 * pose. A result of 0 means the move was accepted; only the end of the motion means that the arm
 * is there.
 */
async function standAt(...place: number[]) {
  expect(await arm.moveLine([...place, ...arm.pose.slice(3)], 5, 1)).toBe(0)
  await arm.motion.ended
}
/** The Move screen has read what it needs of the installation. */
const untilTeachable = () => button('Finish').and(page.locator(':enabled')).waitFor()
/** On the Move screen, once that shows where the tool is. */
async function finishAt(...place: number[]) {
  // Finish has to be enabled before the arm moves, and all three coordinates have to be on the
  // screen before it is tapped. Otherwise an earlier position could be taught. The screen shows
  // millimetres with two decimals, so 0.42 is awaited as 420.00.
  await untilTeachable()
  await standAt(...place)
  for (const value of place)
    await page
      .getByRole('main')
      .getByText((1000 * value).toFixed(2))
      .first()
      .waitFor()
  await button('Finish').tap()
}
/**
 * Applying powers the arm off, so a test that moves it afterwards calls runArm again. It is done
 * when the box enforces the installation and the shown name has lost its asterisk.
 */
async function apply() {
  await button('Apply').tap()
  await answer('Power Off & Apply')
  await answer('Confirm')
  await expect.poll(() => installation.enforces('MEMORY', '/')).toBe(true)
  await expect.poll(() => shownName(page)).not.toContain('*')
}

test('a point is added, named, typed and deleted; a used name and a pose out of reach show as such', async () => {
  const area = await openInstallationPage(open, 'Coordinate')
  await isChosen('Base')
  // The base is chosen at first and can be neither deleted nor renamed.
  expect([await button('Delete').isDisabled(), await button('Name').isDisabled()]).toEqual([
    true,
    true,
  ])
  await button('Point').tap()
  await isChosen('Point_1')
  await typeInto(page, 'Name', 'Rail_2')
  await page.getByText('Rail_2 The name is already used').waitFor()
  await typeInto(page, 'Name', 'Corner')
  await isChosen('Corner')

  // Waits for the typed number with two decimals, so 500 has to come back as 500.00 before the
  // caller looks at the result.
  const typeX = async (digits: string) => {
    await button('Input pose').tap()
    await answer('Continue')
    await typeNumber('X', digits)
    await button('OK').tap()
    await area.getByText(`${digits}.00`).waitFor()
  }
  // At 5000 mm the point is out of the arm's reach, so there is nothing to move the joints to.
  await typeX('5000')
  expect(await button('Joint Move Here').isDisabled()).toBe(true)
  // With an offset mounted, the stored joints give the stored pose only if the point's own
  // tcpOffset is counted in.
  arm.mount([0, 0, 0.12, 0, 0, 0])
  await typeX('500')
  const { joint, tcpOffset, pose } = feature('Corner')!
  expect(forwardKinematics(joint!, tcpOffset)).toEqual(near(pose))
  expect(await lookFaults(page)).toEqual([])

  // A feature that arrives from elsewhere must not take the selection away from the point being
  // edited.
  await row(box.switches.addFeatureElsewhere()).waitFor()
  await isChosen('Corner')
  await button('Delete').tap()
  await isChosen('Spare')
  // The arm is shared, so the offset is taken off again for the tests that follow.
  arm.mount([0, 0, 0, 0, 0, 0])
})

test('a taught plane fences the arm in once it is applied, and stays when its feature goes', async () => {
  await runArm()
  await openInstallationPage(open, 'Coordinate')
  await button('Plane').tap()
  // All three corners have y 0.2, so the plane stands upright across the y axis. The second lies
  // 0.12 above the first and the third 0.12 beside it along x.
  const corners = [
    [0.4, 0.2, 0.3],
    [0.4, 0.2, 0.42],
    [0.52, 0.2, 0.3],
  ]
  for (const [index, corner] of corners.entries()) {
    await row(`Plane_1_${index + 1}`).tap()
    await button('Teach point').tap()
    await answer('Continue')
    await finishAt(...corner)
    // The button is enabled again once the Coordinate page is back with a point that can be
    // reached; only then is the next row tapped.
    await button('Joint Move Here').and(page.locator(':enabled')).waitFor()
  }
  // Moves the arm back to y 0.1, clear of the plane at y 0.2, before that plane becomes a limit.
  await standAt(0.45, 0.1, 0.35)

  await openInstallationPage(open, 'Planes')
  await button('Hide').tap()
  await button('Show').waitFor()
  // Hiding the planes is a matter of display and leaves nothing to apply.
  expect(await button('Apply').isDisabled()).toBe(true)
  await button('Add plane').tap()
  await isChosen('Safety plane_1')
  await choose('Copy Coordinate:', 'Base')
  expect(safety().planes[1].inverse).toBe(true)
  await choose('Copy Coordinate:', 'Plane_1')
  await choose('Restrictions:', 'Both')
  await typeNumber('Displacement:', '20')
  await button('Displacement:').getByText('20.00').waitFor()
  expect(await lookFaults(page)).toEqual([])
  await apply()

  await runArm()
  await goTo('Move')
  // Jogging follows the chosen view. In that of the base, Y+ leads straight towards the plane.
  await page.getByRole('combobox').filter({ hasText: 'View' }).tap()
  await page.getByRole('option', { name: 'Base' }).tap()
  const finger = await fingerOn(page)
  // Kept from before the press, to put the arm back there at the end.
  const { joints } = arm
  await finger.press('Y+')
  await page.getByText('Safety plane reached: Safety plane_1').first().waitFor()
  await finger.lift()
  // The arm set out from y 0.1 and has to halt short of the taught 0.2. With two digits, anything
  // within 0.005 of 0.16 passes.
  expect(arm.pose[1]).toBeCloseTo(0.16, 2)
  // The stop must be unlocked and its dialog gone before the next press. Moving away from the
  // plane has to work again after that.
  await answer('Unlock protective stop')
  await page.getByRole('banner').getByText('Normal').waitFor()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await finger.press('Y-')
  await expect.poll(() => arm.pose[1]).toBeLessThan(0.15)
  await finger.lift()
  await arm.stop()
  arm.motion.joints = joints // a slow finger takes it to the end of its reach

  const { inForce } = installation
  // Gives false for every other feature, and spreading false adds nothing, so only Plane_1 gets
  // the new pose.
  const moved = (one: { name: string }) => one.name === 'Plane_1' && { pose: [0, 0.5, 0, 0, 0, 0] }
  installation.set({
    features: installation.data.features.map((one) => ({ ...one, ...moved(one) })),
  })
  await goTo('Configure')
  await answer('Cancel')
  await openInstallationPage(open, 'Planes')
  await row('Safety plane_1').getByText('Safety plane_1').tap()
  // The plane's source has moved since it was copied, so the page offers a refresh. Without one,
  // the plane keeps its copied place.
  await button('Refresh').waitFor()
  await openInstallationPage(open, 'Coordinate')
  await row('Plane_1').getByText('Plane_1').tap()
  await button('Delete').tap()
  await expect.poll(() => feature('Plane_1')).toBeUndefined()
  // Neither moving nor deleting the source may alter the safety data, whether being edited or in
  // force.
  expect([safety(), installation.inForce]).toEqual([inForce, inForce])
})

test('the wizard builds an obstacle of taught and typed faces, and keeps them through a refusal', async () => {
  await runArm()
  await openInstallationPage(open, 'ObstacleMarker')
  await button('Add obstacle marker').tap()
  await isChosen('Obstacle_1')
  await row('Pillar').tap()
  await isChosen('Pillar')
  // Two quick taps may delete Pillar only; Obstacle_1 has to be left and chosen.
  await doubleTap(button('Delete'), () => isChosen('Obstacle_1'))
  expect(await button('Edit').isDisabled()).toBe(true)
  await choose('Copy Coordinate:', 'Table')
  expect(await lookFaults(page)).toEqual([])

  // Its copy is out of date now; the faces must lie where they were taught all the same.
  const pose = [0.4, -0.2, 0.05, 0, 0, Math.PI / 2]
  installation.set({
    features: installation.data.features.map((one) =>
      one.id === 'table' ? { ...one, pose } : one,
    ),
  })
  await button('Edit').tap()
  await button('Next').tap()
  await page.getByRole('button', { name: 'Teach' }).first().tap()
  await untilTeachable()
  box.faults.calls['/api/installation/general/features/all'] = { refuse: 500 }
  // Awaited from before the tap on Finish, as a response that came earlier would be missed.
  const refused = page.waitForResponse(/features\/all/)
  await finishAt(0.45, -0.1, 0.25)
  await refused
  box.faults.mendCalls()
  // The point lies at z 0.25 and the table at 0.05, which leaves 200 mm. The refused call must not
  // lose it.
  await button('A point:').getByText('200.00').waitFor()
  expect(await lookFaults(page)).toEqual([])
  await button('Next').tap()
  await typeNumber('D point:', '100')
  await button('Next').tap()
  await button('Next').tap()
  // The F point has no value yet, so the obstacle cannot be finished.
  expect(await button('Finished').isDisabled()).toBe(true)
  await button('Previous').tap()
  await button('Teach').tap()
  await untilTeachable()
  box.faults.calls['/api/installation/general/features/all'] = { refuse: 500 }
  await finishAt(0.45, -0.14, 0.4)
  await button('Previous').waitFor()
  box.faults.mendCalls()
  // From the table's y of -0.2 to the taught -0.14 is 60 mm, measured along the table's turned x
  // axis.
  await button('F point:').getByText('60.00').waitFor()
  await button('Next').tap()

  const STORE = '/api/installation/safety/obstacle-marker/update-calculate'
  box.faults.calls[STORE] = { refuse: { code: 400, message: 'Not now' } }
  await button('Finished').tap()
  await page.getByText('Not now').waitFor()
  box.faults.mendCalls()
  // The second try succeeds with nothing entered again, so the refusal has left the faces in
  // place.
  await button('Finished').tap()
  await button('Z-:').getByText('200.00').waitFor()
  const { x_plus, y_plus, z_minus, feature_pose } = safety().obstacles[0]
  expect([x_plus, y_plus, z_minus, ...feature_pose]).toEqual(near([0.06, 0.1, 0.2, ...pose]))

  // From the Move screen one may go elsewhere.
  await button('Edit').tap()
  await button('Next').tap()
  await page.getByRole('button', { name: 'Teach' }).first().tap()
  await button('Finish').waitFor()
  await goTo('Home')
  await page.getByRole('dialog', { name: 'Safety Configuration' }).getByText('Cancel').tap()
  // Cancelling on the way out drops the obstacle that was never applied.
  await expect.poll(safety).toEqual(installation.inForce)
  await goTo('Configure')
  await answer('Cancel')
})

test('a sphere follows a TCP until its centre is typed; the flange stays; the review shows the edits', async () => {
  const data = [{}, ...safety().toolPositions] // a blank record is no sphere
  // A refusal can carry any answer. With code 200 it passes for a success that holds this data.
  box.faults.calls['/api/installation/safety/tool-position/get-all'] = {
    refuse: { code: 200, message: '', data },
  }
  await openInstallationPage(open, 'ToolPosition')
  await isChosen('Tool Flange')
  box.faults.mendCalls()
  expect([await button('Delete').count(), await button('X').isDisabled()]).toEqual([0, true])
  await button('Add tool').tap()
  await isChosen('Tool_1')
  // After this one no more can be added, and the button is gone rather than disabled.
  expect(await button('Add tool').count()).toBe(0)
  await choose('Copy TCP', 'Gripper')
  await typeNumber('Radius(max:5000)', '33')
  await expect
    .poll(() => safety().toolPositions[2])
    .toMatchObject({ toolRadius: 0.033, tcpId: 'gripper' })
  // Typing one coordinate unties the sphere from the TCP. Only x changes, to 0.01 m; the 0.12
  // along z stays as copied.
  await typeNumber('X', '10')
  await page.getByRole('combobox').getByText('Custom').waitFor()
  expect(safety().toolPositions[2].position).toEqual([0.01, 0, 0.12])
  expect(await lookFaults(page)).toEqual([])

  // Stops at the review without confirming, so nothing is applied.
  await button('Apply').tap()
  await answer('Power Off & Apply')
  await page.getByRole('dialog').getByText('Tool Position').tap()
  await page.getByRole('dialog').getByText('Tool_1').waitFor()
})
