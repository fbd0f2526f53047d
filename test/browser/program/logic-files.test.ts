/*
 * Drives the forms that load, save, edit and clear sub-program and script files, on the side that
 * onBothSides hands in. A test taps through a form, picks or uploads a file, then compares the
 * step rows on the page with the names the box holds and the text of its files. The upload and
 * naming helpers return without waiting for the outcome, so many results are polled. The tests
 * share one screen and box, and planted faults are lifted after each test.
 */
import { afterEach, expect, test } from 'vitest'
import { onBothSides } from '@test/helpers/both-sides'
import { tapKeys, untilConnected } from '@test/helpers/browser'
import { inForms } from '@test/helpers/logic'
import { lookFaults } from '@test/helpers/look'
import { main, move, node, point, programOf, wait } from '@test/helpers/programs'

onBothSides((screen, side) => {
  const { button, inDialog, answer, entry, type, toast, steps, pick, open } = inForms(screen)
  const shows = (title: string) => screen.row(title).waitFor()
  const names = () => screen.box.named.names('subProgram', 'waypoint', 'variable').sort()
  const fileText = (file: string) => String(screen.box.files.read(file))

  // As a hook this also runs when a test fails midway, so its refused calls do not carry over to
  // the next one.
  afterEach(() => screen.box.faults.mendCalls())

  async function upload(name: string, text: string, confirm?: string) {
    // Listening starts before the tap, as the event could otherwise pass unnoticed. The promise is
    // awaited only after the optional question has been answered.
    const chooser = screen.page.waitForEvent('filechooser')
    await open('Local files')
    if (confirm) await answer(confirm)
    await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(text) })
  }

  // Confirms twice, first on the keyboard and then in the dialog. It does not wait for the file,
  // so callers poll or wait for the next message.
  async function nameFile(name: string) {
    await screen.page.getByRole('dialog').locator('.field').tap()
    await entry().fill(name)
    await tapKeys(screen.page, 'confirm')
    await inDialog('Confirm').tap()
  }

  test('a sub-program is loaded from a file, saved and cleared; one with a Thread is refused', async () => {
    const { page, form, box } = screen
    await screen.select('Program')
    await screen.add('SubProg')
    const before = await steps()
    await open('Control cabinet files')
    await pick('logic', 'count-down.pro')
    await toast('This file contains multiple threads')
    // The file has been picked by the time it is refused, so no waypoint or variable of it may
    // stay behind either.
    expect([await steps(), names()]).toEqual([before, ['SubProg_1']])

    await open('Control cabinet files')
    await pick('logic', 'greeting.pro')
    if (side === 'tree') {
      await page.getByText('global condition node "Before Start"').waitFor()
      await answer('Continue')
    }
    // The first two rows precede the sub-program, so the slice leaves its title and its steps.
    await expect
      .poll(async () => (await steps()).slice(2))
      .toEqual(['greeting', '  MoveJ', '    Left', '  Wait: 0.5s', '  MoveJ', '    Right'])
    await form.getByRole('switch').tap()
    await answer('Enabled')
    await form.getByRole('switch', { checked: true }).waitFor()
    expect(await lookFaults(page)).toEqual([])

    await button('Save As').tap()
    await nameFile('copy')
    await expect.poll(() => box.files.exists('/copy.pro')).toBe(true)
    // The copy has to bring its waypoints along, since its moves refer to them by name.
    expect(box.openProgram.read('/copy.pro').waypoints).toHaveProperty('Left')

    // The name has a dot of its own: only the last extension goes, so cell.a.pro becomes cell.a.
    // The names polled below also show that Left and Right went with the steps that used them.
    await upload('cell.a.pro', JSON.stringify(programOf(main(wait(7)))), 'Load')
    await expect.poll(async () => (await steps()).slice(2)).toEqual(['cell.a', '  Wait: 7s'])
    await expect.poll(names).toEqual(['cell.a'])

    await button('Clear').tap()
    // After Clear the tree side keeps the name of the file, while the document side goes back to
    // SubProg_1.
    const name = side === 'tree' ? 'cell.a' : 'SubProg_1'
    await expect.poll(async () => (await steps()).slice(2)).toEqual([`!${name}`, '  !Empty'])
    await expect.poll(names).toEqual([name])
    expect(await form.getByRole('switch').isChecked()).toBe(false)
  })

  test('steps, the open program and a script that is not read are not replaced unasked', async () => {
    const { page } = screen
    // This file is never written to the box, so there is no text that Save As could store.
    const script = node('Script', { use_file: true, file_path: '/logic/gone.lua' })
    await screen.load('cell', main(script), node('SubProgram', { subProg: 'own' }, wait(1)))
    await screen.select('gone.lua')
    await page.getByText('does not exist').waitFor()
    if (side === 'document') await answer('OK')
    expect(await button('Save As').isDisabled()).toBe(true)

    await screen.select('own')
    await open('Control cabinet files')
    await page.getByText('Load SubProgram?').waitFor()
    await answer('Cancel')

    // The chosen name is that of the open program. Even a confirmed replacement has to be refused,
    // so the text is kept here to compare.
    const before = fileText('/cell.pro')
    await button('Save As').tap()
    await nameFile('cell')
    await page.getByText('Do you want to replace it').waitFor()
    await answer('OK')
    await page
      .getByText(side === 'tree' ? 'already used' : 'The name is the same')
      .first()
      .waitFor()
    expect(fileText('/cell.pro')).toBe(before)
    await answer('OK')
    await answer('Cancel')
  })

  test('a waypoint of a loaded file keeps its pose when the program has one of its name', async () => {
    const { box } = screen
    // Two points are called Right: the program's at height 0.4 and the file's at 0.3. The loaded
    // one has to become Right_1 and keep its pose.
    await screen.load('namesake', main(node('Call'), move(point('Right', 0.45, 0, 0.4))))
    await screen.select('None')
    await screen.choose('Subroutine name:', 'Open from file')
    await pick('logic', 'greeting.pro')
    await shows('Right_1')

    let height = 0
    // Only the program's own move is still titled Right. Its event finds the arm where the Call
    // left it, so height becomes 0.3, and the move itself then ends at 0.4.
    const note = (_: number, title: string) => title === 'Right' && (height = box.arm.pose[2])
    box.program.on('node', note)
    await screen.play()
    await expect.poll(() => height).toBeCloseTo(0.3)
    await screen.untilRunState('Stopped')
    box.program.off('node', note)
    expect(box.arm.pose[2]).toBeCloseTo(0.4)
    expect(box.named.taught.get('Right_1')!.pose.slice(0, 3)).toEqual([0.45, -0.2, 0.3])
  })

  test('a Call makes a sub-program of a file once, and a refusal leaves nothing of it', async () => {
    async function callGreeting() {
      await screen.choose('Subroutine name:', 'Open from file')
      await pick('logic', 'greeting.pro')
    }
    await screen.add('Call')
    if (side === 'document') {
      screen.box.faults.calls['/api/program/subprog/rename'] = { refuse: 500 }
      // Set up before the pick, because the response can arrive while the pick is still going on.
      // The deletion is the last thing awaited before the names are checked to be empty.
      const deleted = screen.page.waitForResponse('**/waypoint/delete')
      await callGreeting()
      await deleted
      expect([await steps(), names()]).toEqual([['!Program', '  !None'], []])
      screen.box.faults.mendCalls()
    }

    await callGreeting()
    await expect
      .poll(async () => (await steps()).slice(0, 3))
      .toEqual(['Program', '  Call greeting', 'greeting'])
    await callGreeting()
    await toast('This file is already loaded as a subprogram.')
    await expect.poll(names).toEqual(['Left', 'Right', 'greeting'])

    // One Undo takes back the whole load, the sub-program together with its two waypoints.
    await screen.act('Undo')
    await expect.poll(names).toEqual([])
  })

  test('a script that is not saved outlasts a reload of the page', async () => {
    const { page, box } = screen
    box.files.write('/typed.lua', 'old = 1')
    const script = node('Script', { use_file: true, file_path: '/typed.lua' })
    await screen.load('reloaded', main(script))
    await screen.select('typed.lua')
    await button('Edit').tap()
    // The text is neither confirmed nor saved when the page reloads, and the file still says old =
    // 1. The later Save has to write it without its being typed again.
    await entry().fill('new = 1')
    await page.reload()
    await untilConnected(page)
    await screen.open()
    if ((await screen.fileName()) !== 'reloaded') await screen.openFile('reloaded')
    await expect.poll(steps).toEqual(['Program', '  !typed.lua'])
    await screen.select('typed.lua')
    await button('Save').tap()
    await expect.poll(() => fileText('/typed.lua')).toBe('new = 1')

    await button('Edit').tap()
    await entry().fill('newer = 1')
    await tapKeys(page, 'Esc')
    await button('Line').tap()
    await answer('OK')
    await shows('Script') // the box takes one change of a step after the other
    await type('Text content:', 'x = 1')
    await expect.poll(steps).toEqual(['Program', '  x = 1'])
  })

  test('a script file is opened, edited in its folder, and kept in sight when a save fails', async () => {
    const { page, form, box } = screen
    // A file of the same name in the root folder would be the one changed if the folder got lost
    // from the path.
    box.files.write('/summary.lua', 'namesake')
    await screen.add('Script')
    await button('File').tap()
    await open('Control cabinet files')
    await pick('logic', 'greeting.lua')
    await page.getByText('Scripts generated automatically').waitFor()
    await answer('OK')
    await pick('logic', 'lamps-off.lua')
    await form.getByText('DO01').waitFor()
    expect(await button('Edit').isDisabled()).toBe(true)

    await open('Control cabinet files')
    await pick('logic', 'summary.lua')
    await form.getByText('good parts').waitFor()
    await type('Edit', 'first = 1')
    await expect.poll(() => fileText('/logic/summary.lua')).toBe('first = 1')
    expect(fileText('/summary.lua')).toBe('namesake')

    const path = side === 'tree' ? '/api/program-v2/call-node-func' : '/api/file/save'
    // Edit has to be enabled again before the fault is planted, or the refusal could hit the first
    // save instead of the second.
    await form.getByRole('button', { name: 'Edit', disabled: false }).waitFor()
    box.faults.calls[path] = { refuse: 500 }
    await type('Edit', 'second = 2')
    await form.getByText('The changes are not saved.').waitFor()
    const isIncomplete = () => screen.row('summary.lua').getAttribute('aria-invalid')
    expect(await isIncomplete()).toBe('true') // a run would take the old text
    box.faults.mendCalls()
    // Leaving the step must not lose the text. The document side asks, and Edit keeps the step
    // open; the tree side lets go, and selecting the step again brings the text back.
    await screen.row('Program').locator('.title').tap()
    if (side === 'document') await answer('Edit')
    else await screen.select('summary.lua')
    await button('Save').tap()
    await expect.poll(() => fileText('/logic/summary.lua')).toBe('second = 2')
    await expect.poll(isIncomplete).toBe('false')

    await button('Save As').tap()
    await nameFile('other')
    await shows('other.lua')
    expect(fileText('/other.lua')).toBe('second = 2')

    // The extension counts in lower case only, while further dots in the name do no harm, as
    // mine.v2.lua shows.
    await upload('mine.LUA', 'x')
    await page.getByText('File type mismatch.').waitFor()
    await answer('OK')
    await upload('mine.v2.lua', 'third = 3')
    await shows('mine.v2.lua')
    await form.getByText('third').waitFor()
    expect(await lookFaults(page)).toEqual([])
    await button('Clear').tap()
    await expect.poll(steps).toEqual(['!Program', '  !Script'])
  })
})
