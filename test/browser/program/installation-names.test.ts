/*
 * Renames a track and a variable on the installation pages and reads the last two steps of the
 * program after each change. The track's node takes over the new name, whereas the assignment
 * keeps the old variable name and is marked until a variable of that name exists again.
 */
import { expect, test } from 'vitest'
import { onBothSides } from '@test/helpers/both-sides'
import { openInstallationPage } from '@test/helpers/installation'
import { assign, main, node } from '@test/helpers/programs'
import { typeInto } from '@test/helpers/settings'

onBothSides((screen) => {
  test('nodes follow the new name of a track, and are undefined while their variable is missing', async () => {
    const { page } = screen
    const steps = async () => (await screen.rows()).slice(-2).map((row) => row.trim())
    // Ends with the program opened again, because the rows are read from there.
    async function renameVariable(from: string, to: string) {
      await openInstallationPage(screen, 'Variables')
      await page.getByRole('cell', { name: from }).last().tap()
      await typeInto(page, 'Variable name', to)
      await page.getByRole('cell', { name: to }).last().waitFor()
      await screen.open()
    }
    await screen.load(
      'named',
      main(assign('partsMade', '1'), node('RecordTrack', { filePath: 'wave.rec' })),
    )

    await openInstallationPage(screen, 'Record')
    await page.getByRole('button', { name: 'Rename' }).last().tap()
    await typeInto(page, 'Track name', 'swing')
    await page.getByRole('dialog').getByRole('button', { name: 'Save' }).tap()
    await page.getByText('swing.rec').waitFor()
    await renameVariable('partsMade', 'total')
    // The mark stands for the missing variable, as total has taken the place of partsMade.
    await expect.poll(steps).toEqual(['!partsMade:=1', 'Track Playback:swing.rec'])

    // The old name is enough to make the step valid again, without an edit to it.
    await renameVariable('total', 'partsMade')
    await expect.poll(steps).toEqual(['partsMade:=1', 'Track Playback:swing.rec'])
  })
})
