/*
 * Edits a program through tiles, rows and form, and checks that the page shows what the box has
 * stored after a refusal, a change from elsewhere, a search or a run. The tests read the program
 * as a list of row texts, in which a leading exclamation mark belongs to a step that is not
 * complete. Most edits are sent to the box, so the tests poll for the rows or wait for a response
 * before they compare.
 */
import { afterEach, expect, test } from 'vitest'
import { programTreeApi } from '@/shared/paths'
import { tapKeys } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { onBothSides } from '@test/helpers/both-sides'

onBothSides((screen, side) => {
  // Refusals are set per path and would last into the next test.
  afterEach(() => screen.box.faults.mendCalls())

  // The first slice drops the two leading rows, the second the indent of a top-level step: "
  // !Wait" is compared as "!Wait".
  const steps = async () => (await screen.rows()).slice(2).map((row) => row.slice(2))

  test('what the box refuses is told, and rows and form show what is stored', async () => {
    const { page, form, box } = screen
    await screen.add('Wait')
    const path = side === 'tree' ? '/api/program-v2/node-operation' : '/api/program/loop/add'
    box.faults.calls[path] = { refuse: 500 }
    await screen.tapTile('Loop')
    await page.getByRole('alert').first().waitFor()
    expect(await steps()).toEqual(['!Wait'])
    if (side === 'document') return

    // The listener is set before the tap, because a refusal can come back before the next line
    // runs.
    const refused = page.waitForResponse(`**${path}`)
    await form.getByRole('radio', { name: 'No Wait' }).tap()
    await refused
    // The tapped choice must not stay checked: the stored Wait has none, and the form goes back to
    // that.
    await expect.poll(() => form.getByRole('radio', { checked: true }).count()).toBe(0)
    expect(await steps()).toEqual(['!Wait'])
  })

  test.runIf(side === 'tree')(
    'a tree that was changed elsewhere is loaded again at the next edit, or by Retry',
    async () => {
      const { box, button } = screen
      await screen.add('Halt')
      box.switches.changeTreeElsewhere(false, 'unheard')
      // The edit finds that the tree has changed, and loading it again fails as well, which leaves
      // the page with Retry. The refusal is lifted before Retry is tapped.
      box.faults.calls[programTreeApi.getProgramTree] = { refuse: 500 }
      await screen.tapTile('Wait')
      await button('Retry').waitFor()
      box.faults.mendCalls()
      await button('Retry').tap()
      // The tapped Wait is missing here: an edit made on an outdated tree is dropped, not repeated
      // after the load.
      await expect.poll(steps).toEqual(["'unheard'", 'Halt'])

      box.switches.changeTreeElsewhere(false, 'again')
      // This time nothing is refused, so the edit itself brings the new tree without a Retry.
      await screen.tapTile('Wait')
      await expect.poll(steps).toContain("'again'")
    },
  )

  test('search and folds hide rows, but change no line number', async () => {
    const { page } = screen
    await screen.add('Folder')
    await screen.select('Empty')
    await screen.add('Halt')
    await screen.add('Comment')
    await screen.row('Folder').getByRole('button', { name: 'Fold' }).tap()
    await screen.select('Program')
    await screen.add('Thread')
    // The folder must still be folded after a step was added elsewhere.
    await screen.row('Folder').and(page.locator('[aria-expanded=false]')).waitFor()
    expect(
      await screen
        .row(/^Thread/)
        .getByRole('button', { name: 'Breakpoint' })
        .textContent(),
    ).toBe('06')

    await screen.button('Search').tap()
    await screen.button('Search text').tap()
    await tapKeys(page, ...'alt', 'confirm')
    // A hit is shown with the rows above it, even out of a folded folder.
    await expect.poll(screen.rows).toEqual(['Program', '  Folder', '    Halt'])
    expect(await screen.row('Halt').locator('mark').textContent()).toBe('alt')
    expect(await lookFaults(page)).toEqual([])
    // The Thread's step is still selected, and nobody sees it.
    const remove = page
      .getByRole('toolbar', { name: 'Edit' })
      .getByRole('button', { name: 'Delete' })
    await screen.button('Edit').first().tap()
    // Delete is off while the selected step is hidden, so that no one removes a step they can't
    // see.
    expect(await remove.isDisabled()).toBe(true)
    await screen.select('Halt')
    await expect.poll(() => remove.isDisabled()).toBe(false)

    await screen.button('Search').first().tap()
    await screen.row('Comment').waitFor()
    await screen.button('Collapse all').tap()
    await expect.poll(async () => (await screen.rows()).length).toBe(3)
  })

  test('the root adds and removes a sequence, and offers the waypoints as the start', async () => {
    const { page, form } = screen
    await screen.add('Move')
    await screen.select('Program')
    await form.getByRole('combobox').tap()
    await page.getByRole('option', { name: /^4:Waypoint_\d+$/ }).tap()
    const sequence = form.getByRole('checkbox', { name: 'Add Before Start Sequence' })
    await sequence.tap()
    await screen.row('BeforeStart').waitFor()
    await screen.select('Program')
    // The sequence takes two lines, which moves the same waypoint from 4 to 6. Without it the
    // number goes back to 4.
    await expect.poll(() => form.getByRole('combobox').textContent()).toMatch(/^6:Waypoint/)
    expect(await lookFaults(page)).toEqual([])
    await sequence.tap()
    await screen.row('BeforeStart').waitFor({ state: 'detached' })
    await expect.poll(() => form.getByRole('combobox').textContent()).toMatch(/^4:Waypoint/)
  })

  test('during a run a tap on the form or on a tile only offers to stop it', async () => {
    const { page, form } = screen
    await screen.add('Wait')
    await form.getByRole('radio', { name: 'Wait for Digital Input:' }).tap()
    await screen.choose('Di.Input', 'DI03')
    await screen.untilTaken()
    // DI03 is low, so a wait for High keeps the program running while the controls are tapped.
    await form.getByRole('button', { name: 'High' }).tap()
    await screen.row('Wait: DI03==High').waitFor()
    expect(await lookFaults(page)).toEqual([])
    const ofProgram = 'The program is running. Stop it'
    // Each control gets a run of its own, since answering the question ends the run. With a tree
    // the form asks in other words than the tile.
    for (const [control, question] of [
      [screen.tile('Halt'), ofProgram],
      [
        form.getByRole('radio', { name: 'No Wait' }),
        side === 'tree' ? 'You are editing the program.' : ofProgram,
      ],
    ] as const) {
      await screen.play()
      await expect.poll(screen.running).toEqual(['Wait: DI03==High'])
      // Force skips the check whether the control can be tapped, as it may be covered or off
      // during a run.
      await control.tap({ force: true })
      await page.getByText(question).waitFor()
      await page.getByRole('button', { name: 'Stop program' }).tap()
      await screen.untilRunState('Stopped')
      // The tap that raised the question must not have changed the program as well.
      expect(await steps()).toEqual(['Wait: DI03==High'])
    }
  })
})
