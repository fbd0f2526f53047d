import { readdirSync, readFileSync } from 'node:fs'
import path from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'
import type { Box } from '../../box/box'
import { hashPassword } from '../../box/backend/passwords'
import { switchToProgram } from '../../box/subjects/startup/switch-list'

// The configuration screen, in English.

const SAFETY_PASSWORD = 'a'
const PLUG_INS = /^(Plugins|Welding)$/ // a welding box calls them so
const SOURCE = fileURLToPath(new URL('../../src', import.meta.url))

/** Of each page, as its record says. Read as text, since an import would load the page's store into every test. */
const sections = new Map(
  readdirSync(SOURCE, { recursive: true, encoding: 'utf8' })
    .filter((file) => /pages.[^.]+.page\.ts$/.test(file))
    .map((file) => readFileSync(path.join(SOURCE, file), 'utf8'))
    .map((record) => [record.match(/\bkey: '(.+)'/)![1], record.match(/\bsection: '(.+)'/)![1]]),
)
/** The name of its tab. */
export const sectionOf = (key: string) =>
  sections.get(key) === 'VuroCaps' ? PLUG_INS : sections.get(key)!

type Open = { page: Page; box: Box }

export function setSafetyPassword({ settings }: Box) {
  const SettingPwd_SafetyPwd = hashPassword(SAFETY_PASSWORD)
  settings.set({ passwords: { ...settings.now.passwords, SettingPwd_SafetyPwd } })
}

/** Answers the Unlock dialog. */
export async function typeSafetyPassword(page: Page, password = SAFETY_PASSWORD) {
  const dialog = page.getByRole('dialog').filter({ hasText: 'Safety password' })
  await dialog.locator('.field').tap()
  await page.locator('.keyboard input').fill(password) // in a host there are no letter keys
  await page.keyboard.press('Enter')
  await dialog.getByRole('button', { name: 'Unlock' }).tap()
}

/** From any screen to the tiles of a section. Safety gets a password, which is typed. */
export async function openSection({ page, box }: Open, name: string | RegExp) {
  const screen = page.locator('.installation')
  if (!(await screen.isVisible())) await page.getByText('Configure', { exact: true }).first().tap()
  await screen.waitFor()
  if (await screen.locator('.page-area').isVisible())
    await screen.locator('header').getByRole('button', { name: 'Back' }).first().tap()

  const tab = screen.getByRole('tab', { name, exact: true })
  if ((await tab.getAttribute('aria-selected')) === 'true') return
  if (name === 'Safety') setSafetyPassword(box)
  await tab.tap()
  if (name === 'Safety') await typeSafetyPassword(page)
}

/** Opens a page by its key, anew, and gives it once it has read its data. */
export async function openInstallationPage(open: Open, key: string) {
  await openSection(open, sectionOf(key))
  await open.page.locator(`[data-page="${key}"]`).tap()
  await open.page.locator('.page-area[aria-busy="false"] > *').first().waitFor()
  return open.page.locator('.page-area')
}

/** An input has chosen another program: its installation comes with it, whatever the operator is at. */
export function replaceInstallation(box: Box, program = '/ask-first.pro') {
  box.installation.set({ switchPrograms: [{ id: 5, program }] })
  switchToProgram(box, 5)
}

/** The name in the file bar, with its "*". */
export const shownName = (page: Page) => page.locator('.file-bar b').textContent()

/** Chooses from a menu of the file bar: `fileMenu(page, 'Save', 'Save As')`. */
export async function fileMenu(page: Page, menu: 'Open' | 'Save', choice: string = menu) {
  await page.locator('.file-bar').getByRole('button', { name: menu }).tap()
  await page.getByRole('menuitem', { name: choice, exact: true }).tap()
}
