/*
 * Tries the file manager and the question dialogs against a box that it starts itself on a free
 * address. The page offers its dialogs as a global object. A test calls one there, keeps the
 * promise, works the dialog by touch and then compares the answer with the files in the box. The
 * box and its files are shared by all the tests, so what one saves or deletes is there or gone for
 * the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { openPart, tapKeys } from '@test/helpers/browser'
import { doubleTap, fingerOn } from '@test/helpers/finger'
import { fileApi } from '@/shared/paths'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box
let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  box = await startBox({ address })
  open = await openPart('files', { host: address, query: `?box=${address}` })
  // The page sets this global itself, and the tests would fail if they called it sooner.
  await open.page.waitForFunction(() => globalThis.dialogs)
})
afterAll(async () => {
  await open.close()
  box.stop()
})

/**
 * Dialogs can stand on top of each other with buttons of the same name; the last one in the page
 * belongs to the newest.
 */
const press = (name: string) => open.page.getByRole('button', { name, exact: true }).last().tap()
const row = (name: string) => open.page.locator('.row', { hasText: name })
const type = (text: string) => tapKeys(open.page, ...text, 'confirm')

test('a program is saved in a new folder, opened from there and deleted, by touch alone', async () => {
  const { page } = open
  // Not awaited here: the promise settles when the dialog closes, and the taps that close it come
  // below.
  const saved = page.evaluate(() => dialogs.saveProgramAs())
  await doubleTap(page.getByRole('button', { name: 'New folder' }))
  // The last field is the one that asks for the new folder's name.
  await page.locator('.field').last().tap()
  await type('cells')
  await press('Yes')

  await row('cells').tap()
  await press('Open')
  await expect.poll(() => page.locator('bdi').textContent()).toBe('/cells/')
  await page.locator('footer .field').tap()
  await type('plan')
  await press('Confirm')
  expect(await saved).toBe(true)
  // The name was typed without an ending; the file gets .pro.
  expect(box.files.exists('/cells/plan.pro')).toBe(true)

  const opened = page.evaluate(() => dialogs.openProgram())
  // Nothing is picked yet, so there is nothing to confirm.
  expect(await page.getByRole('button', { name: 'Confirm' }).getAttribute('aria-disabled')).toBe(
    'true',
  )
  await row('cells').tap()
  await press('Open')
  await row('plan').tap()
  await press('Confirm')
  expect(await opened).toBe(true)
  expect(box.openProgram.file).toBe('/cells/plan.pro')

  void page.evaluate(() => dialogs.openProgram())
  await row('cells').tap()
  await press('Open')
  // From here on a tap on a row ticks it for Delete.
  await press('Batch')
  await row('plan').tap()
  // Keeps the parent folder's list from arriving, so that the time between two folders can be
  // looked at.
  const release = box.faults.hold('/api/file/file-list')
  await press('Parent')
  expect(await page.locator('.toolbar button:enabled').count()).toBe(0) // the old list is still shown
  release()
  await row('ask-first').waitFor()
  await press('Delete') // what was ticked lies in another folder
  await page.getByText('Please check/select the file to be deleted').waitFor()
  await press('OK')
  // A file and a folder are ticked together; the folder goes although plan still lies in it.
  await row('ask-first').tap()
  await row('cells').tap()
  await press('Delete')
  await press('OK')
  await expect.poll(() => row('cells').count()).toBe(0)
  const batch = page.getByRole('button', { name: 'Batch' })
  expect(await batch.getAttribute('aria-pressed')).toBe('false') // Rename and New folder work again
  expect(box.files.exists('/ask-first.pro')).toBe(false)
  await press('Cancel')
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
}, 60_000)

test('who does not wait for the box leaves the file manager, and a late answer saves nothing', async () => {
  const { page } = open
  const saved = page.evaluate(() => dialogs.saveProgramAs())
  await page.locator('footer .field').tap()
  await type('late')
  // The box is held at the question whether the file exists, which comes before the save. Cancel
  // answers false, and the late reply must not start the save after all.
  const release = box.faults.hold(fileApi.isExistFile)
  await press('Confirm')
  await press('Cancel') // works after 3 s
  expect(await saved).toBe(false)
  release()
  await page.waitForTimeout(500)
  expect(box.files.exists('/late.pro')).toBe(false)
})

