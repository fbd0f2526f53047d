/*
 * Opens a robot view in a page and measures how often it redraws. The page must have its global
 * `view` before it is connected, and it is closed before its box stops. Counting wraps WebGL's
 * draw call inside the page and puts the original back afterwards.
 */
import type { Page } from 'playwright-core'
import { openBox, openPart } from './browser'
import { connect, until } from './links'

/** A robot view that is connected to a box of its own. */
export async function openView(pace: number) {
  const box = await openBox({ pace })
  const { address } = box.options
  const { page, close } = await openPart('robot3d', { host: address })
  await until(page, () => globalThis.view)
  await connect(page, address)
  await until(page, () => view.isComplete)
  return {
    box,
    page,
    async close() {
      await close()
      box.stop()
    },
  }
}

/** How often the view is drawn within so many ms. */
export const countFrames = (page: Page, ms: number) =>
  page.evaluate(async (ms) => {
    const { prototype } = WebGL2RenderingContext
    const { drawElements } = prototype
    let isDrawn = false
    prototype.drawElements = function (...args) {
      isDrawn = true
      drawElements.apply(this, args)
    }
    let frames = 0
    for (const end = performance.now() + ms; performance.now() < end;) {
      isDrawn = false
      await new Promise(requestAnimationFrame)
      // Several draw calls before one animation frame count once.
      if (isDrawn) frames++
    }
    prototype.drawElements = drawElements
    return frames
  }, ms)
