/*
 * Uploads a 350 MiB file through the settings panel while a timer in the page watches for gaps.
 * The first attempt is made to fail, and the same file is then chosen again to finish it. The
 * folder is removed even if a step fails.
 */
import { mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { openPage } from '@test/helpers/browser'
import { openPanel } from '@test/helpers/settings'

const SIZE = 350 * 2 ** 20
const UPLOAD = '/api/update/uploadSoftware'

/** The longest block of the page while a large file is uploaded, cut off once, and resumed. */
export default async function uploadStall() {
  const folder = mkdtempSync(path.join(tmpdir(), 'upload-'))
  const file = path.join(folder, 'controller-9.0.0+b1.run')
  writeFileSync(file, '')
  // Stretches the empty file to its full size without writing the content.
  truncateSync(file, SIZE)

  const { page, box, close } = await openPage()
  page.setDefaultTimeout(120_000)
  async function choose() {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Click to upload' }).tap()
    await (await chooser).setFiles(file)
  }

  try {
    await openPanel(page, 'File upload')
    await page.getByRole('cell').first().waitFor()
    // The timer is due every 4 ms; when the page is blocked it comes late, and the longest gap is
    // kept. An idle page thus gives about 4 and not 0.
    const stall = await page.evaluateHandle(() => {
      const seen = { longest: 0, last: performance.now() }
      setInterval(() => {
        seen.longest = Math.max(seen.longest, performance.now() - seen.last)
        seen.last = performance.now()
      }, 4)
      return seen
    })

    // The fourth chunk and the browser's own repeats of it are cut off.
    let chunks = 0
    // The getter counts its reads: the first three give false, later ones true. It must be
    // configurable, or the delete below would fail.
    Object.defineProperty(box.faults.calls, UPLOAD, {
      configurable: true,
      get: () => ({ drop: ++chunks > 3 }),
    })
    await choose()
    await page.getByText('Failed', { exact: true }).waitFor()
    delete box.faults.calls[UPLOAD]
    await choose()
    await page.getByText('Completed').waitFor()
    if (box.disk.find(path.basename(file))?.size !== SIZE) throw new Error('It has not arrived')

    const value = await stall.evaluate(({ longest }) => longest)
    return [{ name: 'upload-stall', value, unit: 'ms' }]
  } finally {
    await close()
    rmSync(folder, { recursive: true })
  }
}
