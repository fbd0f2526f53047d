/*
 * Drives the log center in a browser against a simulated box that the tests can reach into, so
 * that each step can be checked on the screen, on the box, or on both. The tests share one page
 * and run in order: the screen, reports, submitter and retention limit that one leaves behind are
 * the start of the next. Switches and faults on the box hold, refuse or cut its answers, which
 * makes passing states last long enough to be seen. Towards the end `page` and `told` are replaced
 * by those of a host page, and the last test goes on with them.
 */
import { strFromU8, unzipSync } from 'fflate'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { RobotStatus } from '@/shared/robot/constants'
import { AlertCodeEnum } from '@/shared/wire/socket'
import { openPage, untilConnected } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openHost } from '@test/helpers/host'
import { lookFaults } from '@test/helpers/look'
import { typeInto } from '@test/helpers/settings'
import { noteToasts } from '@test/helpers/toasts'

let open: Awaited<ReturnType<typeof openPage>>
let page: Page
let told: Awaited<ReturnType<typeof noteToasts>>
beforeAll(async () => {
  open = await openPage()
  page = open.page
  told = await noteToasts(page)
})
// When the opening in `beforeAll` has failed, `open` is still undefined; the `?.` keeps that first
// error from being joined by a second one.
afterAll(() => open?.close())

/**
 * `exact` counts only for strings. A regular expression such as /^Export to USB Drive/ still
 * matches a button whose name goes on after these words.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * Where two buttons bear the same name, the later one in the document is tapped.
 */
const tap = (name: string | RegExp) => button(name).last().tap()
const see = (text: string | RegExp) => page.getByText(text).first().waitFor()
const gone = (text: string | RegExp) => page.getByText(text).first().waitFor({ state: 'detached' })
const row = (text: string) => page.locator('.record', { hasText: text }).first()
/**
 * A new hash changes the screen without loading the page again, so what the page holds in memory
 * survives. `void` keeps the callback from returning the path.
 */
const go = (screen: string) => page.evaluate((path) => void (location.hash = path), screen)

/**
 * Starts from the dashboard, so it works from whatever screen the test is on.
 */
async function fromMenu(entry: string) {
  await go('/dashboard')
  await tap('Export logs')
  await page.getByText(entry).last().tap()
}

test('a report made on the home screen is followed elsewhere, gets a remark and becomes an issue', async () => {
  const { box } = open
  // Keeps the report at 0% and in its queue until the switch is let go below; otherwise it could
  // be finished before the log center is open.
  box.switches.holdLogCenter(true)
  await fromMenu('Generate Report')
  expect(await button('Generate').isDisabled()).toBe(true)
  await tap('Other')
  await page.getByText('Auto upload event reports').tap()
  await told('Submitter required.')
  // Nobody has entered a submitter yet, so the tap on the automatic upload must leave the box
  // unchecked.
  expect(await page.getByRole('checkbox').isChecked()).toBe(false)
  await tap('Generate')
  await go('/logCenter')
  await see('New report generating (0%)')
  await row('Queuing').waitFor()
  expect(await button('Generate Report').isDisabled()).toBe(true)
  box.switches.holdLogCenter(false)
  await told('New report generated')
  await row('Normal').getByText('User Report: Other').waitFor()
  expect(await lookFaults(page)).toEqual([])

  await tap('Settings')
  await tap('Submitter')
  // The blanks around the name must be gone when it reaches the box.
  await typeInto(page, 'Submitter', ' Ada ')
  await tap('Confirm')
  await expect.poll(() => box.settings.now.logCenter.UserName).toBe('Ada')

  await tap('Event Report')
  await row('User Report: Other').tap()
  // The tags must come out as plain characters in the row of the issue at the end; inserted as
  // markup they would vanish from its text.
  await typeInto(page, 'Description:', '<b>It squeaks</b>')
  expect(await button('Upload Server').isDisabled()).toBe(true)
  // With an unsaved description, a tap beside the drawer asks first. Cancel keeps the text, and
  // only once it is saved can the upload go on.
  await page.touchscreen.tap(300, 700)
  await see('Discard changes?')
  await tap('Cancel')
  await tap('Save')
  await tap('Upload Server')
  box.switches.holdLogCenter(true)
  await tap('Upload')
  // The link is cut only after the box has taken up the upload, so that it breaks in the middle
  // and not before its start.
  await expect.poll(() => box.eventReports.all[0].issue.Status).toBe(2)
  box.cut('logCenter')
  await see('Upload failed')
  expect(await button('Cancel').isEnabled()).toBe(true)
  await box.open('logCenter')
  box.switches.holdLogCenter(false)
  await tap('Retry')
  await told('Uploaded')
  await tap('Issues')
  await row('#103').getByText('Other: <b>It squeaks</b>').waitFor()
})

