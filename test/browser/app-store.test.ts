/*
 * Drives the plug-in store in a real browser against one box that all tests share: installing,
 * failing, searching, uploading, upgrading and changing to a second box. The tests run in order
 * and build on each other, since a plug-in uploaded in one is expected in a later one. Most of
 * them hold the store or a call first, act while it is pending, and then let it go on. The helpers
 * at the top find parts of the screen by role and name.
 */
import type { Locator, Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import type { Box } from '../../box/box'
import { neighbourOf } from '@test/helpers/address'
import { addressOfLink, openBox, openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { noteToasts } from '@test/helpers/toasts'

let open: Awaited<ReturnType<typeof openPage>>
let page: Page
let box: Box
/**
 * Host names of the image requests made since the listener below was set, gathered over several
 * tests and judged in the one about markup.
 */
const hosts = new Set<string>()

// The helpers used here are constants defined further down; that works because the hook runs only
// after the whole module has been evaluated.
beforeAll(async () => {
  ;({ page, box } = open = await openPage())
  page.on('request', (request) => {
    if (request.resourceType() === 'image') hosts.add(new URL(request.url()).hostname)
  })
  await button('Store').tap()
})
// `open` is still undefined if opening the page failed, hence the question mark.
afterAll(() => open?.close())
// A test that fails halfway would otherwise leave the store held or a call refused for the tests
// after it, which use the same box.
afterEach(() => {
  box.switches.holdStore(false)
  box.faults.mendCalls()
})

/**
 * The default for `within` is read at each call, so the helper can be defined before `page` has a
 * value.
 */
const button = (name: string, within: Page | Locator = page) =>
  within.getByRole('button', { name, exact: true })
const tab = (name: string, within: Page | Locator = page) =>
  within.getByRole('tab', { name, exact: true })
const dialog = (name: string) => page.getByRole('dialog', { name, exact: true })
const card = (name: string) => page.locator('.app-card', { hasText: name })
const drawer = () => page.locator('[role=dialog].drawer')
/**
 * Takes the first match, because Playwright refuses to wait on a locator that fits several
 * elements.
 */
const shown = (text: string | RegExp) => page.getByText(text).first().waitFor()
const names = () => page.locator('.app-card b').allTextContents()

/**
 * Needs an open drawer, where the "More" button is sought. The menu item is sought in the whole
 * page instead.
 */
async function chooseInMenu(name: string) {
  await button('More', drawer()).tap()
  await page.getByRole('menuitem', { name, exact: true }).tap()
}

/**
 * Opener and answer may bear the same name, as with "Install", so the first is sought in the row
 * and the second in the alert dialog.
 */
async function confirmAt(row: Locator, opener: string, answer: string) {
  await button(opener, row).tap()
  await button(answer, page.getByRole('alertdialog')).tap()
}

/**
 * The wait for the file chooser has to begin before the tap, or its event could be missed. The
 * content is a single "x", so name and version can come from the file name alone:
 * "gauge-1.2.3.app" shows up as gauge, 1.2.3.
 */
async function upload(opener: Locator, name: string) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), opener.tap()])
  await chooser.setFiles({ name, mimeType: 'application/octet-stream', buffer: Buffer.from('x') })
}

async function visitFromHome() {
  await page.getByRole('navigation').getByText('Home', { exact: true }).tap()
  await button('Store').tap()
}

