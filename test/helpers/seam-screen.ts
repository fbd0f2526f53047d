import type { Page } from 'playwright-core'
import { transformProToData } from '@/plugins/welding/seams/config'
import { transformSchemaToBackend } from '@/plugins/welding/seams/convert'
import type { EditSeam } from '@/plugins/welding/seams/edited'
import { everyNode } from '@/program/model/outline'
import type { Box } from '../../box/box'
import { programOf } from '../../box/examples/build'
import { jobOf } from '../../box/examples/build-jobs'
import { programScreen } from './program'

/** An operator at the Welding screen, in English. */
export function seamScreen(open: { page: Page; box: Box }) {
  const { page, box } = open
  const program = programScreen(open)
  const { form } = program
  const button = (name: string) => form.getByRole('button', { name, exact: true })
  const seamRow = (name: string) =>
    form.getByRole('row').filter({ has: page.getByText(name, { exact: true }) })
  const nodeRows = form.getByRole('listitem')
  const nodeRow = (number: number) => nodeRows.nth(number - 1)

  return {
    ...program,
    button,
    seamRow,
    nodeRows,
    nodeRow,

    async open() {
      await page.locator('aside').getByText('Welding', { exact: true }).tap()
      await button('New Weld Seam').waitFor()
    },

    /** Puts a job into the box and opens it. What is open must be saved, or new. */
    async load(name: string, ...seams: EditSeam[]) {
      const job = programOf(jobOf('Sim', ...seams.map(transformSchemaToBackend)))
      box.files.writeWithFolders(`/${name}.pro`, JSON.stringify(job))
      await program.fileMenu('Open', 'Control cabinet files')
      const dialog = page.getByRole('dialog')
      await dialog.getByText(new RegExp(`^\\s*${name}(\\.pro)?\\s*$`)).tap()
      await dialog.getByRole('button', { name: 'Confirm', exact: true }).tap()
      await seamRow(seams[0].name).waitFor()
      await dialog.waitFor({ state: 'hidden' })
    },

    /** Saves the open job, which has a file, and gives the seams in that. */
    async save() {
      await program.fileMenu('Save')
      await page.locator('.file-buttons b').filter({ hasNotText: '*' }).waitFor()
      const { VuroProgram } = box.openProgram.read(`/${await program.fileName()}.pro`)
      const config = everyNode(VuroProgram.Nodes).at(-1)!.config as Record<string, never>
      return transformProToData({
        projects: config.String_projects,
        project_names: config.VectorString_project_names,
        project_selected: config.VectorBool_project_selected,
      })
    },

    seamButton: (seam: string, name: string) =>
      seamRow(seam).getByRole('button', { name, exact: true }),

    /** Taps a button of the palette's shown category, and waits for the node. */
    async add(kind: string) {
      const entry = form.getByRole('group').getByRole('button', { name: kind, exact: true })
      await entry.waitFor() // until then the rows are those of the seam that was looked at
      const count = await nodeRows.count()
      await entry.tap()
      await nodeRow(count + 1).waitFor()
    },

    async nodeMenu(entry: string) {
      await button('Waypoint').tap()
      await page.getByRole('menuitem', { name: entry }).tap()
    },
  }
}
