/*
 * Cuts the links between the page and a simulated box, lets something happen on the box meanwhile,
 * and checks what the page shows during the cut and after it. Most tests share one page with a
 * powered arm and go through `whileCut`, so each has to leave no program running and the link
 * open. The last one brings its own page and a second box.
 */
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { openBox, openPage, untilConnected } from '@test/helpers/browser'
import { powerUp } from '@test/helpers/power'

let open: Awaited<ReturnType<typeof openPage>>
const text = (words: string) => open.page.getByText(words).first()
/**
 * Waiting for `hidden` is also met when the element has left the document.
 */
const isGone = (words: string) => text(words).waitFor({ state: 'hidden' })
const runState = (wanted: string) => expect.poll(() => open.box.program.state).toBe(wanted)

beforeAll(async () => {
  open = await openPage()
  await powerUp(open.box)
  await text('Running').waitFor()
})
afterAll(() => open.close())

/**
 * The page must have noticed the cut before anything happens; otherwise the event could still seem
 * to belong to a live link. The link comes back only when `happen` is done.
 */
async function whileCut(happen: () => Promise<unknown>) {
  open.box.cut('sdk')
  await text('NoController').waitFor()
  await happen()
  await open.box.open('sdk')
}

test('a question that came while the link was cut is asked, and goes with its program', async () => {
  await whileCut(async () => {
    // Two questions in a row: the first is answered by hand, the second is left open to see it go
    // when the program is aborted.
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
  // The box keeps the error until a client has heard it, and must have let go of it by now.
  await expect.poll(() => open.box.reports.unheardError).toBeUndefined()
  await open.page.getByRole('button', { name: 'OK' }).tap()
})

test('a collision during a cut is told with the link, and the program can be paused until then', async () => {
  const { arm, program } = open.box
  const button = (name: string) => open.page.getByRole('button', { name, exact: true })
  // Runs until it is aborted, so the program is still there for the whole cut.
  program.start('while true do setLabel(2, "Wait") sleep(0.1) end')
  await button('Pause').waitFor()
  await whileCut(async () => {
    expect(await button('Pause').isEnabled()).toBe(true)
    arm.collide()
  })
  await button('Collision Release').tap()
  await expect.poll(() => arm.power.safety).toBe('Normal')
  program.abort()
  await runState('Stopped')
})

test('without the link nothing shows as live but the way to end guiding, nor that after a disconnect', async () => {
  const { arm, clients, reports } = open.box
  const slowDown = () => reports.send(30307, 'INFO', 'Robot', 1, 50)
  // Counts the live states in the header and the side bar together: three at first, one during the
  // cut, two after it.
  const live = open.page.locator('header, aside').getByText(/Normal|HandGuide|Slowed down/)
  const shows = (count: number) => expect.poll(() => live.count()).toBe(count)
  await open.page.getByRole('navigation').getByText('Move').tap()
  arm.guideByHand(true)
  slowDown()
  await shows(3)

  await whileCut(async () => {
    await shows(1)
    expect(await text('power supply').count()).toBe(0)
  })
  await shows(2) // asked anew: the arm is still guided, and no longer slowed down
  slowDown()
  await shows(3)

  // Another client takes over, and then even the last of these states must go.
  clients.forceTakeOver({ deviceName: 'Other', appIp: '127.0.0.9' })
  await shows(0)
})

test('the files of one control box do not stay open over the next one', async () => {
  const { page, box, close } = await openPage()
  const next = await openBox()
  onTestFinished(() => void next.stop())
  onTestFinished(close)
  // Two dialogs, the file and the question about its deletion, are left open on purpose.
  const dialog = (text: string) => page.getByRole('dialog').filter({ hasText: text })
  const press = (text: string, name: string) =>
    dialog(text).getByRole('button', { name, exact: true }).tap()
  box.files.write('/only-here.pro', '{}')
  await page.getByRole('button', { name: 'Document' }).tap()
  await page.getByText('only-here.pro').tap()
  await press('File name', 'Delete')
  await dialog('Are you sure').waitFor()

  // All three links are cut, so the page has nothing left to hold on to and offers to reconnect.
  for (const link of ['http', 'socket', 'sdk'] as const) box.cut(link)
  // Puts the second box's address where the dialog for entering an address finds it.
  await page.evaluate((ip) => (localStorage.prveInputControlBoxIp = ip), next.options.address)
  await press('reconnecting', 'Cancel')
  await press('Enter IP address', 'Connect')
  await untilConnected(page)
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
})
