import { openPage } from '@test/helpers/browser'
import { median } from '../median'

const REPORTS = 3000
const TIMES = 7

/** From the tap on the home screen until the reports are drawn. The first opening loads the screen's code too. */
export default async function reportList() {
  const { page, box, close } = await openPage()
  box.switches.addReports(REPORTS)
  await page.waitForTimeout(3000) // the 3D view comes meanwhile

  const timeToRows = (name: string) =>
    page.getByRole('button', { name, exact: true }).evaluate(async (button: HTMLElement) => {
      const start = performance.now()
      button.click()
      while (!document.querySelector('.record .remark')) await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
      return performance.now() - start
    })

  const first = await timeToRows('Log Center')
  const again: number[] = []
  for (let turn = 0; turn < TIMES; turn++) {
    await page.getByRole('button', { name: 'Export Log', exact: true }).tap()
    await page.getByText('Robot Log').waitFor()
    again.push(await timeToRows('Event Report'))
  }
  await close()
  return [
    { name: 'report-list', value: first, unit: 'ms' },
    { name: 'report-list-again', value: median(again), unit: 'ms' },
  ]
}