test('an issue that the box fails says so', async () => {
  // The Issues tab is still open from the test before.
  open.box.switches.failNextIssue()
  await row('Error').tap()
  await tap('Upload Server')
  await tap('Upload')
  await see('Upload failed')
  await tap('Cancel')
})

test('a report that the box begins by itself joins the list', async () => {
  const { box } = open
  await tap('Event Report')
  // The list has to be drawn before the box adds a report; otherwise its first reading could bring
  // the new one and the alert would prove nothing.
  await row('User Report: Other').waitFor()
  box.switches.addReports(1)
  box.clients.alert({
    code: AlertCodeEnum.NewEventReport,
    args: [box.eventReports.all[0].record.Id],
  })
  await page.locator('.record').first().getByText('Collision detected at joint 1').waitFor()
})

test('the description of a refused report is there for another try', async () => {
  const { box } = open
  box.faults.calls['/api/report/create'] = { refuse: 3002 }
  await tap('Generate Report')
  await typeInto(page, 'Description:', 'It rattles')
  await tap('Other')
  await tap('Generate')
  await told('Other reports are being generated.')
  box.faults.mendCalls()
  await tap('Generate Report')
  await see('It rattles')
  await tap('Cancel')
})

test('a long list draws what is in view, and a pull reads it again', async () => {
  open.box.switches.addReports(3000)
  const finger = await fingerOn(page)
  // The finger goes down at 260 and is drawn to 360 in steps. The hint shows while it is still
  // held, and only the lift lets the list be read again.
  await finger.pressAt(700, 260)
  for (const y of [280, 320, 360]) await finger.moveTo(700, y)
  await see('release update list')
  await finger.lift()
  await row('Collision detected at joint 6').waitFor()
  // Of more than 3000 reports fewer than 30 may be in the document.
  expect(await page.locator('.record').count()).toBeLessThan(30)
})

test("a list that couldn't be read isn't empty, and settings can't be saved then", async () => {
  const { box } = open
  box.faults.calls['/api/issue/query-issue-list'] = { refuse: 7 }
  await tap('Issues')
  await see('The list could not be read.')
  await see('Retry')
  delete box.faults.calls['/api/issue/query-issue-list']
  await tap('Retry')
  await gone('The list could not be read.')

  box.faults.calls['/api/setting/all'] = { refuse: 7 }
  await tap('Settings')
  await told('7: API request failed')
  const limit = page.getByRole('combobox', { name: 'Report retention limit' })
  // While the settings are unread the limit is locked, as a save could then put made-up values in
  // place of the real ones.
  expect(await limit.isDisabled()).toBe(true)
  await see('Retry')
  delete box.faults.calls['/api/setting/all']
  await tap('Retry')
  const choose20 = async () => {
    await limit.tap()
    await page.getByRole('option', { name: '20 reports' }).tap()
  }
  await choose20()
  // A saved limit takes effect on the box at once: of the 3000 and more reports 20 are left.
  await expect.poll(() => box.eventReports.all.length).toBe(20)
  // Ada comes from the first test: saving the limit must not lose the submitter.
  expect(box.settings.now.logCenter).toMatchObject({ UserName: 'Ada', FileMaxNumber: 20 })
  box.settings.set({ logCenter: { ...box.settings.now.logCenter, FileMaxNumber: 50 } }) // by another tablet
  // The page itself had set 20 before, so a comparison with its own old value would find nothing
  // to save. The choice must reach the box all the same.
  await choose20()
  await expect.poll(() => box.settings.now.logCenter.FileMaxNumber).toBe(20)
})

