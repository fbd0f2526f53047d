import { countFrames, openView } from '@test/helpers/robot-view'
import { move, until } from '@test/helpers/links'
import { fillWithShapes } from '@test/helpers/safety-shapes'

const SECONDS = 5

/** How often the robot view is drawn in a second: while the arm moves, and while all stands still. */
export default async function robot() {
  const { box, page, close } = await openView(1)
  fillWithShapes(box)
  await page.evaluate(async () => {
    Object.assign(view.inputs, { showMachineBtn: true, showModelBtn: true })
    await view.showShapes()
  })
  const rate = async () => (await countFrames(page, SECONDS * 1000)) / SECONDS

  await move(page, box)
  const moving = await rate()
  await box.arm.stop()
  await until(page, () => links.state.data.actual_TCP_speed === 0)
  await page.waitForTimeout(1000)
  const still = await rate()
  await close()
  return [
    { name: 'robot-fps', value: moving, unit: 'fps' },
    { name: 'robot-still-fps', value: still, unit: 'fps' },
  ]
}
