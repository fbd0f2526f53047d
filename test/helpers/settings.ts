import type { Page } from 'playwright-core'
import { hashPassword } from '../../box/backend/passwords'
import type { Box } from '../../box/box'
import { tapKeys } from './browser'

/** Opens a panel of the settings on a fresh screen, by its value: `openPanel(page, 'Update')`. */
export async function openPanel(page: Page, value: string) {
  await page.evaluate(() => (location.hash = '#/dashboard'))
  await page.locator('.panel-screen').waitFor({ state: 'detached' })
  await page.evaluate((panel) => (location.hash = `#/Setting?panel=${panel}`), value)
  await page.waitForURL(/#\/Setting$/)
}

/** Replaces what a text field holds, through its keyboard. */
export async function typeInto(page: Page, field: string, text: string) {
  await page.getByRole('button', { name: field, exact: true }).last().tap()
  await page.locator('.keyboard').locator('input, textarea').fill(text)
  await tapKeys(page, 'confirm')
}

export const setAdminPassword = ({ settings }: Box, password: string) =>
  settings.set({
    passwords: { ...settings.now.passwords, SettingPwd_AdminPwd: hashPassword(password) },
  })

/** Answers the question for the admin password that guards a panel. */
export async function unlockPanel(page: Page, password: string) {
  await typeInto(page, 'Admin password:', password)
  await page.getByRole('dialog').getByRole('button', { name: 'Unlock' }).tap()
}
