import { startBox, type Box } from '../../box/box'
import { pause } from '@/shared/waiting/pause'
import { openPart } from '@test/helpers/browser'
import { connect, move, until } from '@test/helpers/links'
import { median } from '../median'
import { freeAddress } from '@test/helpers/address'

const CUTS = 10

/** The page's first joint, each time it changes, and when. */
type Sample = [time: number, joint: number]

/** From where the arm is until the store says so, and from a link that can be had again until values move again. */
export default async function measureLinks() {
  const address = await freeAddress()
  const box = await startBox({ address })
  const { page, close } = await openPart('link', { host: address })
  await until(page, () => globalThis.links)
  await connect(page, address)
  await move(page, box)
  const delay = await feedDelay(box, () =>
    page.evaluate(async () => {
      const seen: Sample[] = []
      while (seen.length < 30) {
        const [joint] = links.state.data.CURRENT_JOINT_POSITIONS
        if (joint !== seen.at(-1)?.[1]) seen.push([Date.now(), joint])
        await new Promise((resolve) => setTimeout(resolve, 1))
      }
      return seen
    }),
  )

  const times: number[] = []
  for (let turn = 0; turn < CUTS; turn++) {
    const link = turn % 2 ? 'socket' : 'sdk'
    box.cut(link)
    await until(page, () => !links.state.ipConnect.bothWsRes)
    await box.open(link)
    const start = performance.now()
    await until(page, () => links.state.ipConnect.bothWsRes)
    await page.evaluate(async () => {
      const [joint] = links.state.data.CURRENT_JOINT_POSITIONS
      while (links.state.data.CURRENT_JOINT_POSITIONS[0] === joint)
        await new Promise((resolve) => setTimeout(resolve, 1))
    })
    times.push(performance.now() - start)
  }

  await close()
  box.stop()
  return [
    { name: 'feed-delay', value: delay, unit: 'ms' },
    { name: 'reconnect', value: median(times), unit: 'ms' },
  ]
}

/** Page and box have the same clock: the delay is how long ago the arm came to where the page shows it. */
async function feedDelay(box: Box, look: () => Promise<Sample[]>) {
  const been: Sample[] = []
  const end = new AbortController()
  const watching = (async () => {
    while (!end.signal.aborted) {
      been.push([Date.now(), box.arm.joints[0]])
      await pause(1)
    }
  })()
  const seen = (await look()).slice(1)
  end.abort()
  await watching
  const shown = seen.map(([time, joint]) => time - been.find(([, was]) => was === joint)![0])
  return median(shown)
}
