/*
 * Edits the safety pages and compares three things: what the page shows, what the installation
 * holds as edited, and what the arm obeys, which changes only by an Apply. All tests but the last
 * share one page and one box, opened while the file loads. Only the faulty calls are mended
 * between tests; edits, applied limits and the box's switches stay for the tests that follow, so
 * their order matters.
 */
import { afterAll, afterEach, expect, test } from 'vitest'
import { enterInto, openPage, untilConnected } from '@test/helpers/browser'
import { openInstallationPage, openSection, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'

const open = await openPage()
afterAll(open.close)
const { page, box } = open
// Ends holds and refusals even if a test failed halfway, or the next one would inherit them.
afterEach(() => box.faults.mendCalls())

const PATH = '/api/installation/safety/'
const edited = () => box.installation.data.safety
const refuse = (path: string) =>
  (box.faults.calls[PATH + path] = { refuse: { code: 400, message: 'Not today' } })

/**
 * Of several buttons with the same name the last in the document is taken.
 */
const button = (name: string, on = page) => on.getByRole('button', { name, exact: true }).last()
const dialog = (text: string) => page.getByRole('dialog').filter({ hasText: text })
const answer = (text: string, name: string) =>
  dialog(text).getByRole('button', { name, exact: true }).tap()
/**
 * Without checked, the radio button is found in either state.
 */
const radio = (name: string, checked?: boolean) => page.getByRole('radio', { name, checked })
const settled = () => page.locator('.page-area[aria-busy="false"]').waitFor()

const type = (field: string, digits: string) => enterInto(button(field), digits)
const shows = (field: string, text: string) => button(field).filter({ hasText: text }).waitFor()
async function assign(signal: string, name: string) {
  const select = page.getByRole('combobox', { name: signal })
  await select.tap()
  await page.getByRole('option', { name, exact: true }).tap()
  await select.filter({ hasText: name }).waitFor()
}
async function reload() {
  await page.reload()
  await untilConnected(page)
}

test('the collision page keeps its edits until an Apply has gone through', async () => {
  await openInstallationPage(open, 'CollisionV2')
  await button('Close').tap()
  // With the protection at 'Close' there is no reaction to choose, so a level has to come before
  // Brake.
  expect(await radio('Brake').isDisabled()).toBe(true)
  await button('7').tap()
  await radio('Brake').tap()
  await page.getByText('130N').waitFor()
  expect(await lookFaults(page)).toEqual([])

  refuse('collision/setCollision')
  await button('Apply').tap()
  await page.getByText('Not today').first().waitFor()
  expect(box.arm.collisionLevel).toBe(3)
  box.faults.mendCalls()
  // Nothing is edited between the two taps. That level 7 arrives shows that the refused Apply kept
  // the edits.
  await button('Apply').tap()
  await expect.poll(() => box.arm.collisionLevel).toBe(7)
  await expect.poll(() => shownName(page)).toContain('*')
  expect(box.installation.data.collision.collision_mode).toBe(2)

  await button('5').tap()
  refuse('collision/apply') // the arm keeps its level, and so does the installation
  await button('Apply').tap()
  // Opening the page again reads the stored values: 7 and not the 5 whose Apply was refused.
  await openInstallationPage(open, 'CollisionV2')
  await button('7').and(page.locator('[aria-pressed=true]')).waitFor()
  box.faults.mendCalls()
})

test('nothing can be chosen while the controller has its collision protection off, or has none', async () => {
  box.switches.setCollisionOpenType(2)
  await reload()
  await openInstallationPage(open, 'CollisionV2')
  await page.getByText('Collision protection is disabled').waitFor()
  // With type 2 the controls are still there but disabled; with type 3, below, no button but Apply
  // is left.
  expect([await button('5').isDisabled(), await radio('Float').isDisabled()]).toEqual([true, true])

  box.switches.setCollisionOpenType(3)
  await reload()
  const area = await openInstallationPage(open, 'CollisionV2')
  await expect.poll(() => area.getByRole('button').allInnerTexts()).toEqual(['Apply'])
})

test('an input and a reduced speed reach the arm by Apply; a refused value is not shown', async () => {
  await openInstallationPage(open, 'IO')
  await assign('CI02,CI12', 'Reduced Mode')
  await openInstallationPage(open, 'JointLimits')
  expect(await lookFaults(page)).toEqual([])
  await type('Joint1, Normal Mode, Maximum', '120')
  // Only Normal Mode was typed, yet the maximum for Reduced Mode shows the same 120.
  await shows('Joint1, Reduced Mode, Maximum', '120.00')

  await type('Joint2, Reduced Mode', '20')
  await shows('Joint2, Reduced Mode', '20.00')
  refuse('joint-limits')
  await type('Joint2, Reduced Mode', '30')
  await page.getByText('Not today').first().waitFor()
  await button('Retry').waitFor() // the read has the same path
  box.faults.mendCalls()
  await button('Retry').tap()
  await settled()
  // The refused 30 is gone, and the field shows the last value that was accepted.
  await shows('Joint2, Reduced Mode', '20.00')

  // Apply waits for an edit that is under way, but tells at once why it can't be used.
  box.faults.hold(PATH + 'joint-limits')
  // With both calls held, the edit to 36 is still under way and the mode is unknown after the cut.
  // Apply has to name the second reason at once instead of waiting for the edit.
  box.faults.hold('getOperationalMode')
  await type('Joint2, Reduced Mode', '36')
  box.cut('sdk')
  await box.open('sdk')
  await page.getByText('Mode unknown').waitFor()
  await button('Apply').tap({ force: true })
  await answer('Not available until the controller answers', 'OK')
  // Mending also lets the held calls go, so the edit to 36 gets through.
  box.faults.mendCalls()
  await shows('Joint2, Reduced Mode', '36.00')

  box.switches.setSafetyInput(2, true)
  // The input is on, but its assignment to Reduced Mode has not been applied, so the arm takes no
  // notice yet.
  expect(box.arm.power.safety).toBe('Normal')
  await button('Apply').tap()
  await answer('Safety settings modified', 'Apply')
  const release = box.faults.hold(PATH + 'apply')
  await dialog('Please confirm changes').getByRole('button').last().tap()
  const isLocked = () => button('Joint2, Reduced Mode').isDisabled()
  expect(await isLocked()).toBe(true) // an edit would count as applied
  release()
  await expect.poll(() => box.arm.power.safety).toBe('ReducedMode')
  await expect.poll(isLocked).toBe(false)
  // The page takes degrees and the arm radians: 36° is 36 × π / 180 = π / 5. Index 1 is Joint2.
  expect(box.installation.inForce.jointLimits.speedlimitReduced[1]).toBeCloseTo(Math.PI / 5)
  await expect.poll(() => shownName(page)).not.toContain('*')
})

test('limits that break the rules block the apply right after a reload, and are flagged until mended', async () => {
  box.switches.breakLimits()
  const release = box.faults.hold('getOperationalMode')
  await reload()
  await openSection(open, 'Safety')
  // The button is marked as disabled for the user but still takes taps, because a tap tells the
  // reason. Playwright would wait for it to become enabled, hence the force below.
  await button('Apply').and(page.locator('[aria-disabled=true]:not(:disabled)')).waitFor()
  await button('Apply').tap({ force: true })
  await answer('Not available until the controller answers', 'OK')
  release()
  await button('Apply').tap()
  await answer('Safety settings modified', 'Apply')
  // Once the mode is known the way to Apply is open, and it is the limits themselves that stop it,
  // after the question.
  await answer('is illegal', 'OK')

  const flagged = page.locator('.page-area .missing')
  await openInstallationPage(open, 'JointLimits')
  expect(await flagged.count()).toBe(1)
  await type('Joint1, Reduced Mode, Maximum', '90')
  await flagged.waitFor({ state: 'detached' })

  await openInstallationPage(open, 'RobotLimits')
  // Mending the joint limits doesn't help here: the robot limits have a flagged value of their
  // own.
  expect([await flagged.count(), await lookFaults(page)]).toEqual([1, []])
  await radio('Most Restricted').tap()
  // Choosing a preset would overwrite the custom values, so it asks first. 'No' must leave the
  // stored type alone.
  await answer('lose custom data', 'No')
  expect(edited().robotLimits.type).toBe('Custom')
  await radio('Most Restricted').tap()
  await answer('lose custom data', 'Yes')
  await radio('Most Restricted', true).waitFor()
  // The values of a preset keep the rules, so the flag goes, and they can't be edited.
  expect([await flagged.count(), await button('Power, Normal').isDisabled()]).toEqual([0, true])

  await radio('Custom').tap()
  await type('Tool Speed, Reduced', '150')
  // Typed in thousandths of the stored unit: 150 becomes 0.15.
  await expect.poll(() => edited().robotLimits.reduced[4]).toBe(0.15)
})

test('the actions of automatic mode come and go with an enabling device', async () => {
  const actions = () =>
    edited()
      .io.inputIoSetting.slice(0, 2)
      .map((one) => one.actionEnum)
  const STOP = 'Auto Mode Safeguard Stop'
  await openInstallationPage(open, 'IO')
  await page.getByRole('combobox', { name: 'CI01,CI11' }).tap()
  expect(await page.getByRole('option').count()).toBe(8)
  await page.keyboard.press('Escape')

  await assign('CI00,CI10', 'Enable Device')
  await assign('CI01,CI11', STOP)
  expect(await lookFaults(page)).toEqual([])
  await button('Warning').tap()
  await page.getByText('Please set any').waitFor()
  await page.keyboard.press('Escape')
  await assign('CI00,CI10', 'Unassigned')
  // Taking the enabling device away also clears the stop on the other pair, which depended on it.
  expect(actions()).toEqual([0, 0])

  const guides = (checked: boolean) =>
    page.getByRole('switch', { name: 'represents HandGuide', checked, disabled: false })
  await openInstallationPage(open, 'ThreePosition')
  await guides(true).tap()
  // With this switch off, the stop can be assigned although no input is an enabling device.
  await guides(false).waitFor()
  await openInstallationPage(open, 'IO')
  await assign('CI01,CI11', STOP)

  await openInstallationPage(open, 'ThreePosition')
  await guides(false).tap()
  await answer('not configured', 'Cancel')
  await guides(false).waitFor()
  // Cancel changes nothing: the second pair still has its stop, stored as 8.
  expect(actions()).toEqual([0, 8])
  await guides(false).tap()
  await answer('not configured', 'Confirm')
  await guides(true).waitFor()
  // Confirm turns the switch on and clears the stop in the same go.
  expect([actions(), edited().threePosition.threeGearSwitch]).toEqual([[0, 0], true])
})

test('the limits of an arm with seven joints are only shown', async () => {
  box.switches.addSeventhJoint()
  await openInstallationPage(open, 'JointLimits')
  await page.getByText('It can only be viewed').first().waitFor()
  expect(await button('Joint7, Normal Mode').isDisabled()).toBe(true)
})

test('on an old box collision is a safety setting, and nothing is stored before it was read', async () => {
  const old = await openPage({ interfaceVersion: '1.3.0' })
  try {
    const stored = () => old.box.installation.data.safety.collision
    // The page's first read fails, so it doesn't know the stored values and must not let any be
    // chosen.
    old.box.faults.calls[`${PATH}collision/all`] = { refuse: { code: 400, message: 'No' } }
    await openSection(old, 'Safety')
    await old.page.locator('[data-page="Collision"]').tap()
    await button('Retry', old.page).waitFor()
    expect(await button('3', old.page).isDisabled()).toBe(true)
    old.box.faults.mendCalls()
    await button('Retry', old.page).tap()

    // The level is 3 already, and tapping it leads to level 0, which is stored as 'Close'.
    await button('3', old.page).tap()
    await old.page.getByText('Force for level 0').waitFor()
    await old.page.getByRole('switch').tap()
    await button('Confirm', old.page).tap()
    await expect
      .poll(stored)
      .toMatchObject({ collision_level: 'Close', over_force_protective: true })
    // Confirm only stores the level. The arm keeps 3 until the installation is applied.
    expect(old.box.arm.collisionLevel).toBe(3)
    old.box.installation.apply()
    expect(old.box.arm.collisionLevel).toBe(0)
  } finally {
    await old.close()
  }
})
