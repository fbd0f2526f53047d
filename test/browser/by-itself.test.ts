/*
 * Checks that a tap already on its way does nothing when a button, menu or banner appears under it
 * by itself. `tapAsItComes` plants an observer in the page that taps at the very moment of the
 * change; the test then causes the change, waits for the tap and looks at the state of the box or
 * the screen. Most tests go on to show that a later, deliberate tap does work. Every test gets a
 * page and a box of its own.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openPage } from '@test/helpers/browser'
import { openInstallationPage } from '@test/helpers/installation'
import { powerUp } from '@test/helpers/power'
import { main, openProgram, startProgram, wait } from '@test/helpers/programs'

// What comes by itself takes no tap that was meant for something else.

let open: Awaited<ReturnType<typeof openPage>>
const button = (name: string) => open.page.getByRole('button', { name, exact: true })

/**
 * Taps the next button of this name in the moment in which it comes, or in which `sign` does, as a finger does that was on
 * its way to something else. Gives what waits for that.
 */
async function tapAsItComes(name: string, sign = 'button') {
  // The promise is wrapped in an object because `evaluateHandle` would await a bare one and return
  // only after the tap. This way it returns once the observer is in place, and the caller can then
  // bring about the change.
  const tap = await open.page.evaluateHandle(
    ([name, sign]) => {
      const isDone = new Promise<void>((done) => {
        // Observer callbacks run right after the script that changed the page, before the browser
        // paints, so the tap comes earlier than any real finger could manage.
        const look = new MutationObserver(() => {
          // Compares only the beginning, and an `aria-label` goes before the text, so a button
          // with further words after the name is found too.
          const isIt = (one: Element) => (one.ariaLabel ?? one.textContent.trim()).startsWith(name)
          const button = [...document.querySelectorAll('button')].find(isIt)
          // Goes on looking until both the button and the sign are there. With the default sign
          // any button will do, so only the name counts.
          if (!button || !document.querySelector(sign)) return
          // Stops before tapping, since the tap itself changes the page and would set off another
          // one.
          look.disconnect()
          // Sends the events directly, because a tap by Playwright first waits for the button to
          // hold still. A `detail` of 1 marks a click by a pointer; one from the keyboard has 0.
          for (const event of ['pointerdown', 'pointerup', 'click'])
            button.dispatchEvent(new PointerEvent(event, { bubbles: true, detail: 1 }))
          done()
        })
        // Attributes are watched as well, for a button can get a new label or come with no change
        // to the list of elements.
        look.observe(document, { childList: true, subtree: true, attributes: true })
      })
      return { isDone }
    },
    [name, sign],
  )
  return () => tap.evaluate(({ isDone }) => isDone)
}

beforeEach(async () => {
  open = await openPage()
})
afterEach(() => open.close())

test('a collision moves no key and no output, and its question covers none', async () => {
  const { page, box } = open
  const alarm = page.getByRole('dialog')
  // Gives the corner of each target and whether a finger at its centre would meet it. A centre
  // covered by something else, or outside the window, counts as not free.
  const placesOf = (targets: string) =>
    page.locator(targets).evaluateAll((all) =>
      all.map((one) => {
        const { x, y, width, height } = one.getBoundingClientRect()
        const hit = document.elementFromPoint(x + width / 2, y + height / 2)
        return { x, y, isFree: one.contains(hit) }
      }),
    )
  await powerUp(box)
  for (const [screen, targets] of [
    ['Move', '.jog-button'],
    ['I/O', 'main button'],
  ]) {
    await page.locator('aside').getByText(screen, { exact: true }).tap()
    await page.waitForTimeout(4000) // its parts have found their places, and its hint is closed
    const before = await placesOf(targets)
    // Guards against a selector that finds nothing, as two empty lists would be equal.
    expect(before.length).toBeGreaterThan(20)
    box.arm.collide()
    await alarm.waitFor()
    await page.getByText('Please unlock protective stop').waitFor()
    const during = await placesOf(targets)
    // Jog buttons must keep their place and stay uncovered. On the I/O screen only the height of
    // the buttons is compared.
    if (screen === 'Move') expect(during).toEqual(before)
    else expect(during.map(({ y }) => y)).toEqual(before.map(({ y }) => y))
    await alarm.getByRole('button').last().tap()
    await alarm.waitFor({ state: 'hidden' })
  }
})

test('who taps Pause just as the program pauses by itself does not let it go on', async () => {
  const { page, box } = open
  await powerUp(box)
  openProgram(box, main(wait(5000)))
  // A rejection of `ended` that nobody catches would count as an error of the test run.
  startProgram(box).ended.catch(() => {})
  await button('Pause').waitFor()
  // Has to be in place before the box pauses, or the button could come unobserved.
  const untilTapped = await tapAsItComes('Resume')
  box.program.pause()
  await untilTapped()
  // Gives a wrongly accepted tap time to reach the box; without the pause the check could pass too
  // early.
  await page.waitForTimeout(500)
  expect(box.program.state).toBe('Paused')
  await button('Resume').tap()
  await expect.poll(() => box.program.state).toBe('Running')
})

