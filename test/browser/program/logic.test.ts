/*
 * Builds programs step by step through the logic forms, as a finger on the tablet would, and
 * checks the row titles, the box's signals and variables, and its arm. The local helpers each add
 * or fill one step and mostly end on the row that proves it arrived, so that the next tap meets a
 * settled form. Some tests also run what they built; others change the box straight from a form or
 * plant a fault. They share one screen and box on the side that onBothSides hands in.
 */
import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { onBothSides } from '@test/helpers/both-sides'
import { tapKeys, untilConnected } from '@test/helpers/browser'
import { inForms } from '@test/helpers/logic'
import { lookFaults } from '@test/helpers/look'
import { main, node, setOutput, until, variablesOf, waitFor } from '@test/helpers/programs'
import { programTreeApi, timerApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'

onBothSides((screen, side) => {
  const { button, radio, checkBox, inDialog, answer, entry, type, toast, steps } = inForms(screen)
  const shows = (title: string | RegExp) => screen.row(title).waitFor()

  /** A variable from the keyboard's list, and what follows it. */
  async function express(field: string, variable: string, ...keys: string[]) {
    // The form's earlier change has to be taken before the keyboard opens. The keys then go in
    // order, with the variable picked from its list first.
    await screen.untilTaken()
    await button(field).last().tap()
    await tapKeys(screen.page, '< Variable >', variable, ...keys, 'confirm')
  }

  async function addSet(output: string, level: 'High' | 'Low') {
    await screen.add('Set')
    await radio('Digital Output:').tap()
    await screen.choose('Digital Output:', output)
    await screen.untilTaken()
    // Low needs no tap, as the row already says Off once the output is chosen; the wait below
    // confirms either level.
    if (level === 'High') await button('High').first().tap()
    await shows(`Set ${output}=${level === 'High' ? 'On' : 'Off'}`)
  }

  async function addWait() {
    await screen.add('Wait')
    await radio('Wait:').tap()
    // The new Wait must be the selected step before anything else is added. It stays at its 0.01
    // s, which makes the Thread blink quickly.
    await expect.poll(screen.selected).toBe('Wait: 0.01s')
  }

  async function addSection(tile: string) {
    // The main program is selected first so that the new section does not depend on which step was
    // selected before.
    await screen.select('Program')
    await screen.add(tile)
  }

  test('a program asks for a number, counts it down and calls by a Switch, while a Thread blinks', async () => {
    const { page, box } = screen
    await screen.add('Assign')
    await type('Rename', 'count')
    await shows('count:=')
    await button('Operator').tap()
    await shows(/^count:= <get/)
    await screen.choose('Request the operator for:', 'integer')
    await shows('count:= <get integer>')
    expect(await lookFaults(page)).toEqual([])

    await screen.add('Loop')
    await radio('Loop when expression is True').tap()
    await express('Loop when expression is True', 'count', '≥', '1')
    await shows(/count ≥ 1$/)
    // Empty is the placeholder inside the new Loop, so the steps added from here on belong to the
    // loop's body.
    await screen.select('Empty')
    await screen.add('Assign')
    await screen.choose('Variable', 'count')
    await express('Expression', 'count', '-', '1')
    await shows('count:=count-1')
    await screen.add('Switch')
    await express('Switch', 'count', '%', '2')
    await shows('Switch count%2')
    // The Case gets no value of its own here. The runs below show that it takes a remainder of 0.
    await screen.add('Case')
    // Its target stays open for now, because the sub-programs it could call are made only in the
    // loop below.
    await screen.add('Call')

    for (const [name, output] of [
      ['odd', 'DO03'],
      ['even', 'DO02'],
    ]) {
      await addSection('SubProg')
      await type('Rename', name)
      await shows(name)
      await addSet(output, 'High')
    }
    await screen.select('None')
    await screen.choose('Subroutine name:', 'even')
    await shows('Call even')
    await screen.select('Switch count%2')
    await checkBox('Add Default').tap()
    await screen.select('Default')
    await screen.add('Call')
    await screen.choose('Subroutine name:', 'odd')
    await shows('Call odd')

    await addSection('Thread')
    await addSet('DO01', 'High')
    await addWait()
    await addSet('DO01', 'Low')
    await addWait()
    await screen.select('Program')
    const forever = checkBox('Program Loops Forever')
    // With endless repetition the run would never reach Stopped, which the run helper waits for.
    if (await forever.isChecked()) await forever.tap()

    await screen.fileMenu('Save')
    await inDialog('Confirm').tap()
    // The asterisk marks unsaved changes. The name is read only once it has gone, because the file
    // is opened by that name later.
    await expect.poll(screen.fileName).not.toContain('*')
    const name = (await screen.fileName())!

    async function run(count: number) {
      const { getSignal } = box.switches
      // Both outputs start at 0, or the second run would still see what the first one switched on.
      for (const output of ['DO02', 'DO03']) box.signals.set(output, 'output', 0)
      await screen.play()
      await page.getByRole('dialog').locator('.number-field').tap()
      // The number is still being asked for at this point, so these changes of DO01 prove that the
      // Thread runs while the main program waits.
      for (const level of [1, 0, 1]) await until(() => getSignal('DO01') === level)
      await tapKeys(page, String(count), 'confirm')
      await inDialog('OK').tap()
      await screen.untilRunState('Stopped')
      return [variablesOf(box).count, getSignal('DO02'), getSignal('DO03')]
    }
    // From 1 the count drops to 0 before the Switch looks at it. 0 % 2 is 0, so the Case calls
    // even, DO02 goes on and the Loop ends.
    expect(await run(1)).toEqual([0, 1, 0])

    // Starting anew and opening the file shows that the saved program alone is enough to run.
    await screen.newProgram()
    await screen.openFile(name)
    await shows('count:=count-1')
    // From 2 the first round gives 1, whose remainder 1 leads to the Default and odd; the second
    // gives 0 and calls even. Both outputs end at 1.
    expect(await run(2)).toEqual([0, 1, 1])
  }, 120_000)

  test('a variable has a start value and a new name everywhere; one of the installation keeps its type', async () => {
    const { page, form, box } = screen
    await screen.add('Assign')
    // The variable is read by the very step that first assigns it, so it needs a start value.
    await express('Expression', 'Variable_1', '+', '1')
    await shows('Variable_1:=Variable_1+1')

    await screen.select('Init Variables')
    await form.getByText('The variable Variable_1 has no init value').waitFor()
    // An unfinished expression is kept, but marks the row with an exclamation mark until a
    // complete one replaces it.
    await type('Expression', '2 *')
    await expect.poll(async () => (await screen.rows())[0]).toBe('!Init Variables')
    await type('Expression', '5')
    await type('Rename', 'sum')
    await form.getByText('sum = 5').waitFor()
    await checkBox('Keep value from previous run').tap()
    await form.getByText('sum prefers to keep value from last run').waitFor()
    // The new name has to reach both sides of the assignment as well as the list of start values.
    await expect.poll(screen.rows).toEqual(['Init Variables', 'Program', '  sum:=sum+1'])
    expect(await lookFaults(page)).toEqual([])

    await screen.select('sum:=sum+1')
    await button('Rename').tap()
    await entry().fill('partsMade')
    await page.getByText('Error: Variable name already exists.').waitFor()
    await button('Rename').tap()
    // Variable_1 became free when it was renamed to sum, so the newly created variable gets that
    // name again.
    await screen.choose('Variable', 'Create New')
    await shows('Variable_1:=sum+1')
    await screen.choose('Variable', 'partsMade')
    await shows('partsMade:=sum+1')
    await form.getByText('0 ~ 10000').waitFor()
    // A variable of the installation can be chosen and assigned here but not renamed.
    expect(await button('Rename').isDisabled()).toBe(true)
    await type('Expression', '42')
    await shows('partsMade:=42')
    await screen.add('Assign')
    await screen.select('Init Variables')
    await form.getByRole('row').last().tap()
    const chosen = form.getByRole('row', { selected: true })
    await chosen.getByText('has no init value').waitFor()
    // Going to another step and back must find the same row of the list still selected.
    await screen.select('Program')
    await screen.select('Init Variables')
    await chosen.getByText('has no init value').waitFor()
    // Only the last Assign has nothing after its sign, which tells it apart from the other one.
    await screen.select(/:=$/)
    await screen.act('Delete')

    // The start value still names "sum". Only a document deletes what nothing names.
    const left = side === 'tree' ? ['Variable_1', 'sum'] : ['sum']
    await expect.poll(() => box.named.names('variable').sort()).toEqual(left)
  })

  test('a threshold begins afresh with an input of another unit', async () => {
    await screen.add('Wait')
    await radio('Wait for:').first().tap()
    await screen.choose('An.Input', 'AI00')
    await screen.enter('Threshold', 8)
    await shows('Wait: AI00<8V')
    // AI00 and AI01 both measure volts, so the 8 stays. AI02 measures milliamperes, where an 8
    // would mean something else, and the threshold starts again at 4.
    await screen.choose('An.Input', 'AI01')
    await shows('Wait: AI01<8V')
    await screen.choose('An.Input', 'AI02')
    await shows('Wait: AI02<4mA')
  })

  test('two nodes share a timer, and both follow its new name', async () => {
    await screen.add('Timer')
    await screen.add('Timer')
    await screen.choose('Timer', 'Timer_1')
    await screen.untilTaken()
    await radio('Stop').tap()
    // The list with the new name comes only after Undo.
    const late = async (route: Route) => {
      // The answer is fetched at once, with the list as it is then, and handed over a second
      // later. Pausing before the fetch would deliver a newer list and miss the case.
      const response = await route.fetch()
      await pause(1000)
      await route.fulfill({ response })
    }
    await screen.page.route(`**${timerApi.timerAll}`, late, { times: 1 })
    await type('Rename', 'cycle time')
    await expect.poll(steps).toEqual(['Program', '  cycle time: Start', '  cycle time: Stop'])
    await screen.act('Undo')
    await screen.select('Timer_1: Stop')
    // When the late list arrives it must leave neither a missing timer nor a spinner behind in the
    // form.
    await expect.poll(() => screen.form.locator('.missing, .spinner').count()).toBe(0)
  })

  test('"Test" and "Set Now" change the box at once', async () => {
    const { page, box } = screen
    await screen.add('Set')
    await radio('Analog Output:').tap()
    await screen.choose('Analog Output:', 'AO00')
    await shows(/^Set AO00/)
    await screen.enter('Value', 7.5)
    await shows('Set AO00=7.5V')
    await checkBox('Collision Level').tap()
    await shows(/Collision Level/)
    await screen.choose('Collision Level', '3')
    await shows('Set AO00=7.5V, Collision Level: 3')
    expect(await checkBox('Timeout Termination').isDisabled()).toBe(true)
    await button('Test').tap()
    await toast('success')
    // One Test carries out both parts of the step, the output and the collision level.
    expect([box.switches.getSignal('AO00'), box.arm.collisionLevel]).toEqual([7.5, 3])

    await radio('Digital Output:').tap()
    await screen.choose('Digital Output:', 'DO14') // not to be set by hand
    await shows(/^Set DO14=/)
    await expect.poll(() => button('Test').isDisabled()).toBe(true)

    await radio('Setting:').tap()
    await screen.choose('Setting:', 'Belt_speed')
    await screen.untilTaken()
    await checkBox('Timeout Termination').tap()
    await screen.enter('Timeout Termination', 2)
    await type('Expression', '1 +')
    await expect.poll(steps).toContain('  !Set Belt_speed=1 +, Collision Level: 3')
    expect(await lookFaults(page)).toEqual([])

    await screen.add('Payload')
    await screen.choose('Set total payload', 'Gripper')
    const { payloads } = box.installation.data
    // The mass rises by 1 after the form has loaded its payloads. Set Now has to use the present
    // value, 0.85 + 1 = 1.85, and not the one the page read earlier.
    box.installation.set({ payloads: payloads.map((one) => ({ ...one, mass: one.mass + 1 })) }) // by another tablet
    await button('Set Now').tap()
    await expect.poll(() => box.arm.payload).toMatchObject({ mass: 1.85, cog: [0, 0, 0.06] })
    await screen.choose('Set total payload', 'Custom Payload')
    await shows(/^SetPayload: .*]$/)
    await screen.enter('Mass', 1.5)
    await shows(/^SetPayload: 1.5/)
    await screen.enter('cz', 50)
    await shows('SetPayload: 1.5/[0,0,50]')
    await button('Set Now').tap()
    // The form takes millimetres and the arm holds metres, so 50 becomes 0.05.
    await expect.poll(() => box.arm.payload).toMatchObject({ mass: 1.5, cog: [0, 0, 0.05] })
  })

  test.runIf(side === 'tree')(
    'a list of outputs that failed is read again when opened',
    async () => {
      const path = '/api/installation/general/io/query-list-for-keyboard'
      screen.box.faults.calls[path] = { refuse: 500 }
      const refused = screen.page.waitForResponse(`**${path}*`)
      await screen.add('Set')
      await radio('Setting:').tap()
      await refused
      // The first reading has failed by now. Opening the list must ask again, or Belt_speed could
      // not be chosen.
      screen.box.faults.mendCalls()
      await screen.choose('Setting:', 'Belt_speed')
      await shows('Set Belt_speed=')
    },
  )

  test('"Test" and "Set Now" set nothing under a running program, nor what the form no longer showed', async () => {
    const { box } = screen
    // With this rule a running program leaves the forms open.
    box.settings.set({ editRunningProgram: 'stop' })
    await screen.page.reload()
    await untilConnected(screen.page)
    await screen.open()
    const payload = node('SetPayload', { payload: 'Gripper and part' })
    // Nothing in this test switches DI07, so the run stays at its first step and cannot set the
    // output or the payload itself. A change to either could only come from the buttons.
    await screen.load('orders', main(waitFor('DI07'), setOutput('DO05', true), payload))
    for (const [row, order] of [
      ['Set DO05=On', 'Test'],
      ['SetPayload: Gripper and part', 'Set Now'],
    ]) {
      await screen.select(row)
      await screen.play()
      await screen.page.getByRole('button', { name: 'Pause', exact: true }).waitFor()
      await button(order).tap()
      await answer('Stop program')
      await screen.untilRunState('Stopped')
    }
    expect(box.arm.payload.mass).not.toBe(2.1)

    if (side === 'tree') {
      await screen.select('Set DO05=On')
      box.faults.calls[programTreeApi.nodeOperation] = { refuse: 500 }
      // The refused change to DO06 is held back until Test has been tapped. When it then fails,
      // the form's step still names DO05, and the waiting Test must not switch that output
      // instead.
      const release = box.faults.hold(programTreeApi.nodeOperation)
      await screen.choose('Digital Output:', 'DO06')
      await button('Test').tap()
      release()
      await screen.page.getByRole('alert').getByText('Failed', { exact: true }).waitFor()
      box.faults.mendCalls()
    }
    expect(box.switches.getSignal('DO05')).toBeFalsy()
  })

  test('a popup is previewed and shown as it was typed', async () => {
    // Put into a script without escaping, this text would close its string, call sleep and turn
    // the rest into a comment. It has to appear letter for letter, in the preview and in the run.
    const text = '"); sleep(99) --'
    const dialog = screen.page.getByRole('dialog')
    await screen.add('Popup')
    await screen.form.locator('.message').tap()
    await entry().fill(text)
    await tapKeys(screen.page, 'confirm')
    await button('Warning').tap()
    await checkBox('Halt program execution at this popup').tap()
    await shows(`Popup Warning:${text}`)
    await button('Preview Popup').tap()
    await dialog.getByText(text).waitFor()
    await dialog.getByRole('button').last().tap()

    await screen.fileMenu('Save')
    await inDialog('Confirm').tap()
    await expect.poll(screen.fileName).not.toContain('*')
    await screen.play()
    await dialog.getByText(text).waitFor()
    await inDialog('Continue').tap()
    // The popup was set to halt the program, so Continue leads to the end of the run.
    await screen.untilRunState('Stopped')
  })
})
