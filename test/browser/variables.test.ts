/*
 * Edits variables through the Variables page and compares what the box then holds with what the
 * page shows. Waypoint values are stored as script tables, so they are parsed and checked with the
 * same kinematics and pose functions the program shares. The tests run in order on one page and
 * box: the first leaves four variables, the next ones build on these, and the last two replace the
 * list with their own.
 */
import { afterAll, expect, test } from 'vitest'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { pose_trans } from '@/shared/geometry/pose'
import { parseScriptTable, toScriptTable } from '@/shared/program/lua'
import { seenFrom } from '@/shared/geometry/move-frame'
import { enterInto, openPage, tapKeys } from '@test/helpers/browser'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'

const open = await openPage()
afterAll(open.close)
const { page, box } = open

/**
 * A function rather than a constant, so that every poll reads the current list of the box.
 */
const all = () => box.installation.data.variables
/**
 * Gives undefined for a missing name, which lets a poll go on until the variable appears;
 * waypoint, in contrast, throws on one.
 */
const variable = (name: string) => all().find((one) => one.name === name)
const waypoint = (name: string) =>
  parseScriptTable(variable(name)!.value) as Record<string, number[]>
/**
 * Four digits means a difference below 0.00005, enough room for rounding in the kinematics.
 */
const near = (numbers: readonly number[]) => numbers.map((number) => expect.closeTo(number, 4))

const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
const choose = (name: string) => page.getByRole('cell', { name, exact: true }).last().tap()
const typeNumber = (field: string, digits: string) => enterInto(button(field), digits)
async function dismiss(text: string) {
  // A tap needs exactly one match, so this also fails if two dialogs carry the text or the dialog
  // has a second button.
  await page.getByRole('dialog').filter({ hasText: text }).getByRole('button').tap()
}

test('a variable is added, named, typed, bounded and deleted; what is refused is not shown', async () => {
  await openInstallationPage(open, 'Variables')
  await button('Add').tap()
  await page.getByRole('row', { selected: true }).getByText('i_var_1').waitFor()
  await expect.poll(() => shownName(page)).toContain('*')

  // This name is taken already, so it is refused and the variable keeps its old one until "count"
  // is accepted.
  await typeInto(page, 'Variable name', 'gripForce')
  await dismiss('Name was existed!')
  await typeInto(page, 'Variable name', 'count')
  await page.getByRole('row', { selected: true }).getByText('count').waitFor()
  await page.getByRole('combobox', { name: 'Type' }).tap()
  await page.getByRole('option', { name: 'Integer' }).tap()
  await page.getByText('-10000 ~ 10000').waitFor()
  await typeNumber('Value', '3')
  await button('Init Value').getByText('3').waitFor()
  // A minimum of 4 would lie above the value 3, so it is refused and -10000 stays, as the check
  // below confirms. The maximum of 5 leaves 3 within the range and is taken.
  await typeNumber('Minimum', '4')
  await dismiss('Minimum range is illegal')
  await typeNumber('Maximum', '5')
  await page.getByRole('switch').tap()
  await expect
    .poll(() => variable('count'))
    .toMatchObject({ value: '3', defaultValue: '3', minimum: -10_000, maximum: 5, sync: true })
  expect(await lookFaults(page)).toEqual([])

  const EDIT = '/api/installation/general/variables/edit'
  // With the edit refused by the box, the field must fall back to 3 instead of showing the typed
  // 4.
  box.faults.calls[EDIT] = { refuse: 60001 }
  await typeNumber('Value', '4')
  await page.getByRole('dialog').getByRole('button').tap()
  delete box.faults.calls[EDIT]
  expect(await button('Value').textContent()).toBe('3')

  for (const name of ['count', 'isNightShift']) await page.getByRole('checkbox', { name }).tap()
  await button('Delete').tap()
  // Five variables at the start, plus the added one, minus the two ticked here, leaves four.
  await expect.poll(() => all().length).toBe(4)
  // The ticks must go with the deleted rows, or the button would still have something to delete.
  await button('Delete').and(page.locator(':disabled')).waitFor()
})

test('a variable that comes late does not take the place of one that was chosen since', async () => {
  // Holds back the answer to Add, so that another row can be chosen while the new variable is on
  // its way.
  const release = box.faults.hold('/api/installation/general/variables/add')
  await button('Add').tap()
  await choose('parkPoint')
  release()
  // Checking the selection has a meaning only after the late variable is in the list.
  await page.getByRole('cell', { name: 'i_var_1' }).first().waitFor()
  await page.getByRole('row', { selected: true }).getByText('parkPoint').waitFor()
  // Removed so that the list is back at four and the next test gets the name i_var_1 again.
  await page.getByRole('checkbox', { name: 'i_var_1' }).tap()
  await button('Delete').tap()
  await expect.poll(() => all().length).toBe(4)
})

