/*
 * Loads many seams into the welding page and edits the first nine, one after another. For each it
 * opens the form, times the adding of an Air Move, and then times Confirm until the seam list is
 * back. The two kinds of times get a median each, and the larger one is reported.
 */
import { powerUp } from '@test/helpers/power'
import { seamScreen } from '@test/helpers/seam-screen'
import { sketchSeam } from '@test/helpers/seams'
import { openWeldingPage } from '@test/helpers/welding'
import { median } from '../median'

const SEAMS = 50
/**
 * Eight words five times over make the 40 nodes.
 */
const NODES = 'avoid line line line arc arc arc avoid '.repeat(5)
const EDITS = 9

/** Among 50 seams of 40 nodes, from a tap to the rows drawn: the worse of the palette and Confirm. */
export default async function seamEdit() {
  const opened = await openWeldingPage()
  await powerUp(opened.box)
  const screen = seamScreen(opened)
  await screen.open()
  const seams = Array.from({ length: SEAMS }, (_, count) =>
    sketchSeam(NODES, { name: `S${count}` }),
  )
  await screen.load('many', ...seams)

  const adding: number[] = []
  const confirming: number[] = []
  for (const { name, nodes } of seams.slice(0, EDITS)) {
    await screen.seamButton(name, 'Edit').tap()
    const palette = screen.form.getByRole('group').getByRole('button', { name: 'Air Move' })
    // The added node makes one row more: 41 for a seam of 40.
    adding.push(await palette.evaluate(untilDrawn, ['.node-list li', nodes.length + 1] as const))
    const confirm = screen.button('Confirm')
    confirming.push(await confirm.evaluate(untilDrawn, ['.seam-list tbody tr', SEAMS] as const))
  }
  await opened.close()
  return [{ name: 'seam-edit', value: Math.max(median(adding), median(confirming)), unit: 'ms' }]
}

/** Runs in the page. */
async function untilDrawn(button: HTMLElement, [rows, count]: readonly [string, number]) {
  // Lets the work of the previous step settle, so that it is not counted.
  await new Promise((rested) => setTimeout(rested, 400))
  const tapped = performance.now()
  button.click()
  // At least one frame passes before the rows are counted.
  do await new Promise(requestAnimationFrame)
  while (document.querySelectorAll(rows).length !== count)
  await new Promise((drawn) => setTimeout(drawn))
  return performance.now() - tapped
}
