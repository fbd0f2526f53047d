import { tapKeys } from './browser'
import type { ProgramScreen } from './program'

/** What an operator does in the forms of logic nodes, beyond `programScreen`. */
export function inForms(screen: ProgramScreen) {
  const button = (name: string) => screen.form.getByRole('button', { name, exact: true })
  const entry = () => screen.page.locator('.keyboard').locator('input, textarea').first()
  const inDialog = (name: string) =>
    screen.page.getByRole('dialog').getByRole('button', { name, exact: true }).last()

  return {
    button,
    entry,
    inDialog,
    radio: (name: string) => screen.form.getByRole('radio', { name, exact: true }),
    checkBox: (name: string) => screen.form.getByRole('checkbox', { name, exact: true }),
    toast: (text: string) => screen.page.getByRole('alert').getByText(text).first().waitFor(),
    /** The rows below the start values. */
    steps: async () => (await screen.rows()).slice(1),

    /** A tap right after one that closed another dialog there counts as its double, so it is repeated. */
    async answer(name: string) {
      const asked = (await inDialog(name).elementHandle())!
      const isGone = () =>
        asked.waitForElementState('hidden', { timeout: 1000 }).then(
          () => true,
          () => false,
        )
      do await asked.tap()
      while (!(await isGone()))
    },

    /** Into the text or expression behind a button. */
    async type(field: string, text: string) {
      await screen.untilTaken()
      await button(field).last().tap()
      await entry().fill(text)
      await tapKeys(screen.page, 'confirm')
    },

    /** In the open file manager: `pick('logic', 'greeting.pro')`. */
    async pick(...names: string[]) {
      const dialog = screen.page.getByRole('dialog')
      for (const name of names) {
        const isFile = name.includes('.')
        await dialog.getByText(name, { exact: true }).tap()
        await inDialog(isFile ? 'Confirm' : 'Open').tap()
        // Until the folder is open, a file of the same name in the one before would be chosen.
        if (!isFile) await dialog.locator('.toolbar bdi', { hasText: name }).waitFor()
      }
    },

    async open(source: 'Control cabinet files' | 'Local files') {
      await button('Open').tap()
      await screen.page.getByRole('menuitem', { name: source }).tap()
    },
  }
}
