/*
 * Runs programs through the page's buttons, or through a host's orders, and reads the outcome from
 * the box itself. All tests share one page and one box. The arm is powered up once, and before
 * each test whatever program is left is aborted, so a test may end with one running. Other
 * changes, such as the speed or the address of the page, carry over to the next test.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPage } from '@test/helpers/browser'
import { askPage, openHost } from '@test/helpers/host'
import { fileMenu, openInstallationPage } from '@test/helpers/installation'
import { expr, main, node, openProgram } from '@test/helpers/programs'

let open: Awaited<ReturnType<typeof openPage>>
const box = () => open.box
const button = (name: string) => open.page.getByRole('button', { name, exact: true })
const see = (text: string) => open.page.getByText(text).first().waitFor()
/**
 * The box follows a tap with some delay, so its state is polled rather than read once.
 */
const becomes = <T>(read: () => T, wanted: T) => expect.poll(read).toBe(wanted)
const runState = (wanted: string) => becomes(() => box().program.state, wanted)

/** What the page keeps for its next load, as if it were left now. */
const stored = () =>
  open.page.evaluate(() => {
    // The page writes its store when it is left, so the event is sent without leaving. The copy is
    // removed after reading, and each poll gets a fresh one.
    dispatchEvent(new Event('beforeunload'))
    const { data } = JSON.parse(sessionStorage.store)
    sessionStorage.removeItem('store')
    return data as { runLineNumberNow: number }
  })

async function play(program: string) {
  box().openProgram.load(`/${program}.pro`)
  await button('Play').tap()
  await open.page.getByText('Play from beginning').tap()
  await runState('Running')
}

beforeAll(async () => {
  open = await openPage({ pace: 4 })
  await open.page.locator('aside').waitFor()
  const { power } = box().arm
  power.on()
  // Asks again every 20 ms for as long as start returns something other than zero.
  while (power.start()) await wait(20)
  await see('Running')
})
afterAll(() => open.close())
beforeEach(async () => {
  box().program.abort()
  await runState('Stopped')
})

test('a program is paused, stepped, resumed and stopped, and the page knows its line', async () => {
  await play('pick-and-place')
  const lineInPage = async () => (await stored()).runLineNumberNow
  await expect.poll(lineInPage).toBeGreaterThan(4)

  await button('Pause').tap()
  await button('Resume').waitFor()
  const { line } = box().program
  // These taps come right after Pause, when the button under the finger has just changed its name.
  // They must neither resume nor step; force skips Playwright's own wait until the button can be
  // tapped.
  for (const name of ['Resume', 'Step']) await button(name).tap({ force: true }) // who taps Pause on and on
  // That nothing happens can't be polled for, as the first look would pass. The taps get 300 ms to
  // do harm.
  await wait(300)
  expect(box().program).toMatchObject({ state: 'Paused', line })
  await button('Step').tap()
  // A step moves on to another line and then pauses by itself.
  await expect.poll(() => box().program.line).not.toBe(line)
  await runState('Paused')

  await button('Resume').tap()
  await runState('Running')
  await button('Stop').tap()
  await runState('Stopped')
  await button('Play').waitFor()
})

test('the knob, released half a bar to the left of 100, sets 51 %', async () => {
  await button('Speed').tap()
  const bar = (await open.page.getByRole('slider').boundingBox())!
  const { mouse } = open.page
  const y = bar.y + bar.height / 2
  await mouse.move(bar.x + bar.width, y)
  await mouse.down()
  await mouse.move(bar.x + bar.width / 2, y, { steps: 5 })
  await mouse.up()
  await becomes(() => box().arm.motion.speedFraction, 0.51)
  await expect.poll(() => button('Speed').textContent()).toContain('51%')
  // The box is shared, so the next programs get full speed back.
  box().arm.motion.speedFraction = 1
  await open.page.keyboard.press('Escape')
})