test('a plug-in is installed, opened, switched between two versions and removed', async () => {
  await card('Data Bridge').getByText('Running').waitFor()
  expect(await lookFaults(page)).toEqual([])
  await tab('All Apps').tap()
  await card('Path Notebook').tap()
  // Held before the tap, so that the installation stands still at 10% while drawer, card and log
  // are looked at.
  box.switches.holdStore(true)
  await button('Install', drawer()).tap()
  await drawer().getByText('Installing 10%').waitFor()
  await card('Path Notebook').getByRole('progressbar').waitFor()
  await chooseInMenu('Installation Log')
  await dialog('Log').getByText('Fetching path-notebook 2.0.0').waitFor()
  box.switches.holdStore(false)
  // `[^]*` also matches line breaks, so one pattern proves that the registering came before the
  // end of the installation.
  await dialog('Log')
    .getByText(/Registering[^]*Installed path-notebook/)
    .waitFor()
  await dialog('Log').getByRole('heading', { name: 'Installed' }).waitFor()
  await button('Close', dialog('Log')).tap()

  await card('Path Notebook').tap()
  await button('Open', drawer()).tap()
  await page.locator('.page-frame').first().waitFor()
  expect(page.url()).toContain('/installation')
  await visitFromHome()

  await chooseInMenu('Other Versions')
  const versions = dialog('Path Notebook')
  const row = (version: string) => versions.getByRole('listitem').filter({ hasText: version })
  const inUse = (version: string) =>
    versions.getByRole('list', { name: 'Using' }).getByText(version).waitFor()
  await tab('Online', versions).tap()
  await confirmAt(row('1.1.0'), 'Install', 'Install')
  await row('1.1.0').getByText('Using').waitFor()
  await tab('Installed', versions).tap()
  await inUse('1.1.0')
  // Both versions are installed by now, so this only changes which one is in use. After it 1.1.0
  // is no longer the current one and can be removed.
  await confirmAt(row('2.0.0'), 'Switch version?', 'Confirm')
  await inUse('2.0.0')
  await confirmAt(row('1.1.0'), 'Uninstall', 'Unload')
  await row('1.1.0').waitFor({ state: 'detached' })
  await button('Close', versions).tap()

  await card('Path Notebook').tap()
  await chooseInMenu('Disable')
  await card('Path Notebook').tap()
  await button('Enable', drawer()).waitFor()
  await chooseInMenu('Uninstall')
  await button('Uninstall', dialog('Uninstall app?')).tap()
  await card('Path Notebook').getByText('Install', { exact: true }).waitFor()
})

test('a failure on another screen waits for the return, and leads to the log', async () => {
  await tab('All Apps').tap()
  await card('Shift Planner').tap()
  // The code set here comes back twice: as its text in the toast and the dialog, and as the bare
  // number in the log.
  box.switches.failNextInstallation(10010)
  box.switches.holdStore(true)
  await button('Install', drawer()).tap()
  await drawer().getByRole('progressbar').waitFor()
  await button('Back', drawer()).tap()
  await page.getByRole('navigation').getByText('Home', { exact: true }).tap()
  await button('Store').waitFor()
  // Toasts are noted before the store goes on, as one that came and went earlier would be missed.
  const told = await noteToasts(page)
  box.switches.holdStore(false)
  await told('File link error.')
  // On the home screen the toast is all that tells of the failure; the dialog waits until the
  // store is opened again.
  expect(await page.getByRole('dialog').count()).toBe(0)

  await button('Store').tap()
  await dialog('Installation failed').getByText('File link error.').waitFor()
  await button('Installation Log').tap()
  await dialog('Log').getByText('Failed with code 10010').waitFor()
  await button('Close', dialog('Log')).tap()
})

test('a refusal that comes on another screen covers nothing there', async () => {
  await tab('All Apps').tap()
  await card('Sanding Assist').tap()
  // The call is held and its refusal prepared before the tap. The answer thus comes only with
  // `release()`, when the home screen is already showing.
  const release = box.faults.hold('/appVersion/downloadApp')
  box.faults.calls['/appVersion/downloadApp'] = { refuse: 7 }
  await button('Install', drawer()).tap()
  await button('Close', dialog('Loading...')).tap()
  await button('Back', drawer()).tap()
  await page.getByRole('navigation').getByText('Home', { exact: true }).tap()
  await button('Store').waitFor()
  const told = await noteToasts(page)
  release()
  await told('Refused')
  expect(await page.getByRole('dialog').count()).toBe(0)

  await button('Store').tap()
  await dialog('Prompt').getByText('Installation failed').waitFor()
  await button('OK').tap()
})

