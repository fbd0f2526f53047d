import type { Page } from 'playwright-core'
import type { Box } from '../../box/box'
import { hashPassword } from '../../box/backend/passwords'
import { switchToProgram } from '../../box/subjects/startup/switch-list'

// The configuration screen, in English.

const SAFETY_PASSWORD = 'a'
const SECTIONS = {
  Safety:
    'IO JointLimits SafeHome RobotLimits ThreePosition Collision ToolPosition Planes ObstacleMarker',
  Fieldbus: 'MODBUS Profinet EtherNetIp ICMGateway',
  Plugins: 'Vuroagv MechMind Encryption VisualLocalization',
  Welding: 'weldingWelder weldingSkill multiPass laser weldingConfig productDatas about',
}
export const sectionOf = (key: string) =>
  Object.entries(SECTIONS).find(([, keys]) => keys.split(' ').includes(key))?.[0] ?? 'General'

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
export async function openSection({ page, box }: Open, name: string) {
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
