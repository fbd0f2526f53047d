import { pause } from '@/shared/waiting/pause'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage } from '@test/helpers/installation'
import { openWeldingPage } from '@test/helpers/welding'

const TRIALS = 4

type Open = Awaited<ReturnType<typeof openWeldingPage>>

/** All give the moment at which the press ends. */
const ENDS: Record<string, (open: Open, lift: () => Promise<number>) => Promise<number>> = {
  release: (_open, lift) => lift(),
  hidden: ({ page }) =>
    page.evaluate(() => {
      Object.defineProperty(document, 'hidden', { value: true, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
      return Date.now()
    }),
  async cut({ box }) {
    for (const link of ['http', 'socket', 'sdk', 'welder'] as const) box.cut(link)
    return Date.now()
  },
  async closed({ page }) {
    const now = Date.now()
    await page.close()
    return now
  },
}

/** The longest time that the arc of a manual spot weld still burned after its key was let go, or its page was gone. */
export default async function welderStopDelay() {
  const delays: number[] = []
  for (let trial = 0; trial < TRIALS; trial++) {
    for (const end of Object.values(ENDS)) {
      const open = await openWeldingPage({ pace: 1 })
      async function untilArcIs(isBurning: boolean) {
        while (open.box.welder.isBurning !== isBurning) await pause(1)
        return Date.now()
      }
      await openInstallationPage(open, 'weldingWelder')
      const finger = await fingerOn(open.page)
      await finger.press('Manual Tack Weld')
      await untilArcIs(true)
      await pause(700 + 25 * trial) // at any time between two pings
      if (!open.box.welder.isBurning) throw new Error('The arc went out under the finger')

      const [moment, out] = await Promise.all([end(open, finger.lift), untilArcIs(false)])
      delays.push(out - moment)
      await open.close()
    }
  }
  return [{ name: 'welder-stop-delay', value: Math.max(...delays), unit: 'ms' }]
}