test('a question is answered by its buttons, by a tap beside it or by its count-down', async () => {
  const { page } = open
  const isPopup = () => page.evaluate(() => dialogs.state.data.globalPopupVisible)
  const ask = (question: object) =>
    page.evaluate(
      (more) => dialogs.ask({ text: 'Go on?', buttons: { no: 'No', yes: 'Yes' }, ...more }),
      question,
    )
  // A trial tap waits until the button could be tapped but does not tap it, so the question is
  // ready and still open.
  const shown = () => page.getByRole('dialog').getByRole('button').first().tap({ trial: true })
  const tapBeside = () => page.touchscreen.tap(20, 20)

  const free = ask({})
  await shown()
  expect(await isPopup()).toBe(true)
  await tapBeside()
  // A tap beside a question closes it with no answer, which is told apart from the answer no.
  expect(await free).toBeUndefined()
  expect(await isPopup()).toBe(false)

  const bound = ask({ canClose: false })
  await shown()
  // With canClose off, neither the tap nor Escape ends the question, so No is still there to be
  // pressed.
  await tapBeside()
  await page.keyboard.press('Escape')
  await press('No')
  expect(await bound).toBe('no')

  const counting = ask({ countdown: { no: 2 } })
  await page.getByRole('button', { name: 'No(2s)' }).waitFor()
  // While it counts, a tap beside it does not close it; the count goes on to 1 and then gives its
  // own answer.
  await tapBeside()
  await page.getByRole('button', { name: 'No(1s)' }).waitFor()
  expect(await counting).toBe('no')
})

test('a double tap on a button that closes its dialog reaches nothing below but STOP', async () => {
  const { page } = open
  const reached = await page.evaluateHandle(() => {
    const events: string[] = []
    document.addEventListener('click', () => events.push('click'))
    return events
  })
  // Gives the number of clicks that reached the document: the first tap's own click, and the
  // second's if it was let through. The list is emptied for the next round.
  async function tapYesTwice() {
    const answer = page.evaluate(() => dialogs.ask({ text: 'Go?', buttons: { yes: 'Yes' } }))
    await expect.poll(() => page.getByRole('button', { name: 'Yes' }).isEnabled()).toBe(true)
    await doubleTap(page.getByRole('button', { name: 'Yes' }), () =>
      expect.poll(() => page.getByRole('dialog').count()).toBe(0),
    )
    expect(await answer).toBe('yes')
    return reached.evaluate((events) => events.splice(0).length)
  }
  expect(await tapYesTwice()).toBe(1)
  await page.evaluate(() => {
    // This button carries data-stops and covers the page, so the second tap lands on it once the
    // dialog is gone. Such a button is let through, which makes 2 clicks instead of 1.
    const stop = document.body.appendChild(document.createElement('button'))
    stop.dataset.stops = ''
    stop.style.cssText = 'position: fixed; inset: 0'
  })
  expect(await tapYesTwice()).toBe(2)
})

test('a question that comes by itself is not answered by a tap that was under way, nor by a key pressed again', async () => {
  const { page } = open
  await page.evaluate(() => {
    const ask = () => void dialogs.ask({ text: 'Go?', buttons: { yes: 'Yes' } })
    // Plays a tap on Yes at a set moment, which a real tap from the test could not hit closely
    // enough.
    function tapYes() {
      const yes = document.querySelector('[role=dialog] footer button')!
      for (const name of ['pointerdown', 'pointerup', 'click'])
        yes.dispatchEvent(new PointerEvent(name, { bubbles: true, detail: 1 }))
    }
    const addButton = (name: string, left: number) => {
      const button = document.body.appendChild(document.createElement('button'))
      button.textContent = name
      button.style.cssText = `position: fixed; inset: 0 auto auto ${left}px`
      return button
    }
    // Here the user's own tap opens the question, so a Yes 50 ms later is meant and has to count.
    addButton('Ask', 0).onclick = () => (ask(), setTimeout(tapYes, 50))
    // The question comes 100 ms after the finger went down, while it is still held. The Yes 50 ms
    // after it lifts belongs to the old tap and has to be ignored.
    addButton('Hold', 200).onpointerdown = () => {
      setTimeout(ask, 100)
      addEventListener('pointerup', () => setTimeout(tapYes, 50), { once: true })
    }
    // Nobody asked for this question, so the Yes after 50 ms is ignored as well.
    setTimeout(ask)
    setTimeout(tapYes, 50)
  })
  await page.waitForTimeout(200)
  // Finds its button only if the question is still open, which proves that the early tap did not
  // answer it.
  await press('Yes')
  const finger = await fingerOn(page)
  await finger.press(page.getByRole('button', { name: 'Hold' }))
  await page.waitForTimeout(800)
  await finger.lift()
  await page.waitForTimeout(200)
  await press('Yes')

  await press('Ask') // a tap has opened it
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
})
