/*
 * Builds small programs on the screen, runs them on the box and checks both the page (running row,
 * selection, log, script) and the arm's joints. Most tests put a Wait before a taught Move: the
 * Wait keeps the run visible long enough, and the Move proves by the joints that it was carried
 * out. `addTaughtMove` leaves the arm away from its target, and `runOnceFromAnywhere` lets a run
 * start there and end by itself, so tests that wait for Stopped after a plain Play call it first.
 */
import { expect, test } from 'vitest'
import { assign, main, node } from '../../../box/examples/build'
import { tapKeys } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { onBothSides } from '@test/helpers/both-sides'

const TAUGHT = [0.4, -0.2, 1.6, 0.4, 1.5, 0.1]
const AWAY = [-0.3, -0.2, 1.5, 0.4, 1.5, 0]
/**
 * The number is given by the program, so rows are found by pattern and not by a fixed name.
 */
const WAYPOINT = /^Waypoint_\d+$/

onBothSides(
  (screen) => {
    const isAt = (joints: number[]) =>
      screen.box.arm.joints.every((angle, joint) => Math.abs(angle - joints[joint]) < 1e-3)

    async function addWait(seconds: number) {
      await screen.add('Wait')
      await screen.form.getByRole('radio', { name: 'Wait:' }).tap()
      // Waits for the row with the preset time, which shows that the form has changed over before
      // a value is entered.
      await screen.row('Wait: 0.01s').waitFor()
      await screen.enter('Wait:', seconds)
      await screen.row(`Wait: ${seconds}s`).waitFor()
    }

    /** The run begins wherever the arm stands, and ends after one round. */
    async function runOnceFromAnywhere() {
      await screen.select('Program')
      await screen.choose('Program start waypoint:', 'Ignore')
      await screen.untilTaken()
      const forever = screen.form.getByRole('checkbox', { name: 'Program Loops Forever' })
      // A tap toggles the box, so it may only be tapped while it is checked.
      if (await forever.isChecked()) await forever.tap()
    }

    async function addTaughtMove() {
      await screen.add('Move')
      await screen.select(WAYPOINT)
      await screen.teach('Set Waypoint', TAUGHT)
      // The row has to count as valid before the arm is moved off, so the pose is known to have
      // been taken from TAUGHT.
      await expect.poll(() => screen.row(WAYPOINT).getAttribute('aria-invalid')).toBe('false')
      await screen.stand(AWAY)
    }

    test('a Loop with a Wait and a taught Move runs, is followed and logged, and comes back from its file', async () => {
      const { page, form, box } = screen
      await screen.add('Loop')
      await form.getByRole('radio', { name: 'Loop N times' }).tap()
      await screen.enter('Loop count', 3)
      await screen.row(/3 times$/).waitFor()
      await screen.select('Empty')
      await addWait(2)
      await addTaughtMove()
      await runOnceFromAnywhere()
      const rows = await screen.rows()
      // Numbers such as `_1` are cut off for this comparison only; `rows` keeps the full texts,
      // which the reopened file has to match.
      expect(rows.map((row) => row.replace(/_\d+/, ''))).toEqual([
        'Init Variables',
        'Program',
        '  Loop 3 times',
        '    Wait: 2s',
        '    MoveJ',
        '      Waypoint',
      ])

      await screen.fileMenu('Save')
      await page.getByRole('dialog').getByRole('button', { name: 'Confirm', exact: true }).tap()
      // The star stands by the name as long as there are unsaved changes, so the name can be read
      // only once it has gone.
      await expect.poll(screen.fileName).not.toContain('*')
      const name = (await screen.fileName())!

      await page.getByRole('tab', { name: 'Backtrace' }).tap()
      await screen.play()
      await expect.poll(screen.running).toEqual(['Wait: 2s'])
      await screen.button('Follow the running node').tap()
      await expect.poll(screen.selected).toBe('Wait: 2s')
      await screen.untilRunState('Stopped')
      expect(isAt(TAUGHT)).toBe(true)
      await expect.poll(screen.running).toEqual([])

      const entries = page.getByRole('region', { name: 'Backtrace' }).locator('.entry')
      await expect.poll(() => entries.last().textContent()).toContain('Stopped')
      await entries
        .filter({ hasText: 'Wait: 2s' })
        .last()
        .getByRole('button', { name: 'View' })
        .tap()
      expect(await page.getByRole('dialog').textContent()).toMatch(/Wait: 2s Line Number 4 .*Loop_/)
      expect(await lookFaults(page)).toEqual([])
      await page.getByRole('dialog').getByRole('button', { name: 'Close' }).tap()
      await page.getByRole('tab', { name: 'Command' }).tap()

      await screen.select('MoveJ')
      await screen.button('Script').tap()
      expect(await page.locator('.highlighted-line').textContent()).toMatch(/setLabel\(5, ?"MoveJ"/)
      expect(await screen.tile('Wait').or(screen.tile('Loop')).isDisabled()).toBe(true)
      // MoveJ comes last, so the program ends as it was saved and the script has followed the type
      // both ways.
      for (const type of ['MoveL', 'MoveJ']) {
        await screen.form.getByText(type, { exact: true }).tap()
        await page.locator('.highlighted-line', { hasText: `"${type}"` }).waitFor()
      }
      await screen.button('Program Tree').tap()

      // An empty program in between makes sure that the rows compared below come from the file and
      // not from what was still on the screen.
      await screen.newProgram()
      await screen.openFile(name)
      await expect.poll(screen.rows).toEqual(rows)
      expect(box.openProgram.file).toBe(`/${name}.pro`)
    })

    test('no program runs on the old value while a typed one waits for its tick', async () => {
      await addWait(9)
      await runOnceFromAnywhere()
      await screen.select('Wait: 9s')
      await screen.form.locator('.number-field').first().tap()
      // The 1 is typed but not confirmed when Play is tapped, so the program still has 9 s. The
      // box must stay stopped until the value is confirmed and Play from beginning is chosen.
      await tapKeys(screen.page, '1')
      await screen.play()
      await tapKeys(screen.page, 'confirm')
      await screen.row('Wait: 1s').waitFor()
      expect(screen.box.program.state).toBe('Stopped')
      await screen.page.getByText('Play from beginning').tap()
      await screen.untilRunState('Running')
      await screen.untilRunState('Stopped')
    })

    test('a deleted Move comes back with its pose, and a breakpoint stays with its node', async () => {
      await addWait(0.1)
      await addTaughtMove()
      await runOnceFromAnywhere()
      await screen.select('MoveJ')
      await screen.act('Delete')
      expect(await screen.row(WAYPOINT).count()).toBe(0)
      await screen.act('Undo')

      const breakpoint = screen.row('MoveJ').getByRole('button', { name: 'Breakpoint' })
      await breakpoint.tap()
      await expect.poll(() => breakpoint.getAttribute('aria-pressed')).toBe('true')
      await screen.select('Wait: 0.1s')
      // Inserting a node ahead of the Move shifts its place in the program. The breakpoint has to
      // move along, so the run must pause at MoveJ and not at the row now in its old place.
      await screen.add('Comment')

      await screen.play()
      await screen.untilRunState('Paused')
      await expect.poll(screen.running).toEqual(['MoveJ'])
      // The pause comes before the node is carried out: the arm has not yet left AWAY.
      expect(isAt(AWAY)).toBe(true)
      await screen.page.getByRole('button', { name: 'Resume' }).tap()
      await screen.untilRunState('Stopped')
      expect(isAt(TAUGHT)).toBe(true)
    })

    test('it runs once its arm was driven to the start, also if the control box takes its time', async () => {
      const { page, box } = screen
      await addWait(2) // else its run is over before a busy page shows it
      await addTaughtMove()
      // `runOnceFromAnywhere` is left out here, so Play first asks for the arm to be driven to the
      // start waypoint.
      await screen.play()
      await screen.button('Finish').waitFor()
      const prepared = ['/api/program/generate', '/api/program-v2/execute-script']
      // Delays both steps between Finish and the run, generating and executing the script, by half
      // a second each.
      for (const path of prepared) box.faults.calls[path] = { delay: 500 }
      await screen.finishAt(TAUGHT)
      await page.getByRole('tree').waitFor()
      await screen.untilRunState('Running')
      box.faults.mendCalls()
      await screen.untilRunState('Stopped')
    })

    test('an undefined Wait keeps it from running until it is suppressed; a Comment does nothing', async () => {
      const { page, form, box } = screen
      // Text that would do harm if taken as code: closing brackets and a quote, markup, and a call
      // that would switch DO00 on. The signal is still 0 at the end, so the comment did not run.
      const lines = [`"]] <b>it's</b> &lt;`, 'setDigitalOutput("DO00", 1) --']
      await screen.add('Comment')
      await form.getByRole('button', { name: 'Comment' }).tap()
      await page.keyboard.type(lines.join('\n'))
      await page.locator('.keyboard').getByRole('button', { name: 'confirm' }).tap()
      // The row shows the line break as a backslash and an n, while the form's button keeps the
      // two real lines.
      await screen.row(`'${lines.join('\\n')}'`).waitFor()
      expect(await form.getByRole('button', { name: 'Comment' }).innerText()).toBe(lines.join('\n'))
      await addWait(2)
      // This second Wait is left without a setting, which makes the program incomplete.
      await screen.add('Wait')
      await runOnceFromAnywhere()

      await page.getByRole('button', { name: 'Play', exact: true }).tap()
      await page.getByText('This program is not complete').waitFor()
      expect(box.program.state).toBe('Stopped')

      await screen.select('Wait')
      await screen.act('Suppress')
      await form.getByText('Suppressed program lines are skipped').waitFor()
      await screen.play()
      await expect.poll(screen.running).toEqual(['Wait: 2s'])
      await screen.untilRunState('Stopped')
      expect([box.switches.getSignal('DO00'), await page.getByRole('dialog').count()]).toEqual([
        0, 0,
      ])
    })

    test('the node of a script error is shown, though it is folded away and far down', async () => {
      const { page } = screen
      const failing = node('Folder', { folder_name: 'Last' }, assign('parts', 'nil + 1'))
      // Forty Comments push the failing step far down, and the folder around it hides it once all
      // is collapsed.
      await screen.load('failing', main(...Array(40).fill(node('Comment')), failing))
      await screen.select('Program')
      // Leaves an unsaved change behind, so that the file name at the end can show that the run
      // has saved it.
      await screen.add('Comment')
      await screen.button('Collapse all').tap()
      // The run is started from another page, so the error dialog has to lead back to the program,
      // unfold the folder and select the step.
      await page.locator('aside').getByText('Home').tap()
      await screen.play()
      await page.getByRole('dialog').getByRole('button', { name: 'Go to program' }).tap()
      await expect.poll(screen.selected).toMatch(/^parts/)
      await expect.poll(screen.fileName).toBe('failing') // the run has saved it
    })
  },
  { pace: 2 },
)
