import { setTimeout as wait } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import type { Box } from '../../box/box'
import { programOf, type Plan } from '../../box/examples/build'
import { tapKeys } from './browser'

// The program screen, in English.

/** Start options of a box that holds its program as a tree, and of one that leaves it to the page. */
export const SIDES = { tree: {}, document: { interfaceVersion: '1.32.0' } }
export type Side = keyof typeof SIDES

/** The large button of the sidebar, by the state of the program. */
const MAIN_BUTTON = { Stopped: 'Play', Running: 'Pause', Paused: 'Resume' }

type Operation =
  | 'Suppress'
  | 'Unsuppress'
  | 'Move up'
  | 'Move down'
  | 'Cut'
  | 'Copy'
  | 'Paste'
  | 'Delete'
  | 'Undo'
  | 'Redo'

async function until(what: string, isSo: () => Promise<boolean> | boolean) {
  for (const end = Date.now() + 15_000; !(await isSo()); await wait(20))
    if (Date.now() > end) throw new Error(`Waited in vain for ${what}`)
}

/** An operator at the program screen. What he does to the program returns when the rows have changed. */
export function programScreen({ page, box }: { page: Page; box: Box }) {
  const screen = page.getByRole('main')
  const tree = screen.getByRole('tree')
  const form = screen.getByRole('tabpanel', { name: 'Command' })
  const palette = screen.getByRole('region', { name: 'Node List' })
  const button = (name: string) => screen.getByRole('button', { name, exact: true })
  const tile = (name: string) => palette.getByRole('button', { name, exact: true })
  const row = (title: string | RegExp) => tree.getByRole('treeitem', { name: title, exact: true })

  async function changing(act: () => Promise<unknown>) {
    const before = await tree.innerHTML()
    await act()
    await until('other rows', async () => (await tree.innerHTML()) !== before)
  }

  async function moveTo(joints: readonly number[]) {
    if (await box.arm.moveJoint([...joints], 20, 3)) throw new Error('The arm refuses to move')
    await box.arm.motion.ended
  }

  const operator = {
    page,
    box,
    /** The form of the selected node. */
    form,
    button,
    tile,
    row,

    async open() {
      await page.locator('aside').getByText('Program', { exact: true }).tap()
      await tree.getByRole('treeitem').first().waitFor()
    },

    /** The rows that are drawn, indented by two blanks a level; "!" stands before an incomplete one. */
    rows: () =>
      tree
        .getByRole('treeitem')
        .evaluateAll((rows) =>
          rows.map(
            ({ ariaLevel, ariaInvalid, ariaLabel }) =>
              `${'  '.repeat(Number(ariaLevel) - 1)}${ariaInvalid === 'true' ? '!' : ''}${ariaLabel}`,
          ),
        ),
    selected: () => tree.getByRole('treeitem', { selected: true }).getAttribute('aria-label'),
    /** The titles with the run mark. */
    running: () =>
      tree.locator('[aria-current]').evaluateAll((rows) => rows.map(({ ariaLabel }) => ariaLabel)),
    /** With its "*". */
    fileName: () => screen.locator('.file-buttons b').textContent(),

    async select(title: string | RegExp) {
      await row(title).locator('.title').tap()
      await row(title).and(page.locator('[aria-selected=true]')).waitFor()
    },

    /** Taps a tile, on whichever tab it is; `tapTile` doesn't wait for a node. */
    add: (name: string) => changing(() => operator.tapTile(name)),
    async tapTile(name: string) {
      for (const tab of await palette.getByRole('tab').all())
        if (!(await tile(name).count())) await tab.tap()
      await tile(name).tap()
    },

    /** A button of the edit bar. */
    async act(name: Operation) {
      if (!(await button('Undo').count())) await button('Edit').tap()
      const tap = () => screen.getByRole('toolbar').getByRole('button', { name, exact: true }).tap()
      await (name === 'Copy' ? tap() : changing(tap))
    },

    /**
     * A tree refuses a change while the one before is on its way, so whoever changes a node twice waits in between. A
     * change leaves after 200 ms of the page's time; from then on no tile can be tapped until it is taken.
     */
    async untilTaken() {
      await page.evaluate(() => new Promise((hasLeft) => setTimeout(hasLeft, 250)))
      await palette.locator('.busy-mask').waitFor({ state: 'hidden' })
    },

    /** Enters a number into a field of the form. */
    async enter(field: string, number: number) {
      await operator.untilTaken()
      await form.getByRole('button', { name: field, exact: true }).tap()
      await tapKeys(page, ...String(number), 'confirm')
    },

    async choose(select: string, option: string) {
      await operator.untilTaken()
      await form.getByRole('combobox', { name: select, exact: true }).tap()
      await page.getByRole('option', { name: option, exact: true }).tap()
    },

    /** Taps a button of the form that leads to the Move screen, lets the arm stand at `joints` there, and finishes. */
    async teach(name: string, joints: number[]) {
      await form.getByRole('button', { name, exact: true }).tap()
      await operator.finishAt(joints)
      await tree.waitFor()
    },

    /** On the Move screen, which gives the pose that it shows. */
    async finishAt(joints: readonly number[]) {
      await button('Finish').waitFor()
      await moveTo(joints)
      for (const angle of joints) {
        const shown = ((angle * 180) / Math.PI).toFixed(2).replace('-0.00', '0.00')
        await screen.getByText(shown).first().waitFor()
      }
      await button('Finish').tap()
    },

    /** Moves the arm past the page, and waits until the page has heard of it. */
    async stand(joints: readonly number[]) {
      await moveTo(joints)
      await wait(300) // the next report
    },

    async fileMenu(menu: 'Open' | 'Save', choice: string = menu) {
      await button(menu).tap()
      await page.getByRole('menuitem', { name: choice, exact: true }).tap()
    },

    /** Drops what is open. Empty is selected. */
    async newProgram() {
      // The page hears of a program's end later than the box, and until then it would ask before New.
      await page.getByRole('button', { name: 'Pause', exact: true }).waitFor({ state: 'hidden' })
      const made = page.waitForResponse(/\/(new-program|file\/new)$/)
      const discard = page.getByRole('button', { name: 'Discard changes' })
      await button('New').tap()
      await Promise.race([made, discard.waitFor()]) // it asks only if something is unsaved
      if (await discard.isVisible()) await discard.tap()
      await made
      await page.getByRole('dialog').waitFor({ state: 'hidden' })
      await until(
        'a new program',
        async () => String(await operator.rows()) === 'Init Variables,!Program,  !Empty',
      )
      await operator.select('Empty')
    },

    /** Puts a program into the box and opens it: `load('plan', main(wait(1)))`. What is open must be saved, or new. */
    async load(name: string, ...plans: Plan[]) {
      box.files.writeWithFolders(`/${name}.pro`, JSON.stringify(programOf(...plans)))
      await operator.openFile(name)
    },
    async openFile(name: string) {
      const dialog = page.getByRole('dialog')
      await operator.fileMenu('Open', 'Control cabinet files')
      await dialog.getByText(new RegExp(`^\\s*${name}(\\.pro)?\\s*$`)).tap()
      await dialog.getByRole('button', { name: 'Confirm', exact: true }).tap()
      await until(
        `${name} to be open`,
        async () => (await operator.fileName()) === name && !(await dialog.count()),
      )
    },

    async play() {
      await page.getByRole('button', { name: 'Play', exact: true }).tap()
      await page.getByText('Play from beginning').tap()
    },
    /** In the box, and then also in the page, which hears of it later. */
    async untilRunState(state: keyof typeof MAIN_BUTTON) {
      await until(`the program to be ${state}`, () => box.program.state === state)
      await page.getByRole('button', { name: MAIN_BUTTON[state], exact: true }).waitFor()
    },
  }
  return operator
}
export type ProgramScreen = ReturnType<typeof programScreen>
