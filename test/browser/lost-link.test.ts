import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPage } from '@test/helpers/browser'
import { powerUp } from '@test/helpers/power'

let open: Awaited<ReturnType<typeof openPage>>
const text = (words: string) => open.page.getByText(words).first()
const isGone = (words: string) => text(words).waitFor({ state: 'hidden' })
const runState = (wanted: string) => expect.poll(() => open.box.program.state).toBe(wanted)

beforeAll(async () => {
  open = await openPage()
  await powerUp(open.box)
  await text('Running').waitFor()
})
afterAll(() => open.close())

async function whileCut(happen: () => Promise<unknown>) {
  open.box.cut('sdk')
  await text('NoController').waitFor()
  await happen()
  await open.box.open('sdk')
}

test('a question that came while the link was cut is asked, and goes with its program', async () => {
  await whileCut(async () => {
    open.box.program.start('popup("Message", "Is the cell empty?")\npopup("Message", "Done?")')
    await expect.poll(() => open.box.reports.question).toBeDefined()
  })
  await text('Is the cell empty?').waitFor()
  await open.page.getByRole('button', { name: 'Continue' }).tap()
  await text('Done?').waitFor()
  open.box.program.abort()
  await isGone('Done?')
})

test('a script error that came while the link was cut is shown, once', async () => {
  await whileCut(async () => {
    open.box.program.start('nonsense()')
    await runState('Stopped')
  })
  await text('An error occurred in the running program').waitFor()
  expect(open.box.reports.unheardError).toBeUndefined()
  await open.page.getByRole('button', { name: 'OK' }).tap()
})

test('nothing shows as live without the link, nor after a disconnect', async () => {
  const { arm, reports } = open.box
  const live = ['Normal', 'HandGuide', 'Slowed down']
  const slowDown = () => reports.send(30307, 'INFO', 'Robot', 1, 50)
  await open.page.getByRole('navigation').getByText('Move').tap()
  arm.guideByHand(true)
  slowDown()
  for (const words of live) await text(words).waitFor()

  await whileCut(async () => {
    for (const words of [...live, 'power supply']) await isGone(words)
  })
  await text('HandGuide').waitFor()
  await text('Normal').waitFor()
  slowDown()
  await text('Slowed down').waitFor()

  open.box.clients.forceTakeOver({ deviceName: 'Other', appIp: '127.0.0.9' })
  for (const words of live) await isGone(words)
})
