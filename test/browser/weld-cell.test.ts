/*
 * Works a welding cell from both sides: taps on the page, and presses of the cell's own buttons
 * made on the box. Results are read from lamps, stored installation data, the arm's payload, the
 * weld beads and the page. The tests share one page and box and depend on their order: the second
 * switches I/O control and the welder on, later tests press buttons that need them, and the
 * home-screen test replaces the job and switches the welder off for the last one.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { weldingReferencePointApi } from '@/shared/paths/welding'
import type { WeldingIoCommand } from '@/shared/wire/welding-cell'
import { enterInto } from '@test/helpers/browser'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { openProgram, reaches } from '@test/helpers/programs'
import { noteToasts } from '@test/helpers/toasts'
import { apart, at, jobOf, seamOf, watchBeads } from '@test/helpers/weld-run'
import { openWeldingPage } from '@test/helpers/welding'

// Commands wait and lamps stay, however slow the machine is.
const open = await openWeldingPage({ cellCommandLife: 600_000, cellPulse: 600_000 }, (box) => {
  // The seam runs 0.2 m along y, from -0.1 to 0.1, which lets a pause at y 0 fall into the middle
  // of it.
  const line = [at('line', [0.45, -0.1, 0.2]), at('line', [0.45, 0.1, 0.2])]
  openProgram(box, jobOf('Sim', seamOf('焊缝 1', line)))
})
const { page, box } = open
const { arm, installation, faults, switches } = box
afterAll(open.close)
// Refusals stay in force until they are mended, so one left by a test would hit the next.
afterEach(() => faults.mendCalls())
beforeAll(async () => {
  await powerUp(box)
  await page.getByText('Welding', { exact: true }).first().tap()
  await page.getByText('焊缝 1').waitFor()
  // A Play button that can be tapped shows that the job is loaded and the arm is ready for the
  // first test.
  await page.getByRole('button', { name: 'Play', disabled: false }).waitFor()
})

const SAVE = '/api/welding/reference-point/save-control-config'
/**
 * The message given here comes back as a notice on the page, which tells the tests that the
 * refused save has been answered.
 */
const refuseSave = (message: string) => (faults.calls[SAVE] = { refuse: { code: 400, message } })
const [ADDED, FAILED, WELDER_LAMP, ERROR_LAMP] = ['DO00', 'DO01', 'DO02', 'DO03']

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toggle = (name: string) => page.getByRole('switch', { name })
const select = (name: string) => page.getByRole('combobox', { name, exact: true })
const dialog = (about: string) => page.getByRole('dialog').filter({ hasText: about })
/**
 * The dialog is picked by its text, so an answer cannot go to another question that happens to be
 * open.
 */
const answer = (about: string, name: string) => dialog(about).getByRole('button', { name }).tap()
/**
 * Presses follow each other at once, in the order given, without waiting for the effect of the one
 * before.
 */
const press = (...types: WeldingIoCommand['type'][]) => types.forEach(switches.pressCellButton)
/**
 * Returns the poll itself, so the caller adds the expected signal, as in lamp(FAILED).toBe(1).
 */
const lamp = (name: string) => expect.poll(() => switches.getSignal(name))
const untilStopped = () => button('Stop').waitFor({ state: 'detached' })
const isPromptOff = () => installation.data.weldRunOptions.isPromptOff

/**
 * A place in the job is shown twice, by the node in the program and by the mark at its seam, and
 * both have to agree.
 */
async function pointsAt(seam: string, node: string) {
  await page.locator('li.running', { hasText: node }).waitFor()
  await page.getByRole('row', { name: seam }).getByRole('img', { name: 'Running' }).waitFor()
}

const typeNumber = (field: string, digits: string) => enterInto(button(field), digits)

