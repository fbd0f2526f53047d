/*
 * Drives one browser page through the update, upload, drive import and reset panels, and reads the
 * outcome from the disk, settings and files of the box behind it. Troubles such as a stuck job or
 * a full disk are set on the box, the taps go through the page, and the locators at the top are
 * shared by the tests. The tests run in order on the same page and box, so they meet what earlier
 * ones left: an open panel, a password, an uploaded file. A test that changes the box for its own
 * purpose therefore puts it back where a later one would stumble.
 */
import type { Locator } from 'playwright-core'
import { afterAll, afterEach, expect, test } from 'vitest'
import { updateApi } from '@/shared/paths'
import { openPage, untilConnected } from '@test/helpers/browser'
import { callsOf, openHost } from '@test/helpers/host'
import { lookFaults } from '@test/helpers/look'
import { openPanel, setAdminPassword, unlockPanel } from '@test/helpers/settings'
import { hashPassword } from '../../box/backend/passwords'

const open = await openPage({ restartTime: 300, clientLimit: 2 })
const { page, box, close } = open
afterAll(close)
// The test of an interrupted firmware update leaves its job standing still and relies on this to
// clear it.
afterEach(() => box.switches.setJobTrouble())

/**
 * A locator is looked up anew at each use, so this constant outlives reloads and means whichever
 * dialog is last at that moment.
 */
const dialog = page.getByRole('dialog').last()
const row = (text: string) => page.getByRole('row').filter({ hasText: text })
/**
 * Without a second argument the tap goes to the dialog; buttons of a table or panel need theirs
 * passed. Exact matching matters: by default a name matches as a part and in either case, so
 * "Install" would also find "Uninstall".
 */
const tap = (name: string, within: Locator = dialog) =>
  within.getByRole('button', { name, exact: true }).last().tap()
const panel = page.getByRole('main')
const tick = (name: string) => page.getByRole('checkbox', { name, exact: true }).last().tap()

async function connectAfterRestart() {
  // The page then warns of a full disk: who fills it later must not be heard by that.
  const isDiskKnown = page.waitForResponse(`**${updateApi.diskAvailSpace}`)
  // The wait is set up before this tap because it hears only responses that arrive after it was
  // made.
  await tap('Connect')
  await untilConnected(page)
  await isDiskKnown
}

test('a failed installation leaves the old version; a good one runs after the restart', async () => {
  await openPanel(page, 'Update')
  await tap('Download', row('controller-1.1.0'))
  await dialog.getByText('Downloaded, do you want to install now?').waitFor()
  box.switches.setJobTrouble('fails')
  await tap('Install')
  await dialog.getByText('Failed').waitFor()
  await tap('Exit')
  // An array inside toMatchObject must agree in length and order, so a half-installed 1.1.0 among
  // the versions would fail here, while other fields of the disk are ignored.
  expect(box.disk.now).toMatchObject({ versions: ['0.9.2', '1.0.0'], next: '1.0.0' })
  expect(await lookFaults(page)).toEqual([])

  box.switches.setJobTrouble()
  // The row offers Install straight away: the package downloaded before the failure is still
  // there.
  await tap('Install', row('controller-1.1.0'))
  // Ticked so that 1.0.0 is still on the disk once 1.1.0 runs, which the last line checks.
  await tick('Keep current version')
  await tap('Install')
  await tap('Restart')
  await connectAfterRestart()
  await tap('About', panel)
  await dialog.getByText('Control Version: 1.1.0').waitFor()
  await dialog.getByRole('button').last().tap()
  expect(box.disk.now.versions).toContain('1.0.0')
})

test('on a full disk a version can still be removed, and only the ticked one of two namesakes is cleaned up', async () => {
  box.switches.setFreeDisk(0)
  await openPanel(page, 'Update')
  await tap('Download', row('firmware_update-1.4.0'))
  await dialog.getByText('Storage below download min (12MB)').waitFor()
  await tap('Later')
  await tap('Uninstall', row('controller-0.9.2'))
  await expect.poll(() => box.disk.now.versions).not.toContain('0.9.2')

  // The row of 0.9.2 outlives its removal and can be installed again, but with so little space the
  // dialog offers Clean, which leads to the clean-up panel.
  box.switches.setFreeDisk(1)
  await tap('Install', row('controller-0.9.2'))
  await tap('Clean')
  // Two files carry this name, and tick takes the last one. The other, under /log, must survive.
  await tick('backend.log.1')
  await panel.getByText('Total Selection: 35 MB').waitFor()
  expect(await lookFaults(page)).toEqual([])
  // The first attempt is refused after a short delay; naming the path alone further down lifts the
  // refusal, so the second attempt with the same selection succeeds.
  box.faults.calls['/api/disk-cleanup/cleanup-file'] = { refuse: 400, delay: 100 }
  await tap('Clean', panel)
  await page.getByText('Refused').waitFor()
  box.switches.trouble('/api/disk-cleanup/cleanup-file')
  await tap('Clean', panel) // no mask is left in its way
  await panel.getByText('Total Selection: 0 MB').waitFor()
  // Both namesakes would pass this filter, so a single remaining entry proves that the ticked one
  // went and the other stayed.
  const logs = box.disk.now.junk.filter(({ path }) => path.endsWith('backend.log.1'))
  expect(logs).toMatchObject([{ path: '/log/backend.log.1' }])
  box.switches.setFreeDisk(70)
})

