/*
 * Checks what happens when a second event falls into an operation that has not finished: a refused
 * stop, a program switched during teaching, an edit during a slow start, a reload or a restart
 * with unsaved changes. The tests steer this through the box's faults, which refuse, delay or hold
 * a call, and they wait for the request itself before they cause the second event. What the page
 * shows is then compared with what the box has stored. The tests up to the early return run on
 * both sides, the later ones only for a document.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { afterEach, expect, onTestFinished, test } from 'vitest'
import { onBothSides } from '@test/helpers/both-sides'
import { untilConnected } from '@test/helpers/browser'
import { powerUp } from '@test/helpers/power'
import { main, move, point, programOf, waitFor } from '../../../box/examples/build'

// What happens while something else is still under way.

const TAUGHT = [0.4, -0.2, 1.6, 0.4, 1.5, 0.1]
const A = point('A', 0.45, 0.2, 0.3)
const B = point('B', 0.45, 0, 0.3)

onBothSides((screen, side) => {
  // A refusal or delay set by one test must not reach the next.
  afterEach(() => screen.box.faults.mendCalls())
  const dialogButton = (name: string | RegExp) =>
    screen.page.getByRole('dialog').getByRole('button', { name, exact: true })
  const jointsOf = (name: string) => screen.box.named.taught.get(name)?.position
  // The first joint is enough to tell the taught pose. A name that the box doesn't know counts as
  // 0, which is 0.4 away from TAUGHT and so is not taught.
  const isTaught = (name: string) => Math.abs((jointsOf(name)?.[0] ?? 0) - TAUGHT[0]) < 1e-3

  test('a running program that cannot be stopped is not replaced', async () => {
    const { page, box } = screen
    // DI03 stays low, so the program is still running when New is tapped.
    await screen.load('busy', main(waitFor('DI03')))
    await screen.play()
    await expect.poll(screen.running).toHaveLength(1)

    box.faults.calls.abort = { refuse: 1 }
    await screen.button('New').tap()
    if (side === 'document') await dialogButton('Stop program').tap()
    await page.getByText('The program could not be stopped').first().waitFor()
    await screen.select('Wait: DI03==High')
    // Both must still name the old program: the box has it open, and the page has not gone on to
    // an untitled one.
    expect([box.openProgram.file, await screen.fileName()]).toEqual(['/busy.pro', 'busy'])
  })

  test('a file of this device opens, and a far start waypoint stays chosen as its line changes', async () => {
    const { page, form } = screen
    const moves = Array.from({ length: 40 }, (_, count) => move({ ...A, name: `P${count}` }))
    const buffer = Buffer.from(JSON.stringify(programOf(main(...moves))))
    const chooser = page.waitForEvent('filechooser')
    await screen.fileMenu('Open', 'Local files')
    // Only the last ending is taken off the name, so the program is called sent.old.
    await (await chooser).setFiles({ name: 'sent.old.pro', mimeType: 'text/plain', buffer })
    if (side === 'document') await dialogButton('OK').tap()
    await expect.poll(screen.fileName).toBe('sent.old')

    const select = form.getByRole('combobox')
    await select.tap()
    await page.getByRole('option', { name: '62:P29' }).scrollIntoViewIfNeeded()
    await page.getByRole('option', { name: '82:P39' }).tap()
    await form.getByRole('checkbox', { name: 'Add Before Start Sequence' }).tap()
    await screen.row('BeforeStart').waitFor()
    await screen.select('Program')
    await expect.poll(() => select.textContent()).toContain('84:P39')
    expect(await select.getAttribute('aria-invalid')).toBe('false')
  })

  test('a pose is not stored in a program that has taken the place of its own', async () => {
    const { page, box, form } = screen
    await screen.load('first', main(move(A)))
    // The second program is a copy and has an A too. A pose stored by name alone would find a
    // place there, and isTaught would show it.
    box.files.write('/second.pro', box.files.read('/first.pro'))
    await screen.select('A')
    await form.getByRole('button', { name: 'Set Waypoint', exact: true }).tap()
    await screen.button('Finish').waitFor()
    await screen.stand(TAUGHT)
    const path = `/api/${side === 'tree' ? 'program-v2' : 'file'}/io-switch-program`
    // Holding the answer keeps the switch under way while Finish is tapped. The request is awaited
    // first, or the tap could come before the switch has begun.
    const release = box.faults.hold(path)
    const asked = page.waitForRequest(`**${path}`)
    box.reports.send(15, 'INFO', 'Robot', 'second') // an input has chosen it
    await asked
    // With a tree this tap waits until the button is enabled again, which needs the release below.
    // Awaiting it here would never end, so only a document does.
    const finished = screen.button('Finish').tap()
    if (side === 'document') await finished
    else await page.waitForTimeout(300) // it is off while a tree is on its way
    release()
    await finished
    await page.getByText('The position was not stored').waitFor()
    await dialogButton('OK').tap()
    expect(isTaught('A')).toBe(false)
  })

  if (side === 'tree') return

  test('a run that is slow to begin does not begin after an edit', async () => {
    const { page, box } = screen
    await screen.load('slow', main(waitFor('DI03')))
    await screen.select('Wait: DI03==High')
    // The edit has to fall between the request to generate and its answer: the run is asked for,
    // the step is added, and only then may the answer come.
    const release = box.faults.hold('/api/program/generate')
    const asked = page.waitForRequest('**/api/program/generate')
    await screen.play()
    await asked
    await screen.add('Halt')
    release()
    await page.getByText('has not been started').waitFor()
    expect(box.program.state).toBe('Stopped')
  })

  test("a run's slow save does not give its name to the next program", async () => {
    const { page, box } = screen
    await screen.load('precious', main(waitFor('DI03')))
    box.faults.calls['/api/file/save'] = { delay: 3000 } // New waits for it
    // Both listeners are set before the play, since the save may be sent at once.
    const answered = page.waitForResponse('**/api/file/save')
    await Promise.all([page.waitForRequest('**/api/file/save'), screen.play()])
    await page.getByRole('button', { name: 'Pause', exact: true }).waitFor()
    // The program is stopped at the box itself, so that New can be tapped while the save is still
    // unanswered.
    box.program.abort()
    await screen.button('Follow the running node').waitFor({ state: 'detached' })
    await screen.newProgram()
    // The save did succeed, so its answer had a name to give when the next program was already
    // open.
    expect(await (await answered).json()).toMatchObject({ code: 200 })
    expect(await screen.fileName()).toMatch(/^Untitled/)
  })

  test('after a reload the box has the waypoints of the file again', async () => {
    const { page } = screen
    await screen.load('saved', main(move(A), move(B)))
    await screen.select('A')
    await screen.teach('Set Waypoint', TAUGHT)
    await screen.select('B')
    await screen.act('Delete')
    // Before the reload the box has the unsaved state, A taught and B gone. Without this check the
    // last expectation could pass on a box that had never changed.
    await expect.poll(() => [isTaught('A'), jointsOf('B')]).toEqual([true, undefined])

    await page.reload()
    await dialogButton('Discard changes').tap()
    await untilConnected(page)
    await screen.open()
    await screen.row('B').waitFor()
    expect([jointsOf('A'), jointsOf('B')]).toEqual([A.position, B.position])
  })

  test('a box that was updated meanwhile is met as what it is after a reload', async () => {
    const { page, box } = screen
    const { interfaceVersion } = box.options
    // The old version is put back and the page loaded again, as the page learns of a version by a
    // reload.
    onTestFinished(async () => {
      Object.assign(box.options, { interfaceVersion })
      await page.reload()
      await untilConnected(page)
    })
    Object.assign(box.options, { interfaceVersion: '1.42.0' })
    // A request below program-v2 shows that the page now treats the box as one with a tree.
    const asksForTree = page.waitForRequest('**/api/program-v2/**')
    await page.reload()
    await asksForTree
  })

  test("an unsaved document outlasts a Disconnect and a reload, also if the tab's storage is full", async () => {
    const { page } = screen
    await screen.load('long', main(waitFor('DI03')))
    await screen.select('Wait: DI03==High')
    await screen.add('Comment')
    const rows = await screen.rows()
    await page.getByRole('navigation').first().getByText('Home', { exact: true }).tap()
    await screen.button('Disconnect').tap()
    await dialogButton('Disconnect').tap()
    await dialogButton('Connect').waitFor()
    await page.evaluate(async () => {
      // The filler is halved from 8388608 characters down to 1, and every piece that fits stays.
      // What is left at the end is too little for a document.
      for (let length = 2 ** 23; length >= 1; length /= 2)
        try {
          sessionStorage.setItem(`filler ${length}`, 'x'.repeat(length))
        } catch {
          // less may fit
        }
      // The storage stays full for a second before the reload, which gives the page time to try a
      // write.
      await new Promise((resolve) => setTimeout(resolve, 1000))
    })
    await page.reload()
    await page.evaluate(() => {
      for (const name of Object.keys(sessionStorage))
        if (name.startsWith('filler')) sessionStorage.removeItem(name)
    })
    await dialogButton('Connect').tap()
    await dialogButton(/^Keep changes/).tap()
    await untilConnected(page)
    await screen.open()
    expect(await screen.rows()).toEqual(rows)
  })

  test("a document too long for the tab's storage has its last edit after a reload, and is saved unasked", async () => {
    const { page } = screen
    // One long comment makes the document big while it remains a single step, so its rows are
    // still easy to compare.
    const long = { ...waitFor('DI03'), flags: { suppressedComment: 'x'.repeat(2.7e6) } }
    await screen.load('longer', main(long))
    await screen.select('Wait: DI03==High')
    await pause(1000) // until the database has it
    await screen.add('Comment')
    // No pause here: the reload follows the edit at once, so the step must survive without the
    // second that the load was given.
    await page.reload()
    await dialogButton(/^Keep changes/).tap()
    await untilConnected(page)
    await screen.open()
    expect((await screen.rows()).at(-1)).toBe('  Comment')
    await screen.fileMenu('Save')
    // The name stays as it was, and no dialog had to be answered for it.
    await expect.poll(screen.fileName).toBe('longer')
  })

  test('an unsaved document that outlasts a restart of the box keeps its poses', async () => {
    const { box } = screen
    await screen.load('kept', main(move(A)))
    await screen.select('A')
    await screen.teach('Set Waypoint', TAUGHT)
    // A has a changed pose and Waypoint_1 is new since the load, so neither pose can come from the
    // program as it was loaded.
    await screen.add('Waypoint')
    await screen.teach('Set Waypoint', TAUGHT)
    await expect.poll(() => isTaught('Waypoint_1')).toBe(true)

    box.switches.restart()
    await dialogButton('Confirm').tap()
    await dialogButton('Connect').tap()
    await dialogButton(/^Keep changes/).tap()
    await expect.poll(() => ['A', 'Waypoint_1'].map(isTaught)).toEqual([true, true])
    await screen.open()
    await screen.row('Waypoint_1').waitFor()
    // A mark in any row would mean that a node has lost something it needs.
    expect((await screen.rows()).join()).not.toContain('!')
    await powerUp(box)
  })
})