test('a waypoint is added in the frame of the Move screen, and an Any takes the taught joints', async () => {
  await powerUp(box)
  await page.getByText('Running').first().waitFor()
  // A frame that moves with the arm holds nothing: there it is the base's.
  for (const [name, frame, id] of [
    ['i_var_1', 'Tool', 'base'],
    ['i_var_2', 'Table', 'table'],
  ]) {
    await button('More').tap()
    await page.getByRole('menuitem').tap()
    await page.getByRole('combobox', { name: 'Coordinate' }).tap()
    await page.getByRole('option', { name: frame, exact: true }).tap()
    await button('Finish').tap()
    await page.getByRole('row', { selected: true }).getByText(name).waitFor()
    const { pose, feature, featureId } = waypoint(name)
    expect(featureId).toBe(id)
    // The stored pose is relative to its feature. Applying the feature brings it back to the base,
    // where its position must be the arm's own, whichever frame was chosen.
    expect(pose_trans(feature, pose).slice(0, 3)).toEqual(near(box.arm.pose.slice(0, 3)))
  }

  await choose('batchName')
  await button('Teach Input').tap()
  await button('Finish').tap()
  await page.getByRole('radio', { name: 'Joint' }).tap()
  await button('Confirm').tap()
  // An array in a template is joined with commas, so joints 0.1 and 0.2 would read {0.1,0.2}.
  await expect.poll(() => variable('batchName')!.defaultValue).toBe(`{${box.arm.joints}}`)
})

test('an edit keeps what a program has counted, and follows a new name that the list does not show yet', async () => {
  await choose('partsMade')
  // The endless loop keeps the program alive after it has counted to 57, so the value and the
  // Pause button can both be awaited before the abort.
  box.program.start('partsMade = 57 while true do sleep(0.1) end')
  await expect.poll(() => variable('partsMade')!.value).toBe('57')
  await button('Pause').waitFor()
  box.program.abort()
  await button('Play').waitFor() // until then it would ask to stop the program
  // While the list is held back the page cannot learn the new name from it. The maximum, typed
  // after the renaming, must still reach "made", and the value 57 must survive all three edits.
  const release = box.faults.hold('/api/installation/general/variables/all')
  await typeNumber('Minimum', '1')
  await typeInto(page, 'Variable name', 'made')
  await typeNumber('Maximum', '9000')
  release()
  await expect
    .poll(() => variable('made'))
    .toMatchObject({ value: '57', minimum: 1, maximum: 9000 })
})

test("the edit dialog solves for the waypoint's own feature and tool, and takes back what has no solution", async () => {
  const { joints: joint } = box.arm
  const tcpOffset = [0, 0.02, 0.12, 0, 0, 0]
  const feature = box.installation.data.features.find(({ id }) => id === 'table')!.pose
  // Forward kinematics gives the pose in the base, and seenFrom turns it into the feature's frame.
  // It builds the starting value here and later checks that the stored joints and pose still
  // belong together.
  const poseAt = (joints: number[]) => seenFrom(feature, forwardKinematics(joints, tcpOffset))
  const value = toScriptTable({
    pose: poseAt(joint),
    joint,
    tcpOffset,
    feature,
    featureId: 'table',
  })
  // This replaces the whole list by the one waypoint, so the page is opened again to show it.
  box.installation.set({ variables: [{ ...variable('parkPoint')!, value }] })
  await openInstallationPage(open, 'Variables')
  await choose('parkPoint')

  await button('Edit').tap()
  await typeNumber('J1', '10')
  await button('J1').getByText('10.00').waitFor()
  await typeNumber('Z', '300')
  await button('Z').getByText('300.00').waitFor()
  const before = await button('Y').textContent()
  await button('Y').tap()
  // The sign key comes after the digits and makes this -1000, which the arm cannot reach; the
  // alert appears and the old text returns.
  await tapKeys(page, ...'1000', '+/-', 'confirm')
  await page.getByRole('alert').first().waitFor()
  expect(await button('Y').textContent()).toBe(before)
  await button('Confirm').tap()

  // The field takes 300 for what is stored as 0.3.
  await expect.poll(() => waypoint('parkPoint').pose[2]).toBe(0.3)
  const stored = waypoint('parkPoint')
  expect(poseAt(stored.joint).slice(0, 3)).toEqual(near(stored.pose.slice(0, 3)))
  // Ten degrees are π/18, about 0.175 radians. The tolerance is a wide 0.05 because the later
  // change of Z solves the joints anew and may shift J1 a little.
  expect(stored.joint[0]).toBeCloseTo(Math.PI / 18, 1)
  expect(stored.tcpOffset).toEqual(tcpOffset)
})

test('a long list is scrolled to its end, and a new variable comes into view', async () => {
  const variables = Array.from({ length: 160 }, (_, place) => ({ ...all()[0], name: `v${place}` }))
  box.installation.set({ variables })
  const area = await openInstallationPage(open, 'Variables')
  const last = area.getByRole('row').last()
  // Each round scrolls to the row that is last at that moment and then reads it, so the end is
  // reached even if more rows appear during the scrolling.
  await expect
    .poll(async () => (await last.scrollIntoViewIfNeeded(), last.textContent()))
    .toContain('v159')

  await openInstallationPage(open, 'Variables')
  await button('Add').tap()
  const added = area.getByRole('row', { selected: true })
  await added.getByText('i_var_1').waitFor()
  // The position is measured from the top of the viewport. At the end of 160 unscrolled rows, the
  // new one would lie far below 600.
  expect((await added.boundingBox())!.y).toBeLessThan(600)
})