test('an export fails with its drive pulled out; the next one ends in the background', async () => {
  const { box } = open
  await tap('Export Log')
  await tap(/^Export to USB Drive/)
  box.switches.holdLogCenter(true)
  await tap('Export')
  // An answer about the progress shows that the export is under way when the drive is pulled.
  await page.waitForResponse(/export-progress/)
  box.switches.plugDrive('USB', false)
  await page.getByRole('dialog').getByText('Failed to export the file.').waitFor()
  await tap('Confirm')

  await tap(/^Export to USB Drive/)
  await see('Please insert USB drive.')
  box.switches.mountDrive('USB')
  await tap('Export')
  await tap('Background Execution')
  await fromMenu('Export to USB Drive') // no second one
  await tap('Background Execution')
  await go('/logCenter')
  await see('Exporting 1%')
  box.switches.holdLogCenter(false)
  await told('Log exported to USB drive')
  await gone('Exporting')

  const [drive] = box.usb.all
  const names = drive.files.filesUnder('/').filter((name) => name.startsWith('/cb_'))
  expect(names).toEqual([expect.stringMatching(/^\/cb_\w{1,6}_\d{14}\.zip$/)])
  // As many entries as the limit of 20 has left reports.
  expect(Object.keys(unzipSync(drive.files.read(names[0])))).toHaveLength(20)
  expect(drive.isMounted).toBe(false)
  await tap('to use the old version')
  await tap('Cancel')
  await see(`Event report ${names[0].slice(1)} exported to USB drive.`)
})

test('without a host nothing is downloaded; a tablet gets reports and adds its logs', async () => {
  const { box } = open
  await go('/logCenter')
  await tap('Event Report')
  await row('Normal').tap()
  await tap('Download')
  await see('The call to JsBridge failed')
  // Leaves the app, then waits until the box counts no client as active, before the host page
  // connects.
  await page.goto('about:blank')
  await expect.poll(() => box.clients.statusFor().status).toBe(RobotStatus.IDLE)

  // The small helpers above read `page` when they are called, so from here on they work on the
  // host page.
  page = await openHost(open)
  await untilConnected(page)
  told = await noteToasts(page)
  await go('/logCenter')
  await tap('Generate Report')
  await tap('Other')
  await tap('3 days')
  await tap('Generate')
  await told('New report generated')
  const [report] = box.eventReports.all
  // Takes the tablet's own files out of the report's archive. The comparison below also fixes
  // their number, two, and their order.
  const attached = Object.entries(unzipSync(box.eventReports.archiveOf(report)))
    .filter(([name]) => name.startsWith('attachments/'))
    .map(([, content]) => JSON.parse(strFromU8(content)))
  expect(attached).toMatchObject([{ 'app version': '2.3.0+7' }, { tabletLog: { packRuleCode: 3 } }])

  report.record.EventId = '../a&b' // a name from the box leads nowhere
  // As long as this is undefined the download stays at 50%. Below, 3 ends it well and 5 ends it
  // with the refused permission.
  await page.evaluate(() => (globalThis.hostDownloadEnd = undefined))
  // Going to another tab and back makes the list read the changed name.
  await tap('Issues')
  await tap('Event Report')
  await row('User Report').tap()
  await tap('Download')
  await see('Event report downloading (50%)')
  await row('User Report').tap()
  await tap('Download')
  await told('Another file is downloading.')
  await page.evaluate(() => (globalThis.hostDownloadEnd = 3))
  await told('Event report downloaded to pad')
  expect(Object.keys(await page.evaluate(() => globalThis.hostFiles))).toEqual([
    expect.stringMatching(/^\/Download\/00RLogs\/a&b_\d{10}\.zip$/),
  ])

  await page.evaluate(() => (globalThis.hostDownloadEnd = 5))
  await page.touchscreen.tap(300, 700) // beside the drawer
  await tap('Export Log')
  await tap(/^Download to Pad/)
  await tap('Download')
  await told('Failed to privilege grant.')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.evaluate(() => (globalThis.hostDownloadEnd = 3))
  await tap(/^Download to Pad/)
  await tap('Download')
  await see('Complete')
  await tap('Confirm')
})

test('a box that has no robot sends the operator home, without the dialog', async () => {
  // The answer is held so that the dialog is seen first. Released, it is a refusal, and the dialog
  // must go by itself.
  const release = open.box.faults.hold('/api/report/export-rule')
  open.box.faults.calls['/api/report/export-rule'] = { refuse: 5404 }
  await tap(/^Download to Pad/)
  await see('Report Filter:')
  release()
  await gone('Report Filter:')
  await page.waitForURL(/dashboard/)
})