test('firmware goes to the chosen nodes, and has no Exit until it is over', async () => {
  await openPanel(page, 'Update')
  await tap('Install', row('firmware_update-1.3.0'))
  await tap('Advanced')
  await tick('Version Verify Joint1')
  // Exact names keep this apart from "Version Verify Joint1", which contains the same word.
  await tick('Joint1')
  await tick('Joint2')
  expect(await lookFaults(page)).toEqual([])
  // Holding the job at 40% gives the button count a steady moment; count() does not wait, so on a
  // running job it might be read too late.
  box.switches.setJobTrouble('standsStill')
  await tap('Update')
  await dialog.getByText('Joint2 download firmware 40%').waitFor()
  expect(await dialog.getByRole('button').count()).toBe(0)

  box.switches.setJobTrouble()
  // Once the job may go on, this tap waits until the dialog shows its OK at the end.
  await tap('OK')
  await dialog.waitFor({ state: 'detached' })
  expect(box.settings.now.firmware).toMatchObject({ Joint1: 1002000, Joint2: 1003000 })
})

test('firmware that a restart has interrupted is warned of', async () => {
  box.switches.setJobTrouble('standsStill')
  // No panel is opened first: the previous test left Update on the screen.
  await tap('Install', row('firmware_update-1.3.0'))
  await tap('Update')
  // The restart has to fall into a running update, so it waits until the box has noted that one is
  // going on.
  await expect.poll(() => box.settings.now.isFlashing).toBe(true)
  // With the page away during the restart, the warning must come from a fresh load and the flag
  // the box kept.
  await page.goto('about:blank')
  await box.restart()
  await page.goto(open.url)
  await dialog.getByText('Last firmware update interrupted.').waitFor()
  await tap('Confirm')
  // The flag would bring the warning back at the reload in the next test.
  box.settings.set({ isFlashing: false })
})

test('automatic mode takes away a question that would install', async () => {
  box.settings.set({ passwords: { SettingPwd_OpModePwd: hashPassword('mode') } })
  await page.reload() // without that password the page is in local mode, which locks nothing
  await untilConnected(page)
  await openPanel(page, 'Update')
  await tap('Execute', row('vuro_magic_clock'))
  // The question must be open before the mode changes: waiting for "detached" succeeds at once if
  // there was no dialog.
  await dialog.waitFor()
  box.operating.change('Automatic')
  await dialog.waitFor({ state: 'detached' })
  box.operating.change('Manual')
})

test('an upload is checked, asks before it replaces, and tells a refusal', async () => {
  async function choose(name: string, content: string) {
    // The listener comes before the tap that opens the chooser, or the event could be missed.
    const chooser = page.waitForEvent('filechooser')
    await tap('Click to upload', panel)
    await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(content) })
  }
  await openPanel(page, 'File upload')
  await choose('evil.sh', 'x')
  await dialog.getByText('File type mismatch.').waitFor()
  await tap('OK')
  // The ending passes the type check that stopped evil.sh, so this time it is the content that is
  // refused.
  await choose('broken.pro', 'no program')
  await tap('OK') // the box says why
  await panel.getByText('Failed').waitFor()

  // An existing file is what brings up the question. The replaced file stays on the box, and the
  // reset test later expects it gone.
  box.files.write('/mine.lua', '-- old')
  await choose('mine.lua', '-- new')
  await tap('Continue')
  await panel.getByText('Completed').waitFor()
  expect(String(box.files.read('/mine.lua'))).toBe('-- new')
})

test('a drive is mounted, and a folder of an archive is imported', async () => {
  box.switches.plugDrive('USB', true) // not mounted yet
  await openPanel(page, 'UDisk Import')
  await tap('install', panel)
  await tap('OK')
  await tap('Import', row('from-usb.lua'))
  await tap('OK')
  // A plain file needs one OK, whereas an archive first lets a folder be picked; both files of
  // line-2 then land under a folder of that name.
  await tap('Import', row('programs.zip'))
  await tap('Confirm')
  await tick('line-2')
  expect(await lookFaults(page)).toEqual([])
  await tap('Continue')
  await dialog.waitFor({ state: 'detached' })
  expect(box.files.filesUnder('/')).toEqual(
    expect.arrayContaining(['/from-usb.lua', '/line-2/hello.lua', '/line-2/station.pro']),
  )

  box.switches.plugDrive('USB', false)
  await row('programs.zip').waitFor({ state: 'detached' })
})

test('a reset restarts a box without the password and without what was brought in, also if its answer is lost', async () => {
  // The real request is fetched, so the box does reset, and then aborted, so the page gets no
  // answer. A preflight has to pass untouched, because the browser would not send the real request
  // after a failed one.
  await page.route('**/restore-factory-settings', async (route) => {
    if (route.request().method() === 'OPTIONS') return route.continue()
    await route.fetch()
    await route.abort()
  })
  setAdminPassword(box, 'right')
  await openPanel(page, 'Reset')
  await unlockPanel(page, 'right')
  // Noted before the reset; a different id afterwards shows that the box really restarted.
  const { serverId } = box
  await tap('Reset', page.getByRole('region', { name: 'Reset' }))
  await tap('Yes')
  await connectAfterRestart()
  expect(box.serverId).not.toBe(serverId)
  // Besides the password set here, this covers the one for the operating mode and the file
  // uploaded by earlier tests.
  expect([box.settings.now.passwords, box.files.exists('/mine.lua')]).toEqual([{}, false])
})

test('only a tablet is offered its app, which its host downloads and installs', async () => {
  await openPanel(page, 'Update')
  // The table must be filled before the count, which does not wait: zero rows in an empty table
  // would prove nothing.
  await row('controller-1.1.0').waitFor()
  expect(await row('pendant').count()).toBe(0)

  const tablet = await openHost(open, { sdkType: 'nativeSdk' })
  await untilConnected(tablet)
  await openPanel(tablet, 'Update')
  const app = tablet.getByRole('row').filter({ hasText: 'pendant-2.1.0.apk' })
  await tap('Download', app)
  await tap('Install', app)
  await expect.poll(() => callsOf(tablet)).toContain('installDownloadedApk')
})