test('a torch is edited without a switch for its inertia, and reaches the arm by Set Now', async () => {
  const about = await openInstallationPage(open, 'about')
  await expect
    .poll(() => about.locator('dd').allInnerTexts())
    .toEqual(['1.4.2', '2.1.0', '--', '--'])

  await openInstallationPage(open, 'weldingConfig')
  await page.getByRole('tab', { name: 'Welding Torch Dynamics' }).tap()
  await page.locator('.named-list').getByText('Water-cooled').tap()
  await typeNumber('XY', '0.5')
  // The typed 0.5 is stored as 0.0005, a thousandth of it.
  await expect.poll(() => installation.data.torches[1].inertiaMatrix![3]).toBe(0.0005)
  // Editing a torch changes the installation alone; the arm still carries 0 until Set Now sends
  // the new payload.
  expect(arm.payload.mass).toBe(0)
  await button('Set Now').tap()
  await answer('Successfully set', 'OK')
  expect(arm.payload).toMatchObject({ torch: 'Water-cooled', name: undefined, mass: 1.9 })
  await expect.poll(() => shownName(page)).toContain('*')
})

test('the run prompt goes only after its warning, or for as long as I/O control is on', async () => {
  const told = await noteToasts(page)
  await openInstallationPage(open, 'weldingConfig')
  expect(await lookFaults(page)).toEqual([])
  await toggle('Disable Run Prompt').tap()
  // Cancelling the warning must leave the prompt on; isPromptOff is still false further down.
  await answer('Run Program', 'Cancel')
  await select('Start Program').tap()
  await page.getByRole('option', { name: 'DI12' }).tap()

  refuseSave('Not on')
  await toggle('I/O Control').tap()
  await told('Not on')
  await toggle('Cyclic Run').tap() // changes go in turn
  // Changes go in turn, so once this one is stored the refused one is over as well. Only then does
  // a false isPromptOff prove that the refusal did not switch the prompt off.
  await expect.poll(() => installation.data.weldRunOptions.isCyclic).toBe(true)
  expect(isPromptOff()).toBe(false)
  // Matching the checked state waits until the page shows the switch as on, so this tap surely
  // turns it off.
  await toggle('Cyclic Run').and(page.locator('[aria-checked=true]')).tap()

  faults.mendCalls()
  await toggle('I/O Control').tap()
  await expect.poll(isPromptOff).toBe(true)
  expect(installation.data.weldCell).toMatchObject({
    control_enable: true,
    start_port: 12,
    wire_feed_output_port: installation.data.welderCommunication.io_conf.wire_port,
  })
  // Off and on again: the prompt returns with I/O control off and goes once more with it on.
  await toggle('I/O Control').and(page.locator('[aria-checked=true]')).tap()
  await expect.poll(isPromptOff).toBe(false)
  await toggle('I/O Control').and(page.locator('[aria-checked=false]')).tap()
  await expect.poll(isPromptOff).toBe(true)
  await expect.poll(() => select('Start Program').isDisabled()).toBe(true)

  // The buttons live on when switching off has failed.
  refuseSave('Not off')
  await toggle('I/O Control').tap()
  await told('Not off')
  // I/O control is still on in the box, so the button switches the welder on, and both stay on for
  // the tests that follow.
  press('ArcSwitch')
  await lamp(WELDER_LAMP).toBe(1)
})

test('the buttons can be turned off whatever could not be read', async () => {
  const isOn = () => installation.data.weldCell.control_enable
  // Leaving the page first makes it read its settings afresh on return, this time with two of the
  // reads refused.
  await openInstallationPage(open, 'about')
  for (const path of ['reference-point/get-control-config', 'welder/ios'])
    faults.calls[`/api/welding/${path}`] = { refuse: { code: 400, message: 'Not read' } }
  await openInstallationPage(open, 'weldingConfig')
  await button('Retry').first().waitFor()
  // The switch must work although the page could not read the configuration it belongs to.
  await toggle('I/O Control').tap()
  await expect.poll(isOn).toBe(false)

  faults.mendCalls()
  await toggle('I/O Control').and(page.locator('[aria-checked=false]')).tap()
  await expect.poll(isOn).toBe(true)
  await button('Retry').waitFor({ state: 'detached' })
  await expect.poll(isPromptOff).toBe(true)
})

// From here on I/O control and the welder are on.