test('a program stays paused while Pause is tapped again and again, until the finger has rested', async () => {
  const { box } = open
  await powerUp(box)
  openProgram(box, main(wait(5000)))
  startProgram(box).ended.catch(() => {})
  await button('Pause').waitFor()
  const states: string[] = []
  // Notes every state on the way, as the final one alone would not show that the program ran on
  // briefly between two taps.
  box.program.on('state', (state) => states.push(state))
  // All five taps go to the same element, whatever its label has become meanwhile. They are 700 ms
  // apart, so each falls before the finger has rested long enough.
  await button('Pause').evaluate(async (pause) => {
    for (let taps = 0; taps < 5; taps++) {
      for (const event of ['pointerdown', 'pointerup', 'click'])
        pause.dispatchEvent(new PointerEvent(event, { bubbles: true, detail: 1 }))
      await new Promise((next) => setTimeout(next, 700))
    }
  })
  expect([box.program.state, states.includes('Running')]).toEqual(['Paused', false])
  await button('Resume').tap()
  await expect.poll(() => box.program.state).toBe('Running')
})

test('who taps Continue until the arm has power does not turn it off again', async () => {
  const { page, box } = open
  await button('Power on').tap()
  const untilTapped = await tapAsItComes('Power Off')
  await button('Continue').tap()
  await untilTapped()
  await page.waitForTimeout(500)
  expect(box.arm.power.mode).toBe('Idle')
})

test('a menu that opens late starts no program under a finger that was on its way', async () => {
  const { page, box } = open
  await powerUp(box)
  openProgram(box, main(wait(5000)))
  // Delays the answer by 600 ms, so the menu opens well after the tap on "Play".
  box.faults.calls['/api/program-v2/completion-status'] = { delay: 600 }
  const untilTapped = await tapAsItComes('Play from beginning')
  await button('Play').tap()
  await untilTapped()
  await page.waitForTimeout(500)
  // The item is still there, so the early tap neither chose it nor closed the menu.
  expect(await page.getByText('Play from beginning').count()).toBe(1)
  await page.getByText('Play from beginning').tap()
  await expect.poll(() => box.program.state).toBe('Running')
})

test('a tap that was under way when the banner of a stop moves the screen meets nothing else', async () => {
  const { page, box } = open
  await button('Document').waitFor()
  // The button is on the screen all along; what is awaited here is the alert, whose banner shifts
  // it.
  const untilTapped = await tapAsItComes('Document', '[role=alert]')
  box.switches.emergencyStop()
  await untilTapped()
  await page.waitForTimeout(500)
  expect(await page.getByRole('dialog').count()).toBe(0)
  await button('Document').tap()
  await page.getByRole('dialog').waitFor()
})

// The exception to the rule: switching off the power must work even in the moment in which the
// banner comes.
test('but an arm that has power is turned off by it', async () => {
  const { page, box } = open
  await powerUp(box)
  await page.getByRole('banner').getByText('Running').waitFor()
  const untilTapped = await tapAsItComes('Power Off', '[role=alert]')
  box.arm.collide()
  await untilTapped()
  await expect.poll(() => box.arm.power.mode).toBe('PowerOff')
})

test('a dialog of the screen, which that banner does not move, takes a tap meanwhile', async () => {
  const { page, box } = open
  await openInstallationPage(open, 'Payload')
  await button('Measure').tap()
  await page.getByRole('dialog').waitFor()
  // The same early tap as before, but on a button inside a dialog, where it has to count.
  const untilTapped = await tapAsItComes('Cancel', '[role=alert]')
  box.switches.emergencyStop()
  await untilTapped()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
})

test('neither a question nor a lost link lies over Pause and Stop', async () => {
  const { page, box } = open
  await powerUp(box)
  openProgram(box, main(wait(5000)))
  startProgram(box).ended.catch(() => {})
  await page.locator('aside').getByText('Program', { exact: true }).tap()
  box.switches.requestTakeOver({ deviceName: 'Tablet 2', appIp: '10.0.0.7', uuid: '1' } as never)
  await page.getByText('Agree and disconnect').waitFor()
  // Playwright taps only what nothing else covers, so this tap is itself the proof that the
  // question leaves "Pause" free.
  await button('Pause').tap()
  await expect.poll(() => box.program.state).toBe('Paused')
  await page.getByRole('dialog').getByRole('button').first().tap()

  box.cut('sdk')
  await page.getByRole('banner').getByText('NoController').waitFor()
  // Tapped while the link is cut. The stop can reach the program only after the link is open
  // again, hence the longer time limit below.
  await button('Stop').tap()
  await box.open('sdk')
  await expect.poll(() => box.program.state, { timeout: 10_000 }).toBe('Stopped')
})
