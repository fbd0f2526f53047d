/*
 * Tells by the hash of a canvas screenshot whether the drawn arm has changed, stayed as it was or
 * come back. The page is opened once and its state runs on: the first test switches the model on,
 * and the later ones rely on it still being shown. A test that expects a change or a return takes
 * its own reference picture first, since the arm may rest somewhere else by then.
 */
import { createHash } from 'node:crypto'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { move } from '@test/helpers/links'
import { countFrames, openView } from '@test/helpers/robot-view'

let open: Awaited<ReturnType<typeof openView>>

beforeAll(async () => {
  open = await openView(10)
})
afterAll(() => open.close())

/** What the view shows once nothing moves any more. */
async function picture() {
  await expect.poll(() => countFrames(open.page, 300)).toBe(0)
  const image = await open.page.locator('canvas').screenshot()
  return createHash('sha1').update(image).digest('hex')
}

test('the arm is drawn, and looks the same in a view that comes again', async () => {
  const { page } = open
  const empty = await picture()
  await page.evaluate(() => void (view.inputs.showModelBtn = true))
  const before = await picture()
  expect(before).not.toBe(empty)

  // Once the arm has moved, a view may be off by what can't be seen, and a new one isn't.
  await page.evaluate(() => void (view.isThere.value = false))
  // Without this wait the flag could be true again before the canvas was gone, and the old view
  // would be compared with itself.
  await page.locator('canvas').waitFor({ state: 'detached' })
  await page.evaluate(() => void (view.isThere.value = true))
  await expect.poll(picture).toBe(before)
})

test('the arm follows the real one and rests with it', async () => {
  const { page, box } = open
  const before = await picture()
  await move(page, box)
  let frames = 0
  // The frames are added up over the polls, so a slow machine needs more rounds but still passes
  // at the sixth frame.
  await expect.poll(async () => (frames += await countFrames(page, 500))).toBeGreaterThan(5)
  // A picture needs a view at rest, so the arm is stopped first.
  await box.arm.stop()
  expect(await picture()).not.toBe(before)
})

test('a finger leads the eye round the arm, and the frame of the view with it', async () => {
  const { page } = open
  const drag = async () => {
    await page.mouse.move(500, 300)
    await page.mouse.down()
    await page.mouse.move(300, 300, { steps: 4 })
    await page.mouse.up()
  }
  const angle = () => page.evaluate(() => view.frame![5])
  expect(await angle()).toBe(0)
  await drag()
  const turned = await angle()
  expect(turned).toBeGreaterThan(0.5)

  await page.evaluate(() => void (view.inputs.feature = 'Tool'))
  await drag()
  // The second drag is made under 'Tool'. Back in 'View' the angle reads 0 again, so neither drag
  // has left a turn behind.
  await page.evaluate(() => void (view.inputs.feature = 'View'))
  expect(await angle()).toBe(0)
})

test('a picture shows the arm in another posture, and the screen nothing of it', async () => {
  const { page } = open
  const before = await picture()
  const take = (joints: number[]) =>
    page.evaluate(
      (joints) =>
        new Promise<string>((onPicture) => view.emit('printscreen', { joints, onPicture })),
      joints,
    )
  const upright = await take([0, 0, 0, 0, 0, 0])
  expect(upright).toMatch(/^data:image\/jpeg/)
  expect(await take([0, 1, 0, 0, 0, 0])).not.toBe(upright)
  // The second upright picture equals the first, so the posture taken in between doesn't stick.
  expect(await take([0, 0, 0, 0, 0, 0])).toBe(upright)
  expect(await picture()).toBe(before)
})

test('an arm without a description leaves a notice and no other arm', async () => {
  const { page } = open
  const before = await picture()
  const load = (url: string) =>
    page.evaluate((url) => {
      links.dispatch('data/modelUrl', url)
      view.emit('reloadScene')
    }, url)
  // The url is read before the first load replaces it, because the last load needs it again.
  const url = await page.evaluate(() => links.state.data.modelUrl)
  await load(`${url}.missing`)
  await page.getByText('Warning, Cannot find robot model of VR5').waitFor()
  expect(await picture()).not.toBe(before)
  expect(await page.evaluate(() => view.isComplete)).toBe(false)
  await load(url)
  await expect.poll(picture).toBe(before)
})
