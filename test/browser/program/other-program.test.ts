/*
 * Checks which program is shown, run and saved when the box opens or runs another one than the
 * page has. `openOne` sets up the common start, a powered box and a program `one` loaded on the
 * screen, and each test then changes the box directly, past the page. The programs wait for
 * different inputs or move to different poses, so a row, a joint angle or a file's text tells
 * which one took effect.
 */
import { expect, onTestFinished, test } from 'vitest'
import { scriptApi } from '@/shared/paths'
import { openPage, untilConnected } from '@test/helpers/browser'
import { replaceInstallation } from '@test/helpers/installation'
import { powerUp } from '@test/helpers/power'
import { programScreen, SIDES, type Side } from '@test/helpers/program'
import { assign, main, move, point, programOf, startProgram, waitFor } from '@test/helpers/programs'

/**
 * Waits for DI03, while the program that `openOne` loads waits for DI05, so the running row tells
 * the two apart.
 */
const OTHER = main(waitFor('DI03'))

async function openOne(side: Side) {
  const open = await openPage(SIDES[side])
  // Registered before the steps that can fail, so the page is closed even if the setup does not
  // get through.
  onTestFinished(open.close)
  const { page, box } = open
  const screen = programScreen(open)
  await powerUp(box)
  await screen.open()
  await screen.load('one', main(waitFor('DI05')))
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  // Reads the file at each call, so it can be polled and compared before and after a save.
  const fileOf = (name: string) => String(box.files.read(`/${name}.pro`))
  return { ...open, screen, button, fileOf }
}

test.each(['tree', 'document'] as const)(
  'what is shown, what runs and what is saved stay one when a gap hides a change of program: %s',
  async (side) => {
    const { page, box, screen, fileOf } = await openOne(side)
    // Kept for the last check: the save has to go to `two` and leave this text as it was.
    const one = fileOf('one')
    box.files.write('/two.pro', JSON.stringify(programOf(OTHER)))
    const links = ['http', 'socket', 'sdk'] as const
    // All three links are down before the program is replaced, so the page cannot hear of the
    // change and has to find it out on reconnecting.
    for (const link of links) box.cut(link)
    await page.getByText('NoController').waitFor()
    replaceInstallation(box, '/two.pro')
    for (const link of links) await box.open(link)
    await page.getByText("The control box has opened 'two.pro'.").waitFor()

    await screen.select('Wait: DI03==High')
    expect(await screen.fileName()).toBe('two')
    await screen.play()
    await expect.poll(screen.running).toEqual(['Wait: DI03==High'])
    // DI03 is not set in this test, so the program would wait on and not end by itself.
    box.program.abort()
    await screen.untilRunState('Stopped')
    await screen.add('Comment')
    await screen.fileMenu('Save')
    await expect.poll(screen.fileName).toBe('two')
    expect([fileOf('two').includes('Comment'), fileOf('one') === one]).toEqual([true, true])
  },
  90_000, // the first one may build the page
)

test('who keeps his document while another program is paused saves it once that has ended, and goes on with it', async () => {
  const { page, box, screen, button, fileOf } = await openOne('document')
  const dialog = page.getByRole('dialog')
  // `last` picks the final match when more than one open dialog has a button of that name.
  const answer = (name: string | RegExp) =>
    dialog.getByRole('button', { name, exact: true }).last().tap()
  await screen.select('Wait: DI05==High')
  await screen.add('Comment')
  // Another device takes control, so the other program starts and is paused while this page is not
  // in charge.
  box.clients.forceTakeOver({ deviceName: 'Other', appIp: '127.0.0.9' })
  await answer('Confirm')
  startProgram(box, OTHER)
  await expect.poll(() => box.program.state).toBe('Running')
  box.program.pause()
  await answer('Connect')
  await answer(/^Keep changes/)
  await untilConnected(page)

  await screen.open()
  await page.getByText("The control box has opened 'test.pro'.").waitFor()
  await answer('Cancel')
  await button('Resume').tap() // would drive the other one on
  await answer('Save changes')
  await page.getByText('once no program runs').waitFor()
  await answer('OK')
  // Neither Resume nor the first attempt to save has had an effect: the other program still stands
  // paused and the file lacks the Comment. Saving goes through only after the abort below.
  expect([box.program.state, fileOf('one').includes('Comment')]).toEqual(['Paused', false])
  box.program.abort()
  await answer('Save changes')
  await answer('Confirm')
  await answer('OK') // in the place of its old file
  await expect.poll(() => fileOf('one')).toContain('Comment')
  await screen.play()
  await expect.poll(screen.running).toEqual(['Wait: DI05==High'])
})

test('an arm that an input starts goes where the program says that it has chosen, whatever is taught here', async () => {
  const { page, box, screen, button, fileOf } = await openOne('document')
  // Three poses for the same name `A`, turned to different sides by y = 0.2, -0.2 and 0, so that
  // the first joint alone tells which of them was used.
  const [old, taught, other] = [0.2, -0.2, 0].map((y) => point('A', 0.45, y, 0.3))
  const lieIn = (file: string) => JSON.parse(fileOf(file)).waypoints.A.position[0]
  // The run first drives to `other`, then waits for the input, and then fails on adding to nil,
  // which ends it with an error.
  const second = main(move(other), waitFor('DI03'), assign('parts', 'nil + 1'))
  box.files.write('/second.pro', JSON.stringify(programOf(second)))
  await screen.load('first', main(move(old)))
  await screen.select('A')
  await screen.teach('Set Waypoint', taught.position)
  replaceInstallation(box, '/second.pro')
  // Cancel keeps the document with the pose taught here, though the box now has `second` open.
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).tap()
  const { ended } = startProgram(box)
  await button('Pause').waitFor()
  await expect.poll(() => box.arm.joints[0]).toBeCloseTo(other.position[0], 3)
  box.switches.setInput('DI03', true)
  await expect(ended).rejects.toThrow('nil')
  await page.getByRole('dialog', { name: 'Program error' }).waitFor() // it names no step of his
  await button('OK').tap()
  // The box still holds the pose of its own program and not the one taught on the page.
  expect(box.named.taught.get('A')!.position[0]).toBeCloseTo(other.position[0], 3)

  await screen.play()
  await page.getByText('can be neither edited nor run').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).tap()

  await screen.fileMenu('Save')
  // Saving puts each pose where it belongs: `first` gets the taught one, `second` keeps its own,
  // and the box changes over to `first`.
  await expect.poll(() => lieIn('first')).toBeCloseTo(taught.position[0], 3)
  expect(lieIn('second')).toBeCloseTo(other.position[0], 3)
  expect(box.openProgram.file).toBe('/first.pro')
  await expect.poll(screen.fileName).toBe('first')
})

test('who looks for another program after Play means that, and nothing starts behind the list', async () => {
  const { page, box, screen, button } = await openOne('document')
  await button('Home').first().tap()
  const states: string[] = []
  box.program.on('state', (state) => states.push(state))
  // Stretches the time between Play and the start to 1.5 s, so that Load can be tapped in between.
  box.faults.calls[scriptApi.previewScript] = { delay: 1500 }
  await screen.play()
  await button('Load').first().tap()
  await page.getByRole('menuitem', { name: 'Control cabinet files' }).tap()
  await page.getByRole('dialog').waitFor()
  // Longer than the delay of 1500 ms, so a start that was still pending would have shown up in
  // `states` by now.
  await page.waitForTimeout(2500)
  expect(states).toEqual([])
})