test('a program that begins while the operator must wait for the box can be stopped', async () => {
  await openInstallationPage(open, 'TCP')
  // The save stays unanswered until release is called, which keeps its dialog open. Meanwhile the
  // program starts in the box, not by a tap, and Stop must still be within reach.
  const release = box().faults.hold('/api/file/save')
  await fileMenu(open.page, 'Save')
  await see('File save')
  box().program.start('while true do sleep(0.1) end')
  await button('Stop').tap()
  await runState('Stopped')
  release()
  await open.page.getByRole('dialog').waitFor({ state: 'detached' })
})

test('a question waits for its answer, also after a reload', async () => {
  await play('ask-first')
  await see('Is the cell empty?')
  // The program goes on waiting in the box, and the page has to show the same question after the
  // load.
  await open.page.reload()
  await button('Continue').tap()

  await see('How many parts?')
  await wait(300)
  // The variable stays unset until the operator confirms, so the question isn't answered by itself
  // with some default.
  expect(box().program.variables.get('parts')).toBeUndefined()
  await open.page.locator('.number-field').tap()
  await button('2').tap()
  await button('confirm').tap()
  await button('OK').tap()
  await expect.poll(() => box().program.variables.get('parts')?.value).toBeTypeOf('number')
})

test('a script error names its node and shows the line that failed', async () => {
  openProgram(box(), main(node('Script', { expression: expr('nonsense("a")') })))
  await button('Play').tap()
  await open.page.getByText('Play from beginning').tap()
  await see('An error occurred in the running program')
  await see('nonsense("a")')
  await open.page.getByText('Advanced view(script)').tap()
  // The text of the line number, 5, and that of the script line run together here.
  expect(await open.page.locator('code.failed').textContent()).toBe('5nonsense("a")')
  await button('OK').tap()
})

// The case that goes to about:blank must come last, because it leaves no page with buttons. The
// test after it opens its own.
test.each<[string, () => unknown]>([
  ['screen', () => open.page.getByRole('navigation').getByText('Home').tap()],
  ['page', () => open.page.goto('about:blank')],
])(
  'after a collision the arm can be driven off, and leaving the %s protects it',
  async (_, leave) => {
    box().arm.collide()
    await button('Manual Release').tap()
    // Manual Release switches the collision detection off, level 0, so that the arm can be moved
    // away. Either way of leaving has to bring level 3 back.
    await becomes(() => box().arm.collisionLevel, 0)
    await expect.poll(() => open.page.url()).toContain('#/move')
    await leave()
    await becomes(() => box().arm.collisionLevel, 3)
  },
)

test('a host that has the buttons itself commands the program', async () => {
  await open.page.goto('about:blank') // lets go of the box
  box().openProgram.load('/pick-and-place.pro')
  const page = await openHost(open, { htmlSource: 'steering' })
  const order = (action: string) => askPage(page, 'controlProgram', { action })
  const isReady = () => askPage(page, 'checkProgramDefined', { isCheckPowerOn: 0 })
  await expect.poll(isReady).toEqual({ result: true })

  await order('Pause') // nothing runs that could be paused
  expect(box().program.state).toBe('Stopped')
  await order('Play')
  await runState('Running')
  // Resume has no effect on a running program, just as Pause had none on a stopped one.
  await order('Resume')
  expect(box().program.state).toBe('Running')
  // The page takes an order once it has heard of the state to which that belongs.
  const stateAfter = (action: string) => () => order(action).then(() => box().program.state)
  // Each poll sends the order anew, so one that came too early is simply repeated until the state
  // fits.
  await expect.poll(stateAfter('Pause')).toBe('Paused')
  await expect.poll(stateAfter('Resume')).toBe('Running')
  await order('Stop')
  await runState('Stopped')

  box().operating.link(true)
  await expect.poll(isReady).toEqual({ result: false })
  await order('Play')
  box().operating.link(false)
  await expect.poll(isReady).toEqual({ result: true })
  // The Play sent while the page wasn't ready is dropped, not kept for later: the program is still
  // stopped once it is ready again.
  expect(box().program.state).toBe('Stopped')
  await page.close()
})