test('after a stop within a line, a retract of 10 mm strikes the arc 10 mm before it', async () => {
  installation.set({ weldRunOptions: { isPromptOff: false, isCyclic: false } })
  // Watching begins before the first run, so its bead is at index 0 and the one after the retract
  // at 1.
  const beads = watchBeads(box)
  let isToPause = true
  // Asked during motion, this guard lets the arm go on in every case. When the arc burns and y has
  // reached 0 it requests one pause; the flag drops first, so further calls and the second run are
  // not paused again. The microtask puts the pause after the guard has returned.
  arm.motion.guards.push(() => {
    if (!isToPause || !box.welder.isBurning || arm.pose[1] < 0) return undefined
    isToPause = false
    queueMicrotask(() => box.program.pause())
  })
  await untilStopped()
  press('StartProgram')
  await answer('Welding Machine On', 'OK')
  await button('Resume').waitFor()
  await pointsAt('焊缝 1', 'No2')
  await page.getByText('test', { exact: true }).waitFor() // saved, or the reload would ask about it
  await page.reload()
  await pointsAt('焊缝 1', 'No2')
  // A paused run can still be resumed, so the retract stays locked until StopProgram has ended it.
  expect(await toggle('Enable Retract').isDisabled()).toBe(true)

  press('Line') // it would clear the job
  await lamp(FAILED).toBe(1)
  press('StopProgram')
  await toggle('Enable Retract').tap()
  await typeNumber('Retract Distance', '10')
  await button('Retract Distance').getByText('10').waitFor()
  expect(await lookFaults(page)).toEqual([])
  await untilStopped()
  press('StartProgram')
  await answer('Welding Machine On', 'OK')
  // Set before the run ends, so that the reset of the stop data at its end is refused.
  faults.calls[weldingReferencePointApi.sendStopParameters] = { refuse: 500 }
  await reaches(box, 'Stopped')

  // The last point of the first bead is where the arc went out, the first of the second where it
  // struck again. The seam runs towards growing y, so 10 mm back means 0.01 less: from 0.002 to
  // -0.008, for example. with() makes a copy and leaves the recorded tip as it was.
  const [wentOut, struck] = [beads[0].at(-1)!.tip, beads[1][0].tip]
  expect(apart(struck, wentOut.with(1, wentOut[1] - 0.01))).toBeLessThan(1)
  // It could not be reset: what the box still holds can be switched off, though it is locked.
  await untilStopped()
  // A trial tap checks that the switch could be tapped without changing it.
  await toggle('Enable Retract').tap({ trial: true })
})

test('from the home screen the buttons teach a seam, run it and stop it', async () => {
  // Without the prompt the button starts the run directly, and as the run repeats, StopProgram is
  // what has to end it.
  installation.set({ weldRunOptions: { isPromptOff: true, isCyclic: true } })
  await untilStopped()
  await page.getByText('Home', { exact: true }).tap()
  await page.waitForURL(/dashboard/)
  // The welder was on, so ArcSwitch turns it off, as its lamp shows below. The two presses after
  // it begin the new seam.
  press('ArcSwitch', 'AirLine', 'Line')
  await page.getByText('No2').waitFor()
  await lamp(ADDED).toBe(1)
  await lamp(WELDER_LAMP).toBe(0)
  press('AirLine') // a line needs its second point
  await lamp(FAILED).toBe(1)

  // This Line gives the open seam its second point, so the start that follows has a complete job
  // to run.
  press('Line', 'StartProgram')
  await button('Pause').waitFor()
  await page.getByText('No3').waitFor()
  // The seam taught by the buttons has taken the place of the job loaded at the start.
  expect(await page.getByText('焊缝 1').count()).toBe(0)
  press('StopProgram')
  await reaches(box, 'Stopped')
})

test('the run-mode question outlasts a reload, lights the error lamp, and is cancelled by its button', async () => {
  installation.set({ weldRunOptions: { isPromptOff: false, isCyclic: true } }) // only 0 ends this run
  await untilStopped()
  await page.getByText('test', { exact: true }).waitFor() // saved, or the reload would ask about it
  press('StartProgram')
  // The welder is off since the previous test, so the question is the one that offers simulation.
  const fast = dialog('Welding Machine Off').getByRole('radio', { name: 'Fast Simulation' })
  await fast.check()
  await page.reload()
  await fast.waitFor()
  // Both the question and the choice made in it must come back after the reload.
  expect(await fast.isChecked()).toBe(true)
  await lamp(ERROR_LAMP).toBe(1)
  // Pressing it answers the open question with a cancel, so the program ends and the lamp goes out
  // with it.
  press('ClearError')
  await reaches(box, 'Stopped')
  await lamp(ERROR_LAMP).toBe(0)
})
