import { afterAll, afterEach, beforeAll, beforeEach, describe } from 'vitest'
import type { BoxOptions } from '../../box/box'
import { openPage } from './browser'
import { powerUp } from './power'
import { programScreen, SIDES, type ProgramScreen, type Side } from './program'

/**
 * Runs these tests on a tree and on a document. Each side has one browser and one box with a powered arm; each test
 * begins at the program screen with a new program. `screen` is ready when a test runs.
 */
export function onBothSides(
  tests: (screen: ProgramScreen, side: Side) => void,
  options: Partial<BoxOptions> | ((side: Side) => Partial<BoxOptions>) = {},
) {
  describe.each(Object.keys(SIDES) as Side[])('in a %s', (side) => {
    const screen = {} as ProgramScreen
    let open: Awaited<ReturnType<typeof openPage>>

    async function begin() {
      const own = typeof options === 'function' ? options(side) : options
      open = await openPage({ ...SIDES[side], ...own })
      open.page.setDefaultTimeout(15_000)
      Object.assign(screen, programScreen(open))
      await powerUp(open.box)
    }

    beforeAll(begin)
    afterAll(() => open.close())
    beforeEach(async () => {
      open.box.program.abort()
      await screen.untilRunState('Stopped')
      await screen.open()
      await screen.newProgram()
    })
    // What a failed test has left open must not fail the next.
    afterEach(async ({ task }) => {
      if (task.result?.state !== 'fail') return
      await open.close()
      await begin()
    })
    tests(screen, side)
  })
}
