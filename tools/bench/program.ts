/*
 * Puts a very long program into the box and measures opening, scrolling, running and editing it,
 * once per side of the program screen. A single opened page carries a side through these steps in
 * that order: the later ones work on the program that the last opening has loaded, and the run is
 * aborted before the edits start. The two sides are then merged figure by figure, keeping the
 * slower time, the higher busy share and the lower frame rate.
 */
import type { Locator } from 'playwright-core'
import { openPage } from '@test/helpers/browser'
import { powerUp } from '@test/helpers/power'
import { programScreen, SIDES, type ProgramScreen, type Side } from '@test/helpers/program'
import { main, move, node, point, programOf, wait } from '../../box/examples/build'
import { median } from '../median'
import { busyShare } from '../metrics'

const FOLDERS = 1000 // of ten nodes
const ONLY_WAITS = 40 // the folders that the run gets to
const OPENINGS = 3
const EDITS = 5
const SCROLL = { time: 3000, speed: 2 } // ms, px/ms
const RUN_TIME = 15_000 // ms

/** The program screen with 10,000 nodes: the worse of a tree and a document. */
export default async function program() {
  const sides = [await measure('tree'), await measure('document')]
  // Picks one figure from both sides, so a single result may mix them: the opening time of one and
  // the frame rate of the other.
  const each = (figure: keyof (typeof sides)[number]) => sides.map((side) => side[figure])
  return [
    { name: 'program-open', value: Math.max(...each('open')), unit: 'ms' },
    { name: 'program-edit', value: Math.max(...each('edit')), unit: 'ms' },
    { name: 'program-scroll-fps', value: Math.min(...each('fps')), unit: 'fps' },
    { name: 'program-run-share', value: Math.max(...each('share')), unit: '%' },
  ]
}

/**
 * The first 40 folders hold nine waits of 0.1 s, together 36 s. That outlasts the 3 s pause and
 * the 15 s of measuring in the run, which therefore does not get to a Move. A folder with its nine
 * waits makes ten nodes.
 */
function longProgram() {
  const place = point('', 0.45, 0, 0.4)
  const folders = Array.from({ length: FOLDERS }, (_, count) => {
    const last =
      count < ONLY_WAITS
        ? [wait(0.1), wait(0.1), wait(0.1)]
        : [node('Comment', { content: 'Next part' }), move({ ...place, name: `Place_${count}` })]
    // The six places share one wait object, which does no harm because the program is turned into
    // JSON text.
    return node('Folder', { folder_name: `Part ${count}` }, ...Array(6).fill(wait(0.1)), ...last)
  })
  return JSON.stringify(programOf(main(...folders)))
}

async function measure(side: Side) {
  const opened = await openPage({ ...SIDES[side], pace: 1 })
  const screen = programScreen(opened)
  opened.box.files.writeWithFolders('/a-long-one.pro', longProgram())
  await powerUp(opened.box)
  await screen.open()

  const openings: number[] = []
  for (let turn = 0; turn < OPENINGS; turn++) openings.push(await open(screen))
  const fps = await scroll(screen)
  const share = await run(screen)
  const edits = await edit(screen)
  await opened.close()
  return { open: median(openings), edit: median(edits), fps, share }
}

/** Clicks, and gives the moments of that and of the frame that has the row, or no longer has it. */
const untilDrawn = (button: Locator, title: string, isThere = true) =>
  button.evaluate(
    async (element: HTMLElement, [row, wanted]) => {
      await new Promise(requestAnimationFrame)
      const clicked = performance.now()
      element.click()
      // The double negation turns the found row into true or false, so that one loop can wait for
      // its coming as well as its going.
      while (!!document.querySelector(row) !== wanted) await new Promise(requestAnimationFrame)
      // The row is found before its frame is painted; a timeout set there lets the frame go first.
      await new Promise((drawn) => setTimeout(drawn))
      return { clicked, drawn: performance.now() }
    },
    [`[role=treeitem][aria-label="${title}"]`, isThere] as const,
  )

/**
 * Counts from the start of the load request, not from the click on Confirm, until the first
 * folder's row is drawn.
 */
async function open(screen: ProgramScreen) {
  const { page } = screen
  const dialog = page.getByRole('dialog')
  // An empty program takes the rows of the last opening away. Otherwise 'Part 0' would already be
  // there and the wait would end at once.
  await screen.newProgram()
  await screen.fileMenu('Open', 'Control cabinet files')
  await dialog.getByText('a-long-one').tap()
  // Drops the entries of earlier loads, so that the one found below belongs to this opening.
  await page.evaluate(() => performance.clearResourceTimings())
  const { drawn } = await untilDrawn(
    dialog.getByRole('button', { name: 'Confirm', exact: true }),
    'Part 0',
  )
  const asked = await page.evaluate(
    () =>
      performance.getEntriesByType('resource').findLast(({ name }) => name.endsWith('/load'))!
        .startTime,
  )
  await dialog.waitFor({ state: 'hidden' })
  return drawn - asked
}

/**
 * The position follows the clock and not the frame count, so slow drawing skips further instead of
 * scrolling less: about 6000 px in 3 s either way. 180 frames in 3000 ms give 60.
 */
const scroll = ({ page }: ProgramScreen) =>
  page.getByRole('tree').evaluate(async (tree, { time, speed }) => {
    const start = await new Promise(requestAnimationFrame)
    let [frames, now] = [0, start]
    for (; now - start < time; frames++) {
      tree.scrollTop = (now - start) * speed
      now = await new Promise(requestAnimationFrame)
    }
    // Back to the top, where the edits look for 'Part 0'.
    tree.scrollTop = 0
    return (1000 * frames) / (now - start)
  }, SCROLL)

async function run(screen: ProgramScreen) {
  const { page, box } = screen
  await screen.play()
  await page.locator('[aria-current=step]').first().waitFor()
  await page.waitForTimeout(3000) // Play saves the program
  const share = await busyShare(await page.context().newCDPSession(page), RUN_TIME)
  // A program that ended during the measurement would make the share look too low, so the bench
  // fails instead.
  if (box.program.state !== 'Running') throw new Error('The program has ended too soon')
  box.program.abort()
  await screen.button('Follow the running node').waitFor({ state: 'detached' })
  return share
}

async function edit(screen: ProgramScreen) {
  await screen.select('Part 0')
  await screen.button('Edit').tap()
  // Adds a Halt, deletes it, undoes the deletion and undoes the adding. The program is then as
  // before, so the next turn again starts without a Halt row; five turns give twenty times.
  const round = [
    [screen.tile('Halt'), true],
    [screen.button('Delete'), false],
    [screen.button('Undo'), true],
    [screen.button('Undo'), false],
  ] as const
  const times: number[] = []
  for (let turn = 0; turn < EDITS; turn++) {
    for (const [button, isThere] of round) {
      await screen.page.waitForTimeout(600) // a quicker second tap is dropped
      const { clicked, drawn } = await untilDrawn(button, 'Halt', isThere)
      times.push(drawn - clicked)
    }
  }
  return times
}