test('markup is shown as text, a search finds, and a log is filtered', async () => {
  await tab('Installed').tap()
  await button('Updatable').tap()
  await card('<i>Markup</i> Sample').waitFor()
  await card('<i>Markup</i> Sample').tap()
  await drawer().getByText('<u>tag</u>').waitFor()
  // The tags are readable as text, so no element may have been made of them.
  expect(await drawer().locator('a, u, img[onerror]').count()).toBe(0)
  await button('Back', drawer()).tap()
  // Images may come from the box or from the host of the page's link, and from nowhere else. An
  // image without a host, such as a data URL, gives an empty name and is passed over.
  const own = [box.options.address, await addressOfLink(page)]
  expect([...hosts].filter((host) => host && !own.includes(host))).toEqual([])

  await button('Enabled').tap()
  await page.locator('.search .field').tap()
  await tapKeys(page, 'b', 'r', 'i', 'confirm')
  await expect.poll(names).toEqual(['Data Bridge'])
  await card('Data Bridge').tap()
  await chooseInMenu('stop')
  await card('Data Bridge').getByText('Stopped').waitFor()
  await chooseInMenu('Runtime Log')
  await page.getByRole('log').getByText('INFO Stopped').waitFor()
  await button('Warning').tap()
  // Without the `m` flag the anchors stand for the whole text, and `[^\n]*` crosses no line break.
  // The log must therefore have shrunk to a single line, one with WARNING in it.
  await expect.poll(() => page.getByRole('log').textContent()).toMatch(/^[^\n]*WARNING[^\n]*$/)
  await button('Close', page.getByRole('dialog')).tap()
})

test('packages come from the tablet and from the box', async () => {
  await tab('Installed').tap()
  // Opens the menu but leaves its item untapped, because `upload` must already be waiting for the
  // file chooser when that tap comes.
  const source = async (name: string) => {
    await button('Offline Install').tap()
    return page.getByRole('menuitem', { name })
  }
  await upload(await source('Pad Storage'), 'notes.txt')
  await button('Confirm', dialog('Manual installation failed')).tap()
  await upload(await source('Pad Storage'), 'gauge-1.2.3.app')
  await card('gauge').getByText('1.2.3').waitFor()

  await (await source('Control Box Storage')).tap()
  const files = dialog('File Management')
  await files.getByText('data-bridge-3.0.1.app').tap()
  // Choosing this package leaves "Install" disabled, while the one from the other folder below can
  // be installed.
  await expect.poll(() => button('Install', files).isDisabled()).toBe(true)
  await files.getByText('/packages/own').tap()
  await files.getByText('door-opener-0.3.0.app').tap()
  await button('Install', files).tap()
  await card('door-opener').waitFor()
})

test('after an upgrade that was left with "Back", list and version are there', async () => {
  await tab('Maintenance').tap()
  await shown('2.0.0')
  // Keeps the upgrade unfinished through the way back, the reload and the second visit.
  box.switches.holdStore(true)
  await upload(button('Manual Upload'), 'store-2.5.0.app')
  await button('Back').tap()
  await button('Store').waitFor()

  await page.reload() // now it is the start-up that meets the upgrade
  await untilConnected(page)
  await button('Store').tap()
  await shown(/VURO Store is updating/)
  await button('Back').tap()
  box.switches.holdStore(false)
  // Asks the box itself, so that the store is opened again only once the upgrade is really over.
  await expect.poll(() => box.appStore.isUpgrading).toBe(false)
  await button('Store').tap()
  await card('gauge').waitFor()
  await tab('Maintenance').tap()
  await shown('2.5.0')
})

// Relies on the "gauge" that an earlier test uploaded to the first box; without it the check below
// would prove nothing.
test('of a second box only its own plug-ins show', async () => {
  await tab('Installed').tap()
  await card('gauge').waitFor()
  const second = await openBox({ address: neighbourOf(box.options.address, 2), name: 'Second' })
  try {
    await page.getByRole('navigation').getByText('Home', { exact: true }).tap()
    // The connect dialog offers the stored address, so it has to be replaced before that dialog
    // opens.
    await page.evaluate((ip) => (localStorage.prveInputControlBoxIp = ip), second.options.address)
    await button('Disconnect').tap()
    await button('Connect', page.getByRole('dialog')).tap()
    await page.getByRole('navigation').getByText(second.options.address).waitFor()
    await untilConnected(page)
    await button('Store').tap()
    await card('Data Bridge').getByText('Running').waitFor()
    expect(await names()).not.toContain('gauge')
    // The first box must have lost its store socket and the second must have exactly one, or
    // messages of the old box could still reach the list.
    await expect
      .poll(() => [box, second].map(({ appStore }) => appStore.sockets.size))
      .toEqual([0, 1])
  } finally {
    // Runs after a failed expectation too, since `afterAll` closes only the first box.
    second.stop()
  }
})
