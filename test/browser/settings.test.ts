/*
 * Works the settings panels in a browser page and compares them with what the box has stored. One
 * page and one box serve the tests in turn until the language test opens a new pair, so a test
 * that changes something others depend on puts it back. Calls can be refused, or held until the
 * test releases them, which makes the moment between a tap and its answer visible. Faults and
 * passwords are cleared after each test, while other settings stay.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { addressOfLink, openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { openPanel, setAdminPassword, typeInto, unlockPanel } from '@test/helpers/settings'

/**
 * Not a constant, since the last test replaces it. The helpers below read it at each call and so
 * follow to the new page.
 */
let open: Awaited<ReturnType<typeof openPage>>
beforeAll(async () => {
  open = await openPage({ robotType: 'VRW5', restartTime: 100 })
})
// Wrapped in a function because nothing is open yet when this line runs, and because the page to
// close at the end is a later one.
afterAll(() => open.close())
// A password left behind would lock panels for the next test, and a fault left behind would refuse
// its calls.
afterEach(() => {
  open.box.faults.mendCalls()
  open.box.settings.set({ passwords: {} })
})

type Role = Parameters<typeof open.page.getByRole>[0]
const find = (role: Role, name: string) => open.page.getByRole(role, { name, exact: true }).last()
const button = (name: string) => find('button', name)
const see = (text: string | RegExp) => open.page.getByText(text).first().waitFor()
const show = (panel: string) => openPanel(open.page, panel)
const type = (field: string, text: string) => typeInto(open.page, field, text)
const stored = () => open.box.settings.now
/**
 * The message repeats the path, so a test can tell by the text on the page which call was refused.
 */
const refuse = (path: string) =>
  (open.box.faults.calls[path] = { refuse: { code: 400, message: `No ${path}` } })
const PREFERENCES = '/api/settings/preferences'

async function select(name: string, option: string) {
  await find('combobox', name).tap()
  await find('option', option).tap()
}

async function typeAddress(field: string, address: string) {
  await button(field).tap()
  for (const [place, part] of address.split('.').entries())
    await open.page.locator('.keyboard input').nth(place).fill(part)
  await tapKeys(open.page, 'confirm')
}

test('the units that are marked are those of the box, also if it tells them late', async () => {
  await show('Basics')
  open.box.settings.set({ unit: 'Imperial' }) // by another tablet
  // The reload makes the page start from a box that already has the other unit, so the mark cannot
  // come from what it knew before.
  await open.page.reload()
  await untilConnected(open.page)
  await button('Unit').tap()
  await find('radio', 'Imperial (yard,pound)')
    .and(open.page.locator('[aria-checked=true]'))
    .waitFor()
  open.box.settings.set({ unit: 'Metric' })
})

test('name, units and program settings are stored and act; the search leads to a panel', async () => {
  await show('Basics')
  // An empty name is answered with a notice, and the same field then takes a proper one.
  await type('Controller Name:', '')
  await button('Modify').tap()
  await see('Please enter the name')
  await button('OK').tap()
  await type('Controller Name:', 'Cell 7')
  await button('Modify').tap()
  await expect.poll(() => stored().boxName).toBe('Cell 7')

  // Capitals find the entry too, so the search does not depend on case.
  await type('Enter the feature you are looking for', 'PROG')
  await find('option', 'Program').tap()
  await find('radio', 'Loop continuously').tap()
  await find('radio', 'Disable program editing').tap()
  expect(await lookFaults(open.page)).toEqual([])
  // Holds the answer back, so the panel can be looked at while the change is still on its way.
  const release = open.box.faults.hold(`${PREFERENCES}/edit-program-config`)
  await button('Apply').tap()
  expect(await find('radio', 'Only once').isDisabled()).toBe(true) // it would be called set
  release()
  await button('OK').tap()
  expect(stored()).toMatchObject({ loopForever: 1, editRunningProgram: 'disable' })

  await button('Unit').tap()
  await find('radio', 'Imperial (yard,pound)').tap()
  await button('Apply').tap()
  await see('in/s')
  // Applying the unit has led back to the dashboard, where speeds are now given in inches.
  expect(open.page.url()).toMatch(/dashboard$/)
})

// Each row names a panel, the call that stores its control, and the control's role and name. A
// call is either a path of the web interface or the bare name of a function, and faults accept
// both.
test.each([
  ['Navigation Bar', `${PREFERENCES}/run-screen`, 'switch', 'Speed change allowed in auto mode'],
  ['AccessControl', `${PREFERENCES}/access-control`, 'checkbox', 'Initiate an application'],
  ['Date', `${PREFERENCES}/dateTime`, 'switch', 'Automatically set time and time zone:'],
  ['Controller', 'setHardwareCustomParameters', 'switch', 'Enable:'],
  ['Wifi', '/api/network/start-wireless', 'switch', 'Whether to enable the AP:'],
  ['Plugin', '/api/plugin/start-plugin', 'switch', 'barcode'],
] as const)('%s shows what is stored, also after a refusal', async (panel, call, role, name) => {
  await show(panel)
  // Limited to the enabled control, so reading its state waits until the panel lets it be used.
  const control = find(role, name).and(open.page.locator(':enabled'))
  const before = { settings: stored(), isOn: await control.isChecked() }
  refuse(call)
  // The call is both refused and held. While it is held the control already shows the new state;
  // once released, the refusal has to turn it back.
  const release = open.box.faults.hold(call)
  await control.tap()
  await expect.poll(() => control.isChecked()).toBe(!before.isOn)
  release()
  await expect.poll(() => control.isChecked()).toBe(before.isOn)

  // Lifts the refusal alone. The same tap must now reach the box, and the panel opened anew must
  // show it.
  delete open.box.faults.calls[call]
  await control.tap()
  await expect.poll(stored).not.toEqual(before.settings)
  await show(panel)
  await expect.poll(() => control.isChecked()).toBe(!before.isOn)
  // Puts back all settings from before, so the rows do not affect each other.
  open.box.settings.set(before.settings)
})

test('what could not be read is not sent, but can be read again', async () => {
  refuse(`${PREFERENCES}/get-loop-forever`)
  await show('Program')
  await see(/No .*loop-forever/)
  // Sending now would overwrite the stored value with one the operator never saw.
  expect(await button('Apply').isDisabled()).toBe(true)
  open.box.faults.mendCalls()
  // Retry reads again within the open panel, after which Apply works as usual.
  await button('Retry').tap()
  await button('Apply').tap()
  await button('OK').tap()
})

test('a setting that the arm refuses is not told as set', async () => {
  // This call goes to the arm, which refuses with a number instead of a message. The panel has to
  // say so in its own words.
  open.box.faults.calls.setHandguideParams = { refuse: 1 }
  await show('Robot')
  await find('radio', 'Open').tap()
  await button('Apply').tap()
  await see('the robot has not taken it')
})

test('a cancelled time is dropped; one that is applied moves the status bar', async () => {
  const { box, page } = open
  await show('Date')
  await button('Modify').tap()
  await select('year', '2031')
  await button('Cancel').tap()
  // The change of clock format stays unanswered while a new time is being picked.
  const answer = box.faults.hold(`${PREFERENCES}/dateTime`)
  await find('radio', '12-Hour Clock').tap()
  await button('Modify').tap()
  await select('year', '2039')
  answer() // which takes away nothing that was picked since
  await expect.poll(() => stored().clock.timeFormat).toBe('12')
  // The offset is in milliseconds. Being within five seconds shows that neither the cancelled 2031
  // nor the picked 2039 has reached the clock.
  expect(Math.abs(box.clock.offset)).toBeLessThan(5000)

  // Set up before the tap, since the request could otherwise be gone before anyone waits for it.
  const change = page.waitForRequest(
    (sent) => sent.method() === 'PATCH' && /dateTime/.test(sent.url()),
  )
  await button('Apply').tap()
  expect((await change).postDataJSON()).toMatchObject({ time: expect.stringMatching(/^\d\d:/) })

  await button('Modify').tap()
  await select('year', '2040')
  await select('hour', '03')
  await select('minute', '10')
  await select('second', '00')
  await select('AM/PM', 'PM')
  await button('Apply').tap()
  // The clock runs on after it is set to 03:10:00, so the seconds are left open.
  await expect.poll(() => page.locator('time').first().innerText()).toMatch(/^2040-.* 03:10:.. PM$/)

  // Half an hour beside every zone of whole hours, and without summer time.
  await select('Timezone:', 'Australia/Darwin')
  // Computed afresh at each poll, as the minute may change meanwhile. The first five characters
  // are hours and minutes, such as 03:40, without the AM or PM.
  const inDarwin = () =>
    new Date(box.clock.now())
      .toLocaleString('en', { timeZone: 'Australia/Darwin', hour: '2-digit', minute: '2-digit' })
      .slice(0, 5)
  await expect
    .poll(async () => (await page.locator('time').first().innerText()).includes(` ${inDarwin()}:`))
    .toBe(true)
})

test('the own port is edited after a warning, and only to a free address', async () => {
  const confirm = () => button('Confirm').tap()
  const [own, ...others] = stored().networkPorts
  const ipAddress = await addressOfLink(open.page)
  // The first port gets the address over which this page reaches the box, which makes it the
  // page's own port and brings up the warning.
  const port: typeof own = {
    ...own,
    networkMethod: 'Static Address',
    ipAddress,
    subnetMask: '255.0.0.0',
    defaultGateway: '127.0.0.254',
    preferredDnsServer: '127.0.0.254',
  }
  open.box.settings.set({ networkPorts: [port, ...others] })
  await show('Network')
  await button('Edit').tap()
  // Looked up without an exact name, so it is found even if the label holds more than these words.
  // The tap that follows waits until the button has exactly this name and is enabled.
  expect(await open.page.getByRole('button', { name: 'Still continue' }).isDisabled()).toBe(true)
  await button('Still continue').tap()
  await typeAddress('IP address:', '192.168.10.2')
  await see('IP conflict, same as LAN2 IP')
  await typeAddress('IP address:', '192.168.1.50')
  await see('already in use on your network')
  await confirm()
  await typeAddress('IP address:', '192.168.1.60')
  // A typed address stays in the dialog; the box keeps the old one until it is confirmed.
  expect(stored().networkPorts[0].ipAddress).toBe(ipAddress)
  await confirm()
  await button('OK').tap()
  await see('192.168.1.60')

  open.box.switches.pullCable('eth0')
  await button('Network detection').tap()
  await button('Confirm').waitFor()
  // Without the cable all three checks of the detection fail. The cable is plugged in again below
  // because later tests count on it.
  expect(await open.page.getByRole('dialog').getByText('Failed').count()).toBe(3)
  await button('Confirm').tap()
  open.box.switches.plugCable('eth0')
})

test('with another time and another address the first press jogs the arm', async () => {
  const { box, page } = open
  await powerUp(box)
  // Changing the hash switches the screen without a reload, so the page goes on with the link,
  // time and address that the earlier tests left it.
  await page.evaluate(() => (location.hash = '#/move'))
  await page.locator('canvas').first().waitFor()
  const [before] = box.arm.joints
  const finger = await fingerOn(page)
  await finger.press('Joint1+')
  // Joint angles are compared with the one from before the press; any growth shows that the first
  // press was not swallowed.
  await expect.poll(() => box.arm.joints[0]).toBeGreaterThan(before)
  await finger.lift()
})

test('access control leads to the admin password, which then guards Security each time', async () => {
  await show('AccessControl')
  // No password is set at this point, so there is nothing to unlock the panel with, and the notice
  // says so.
  await button('Security').tap()
  await see('does not exist and cannot be unlocked')
  await button('OK').tap()
  await find('checkbox', 'Use administrator password').tap()
  await button('Go to settings').tap()
  await type('New password', 'tulip')
  // Differs from the first entry only by its capital, which must count as a mismatch.
  await type('Confirm new password', 'Tulip')
  await button('Apply').tap()
  await see('passwords do not match')
  await button('OK').tap()
  await type('Confirm new password', 'tulip')
  await button('Apply').tap()
  await button('OK').tap()
  // The choice made before the detour to the password is stored once the password exists.
  expect(stored().accessControl).toBe(2)

  // Leaves the Security panel first, so that opening it asks for the password.
  await show('Themes')
  await button('Security').tap()
  await unlockPanel(open.page, 'rose')
  await see('The password is wrong')
  await unlockPanel(open.page, 'tulip')
  await open.page.locator('[aria-current]').getByText('Reset').waitFor()
  // Having just been unlocked does not help: the next tap asks again, and cancelling leads to
  // Basics instead.
  await button('Security').tap()
  await button('Cancel').tap()
  await find('heading', 'Basics').waitFor()
})

test('accounts open by address after the unlock; users are unlocked and added', async () => {
  setAdminPassword(open.box, 'tulip')
  await show('Users')
  await unlockPanel(open.page, 'tulip')
  await find('checkbox', 'Night shift').tap()
  await button('Unlock').tap()
  // The button goes away once the chosen account is no longer locked.
  await button('Unlock').waitFor({ state: 'detached' })

  await button('Add').tap()
  await button('Apply').tap()
  await see('Please enter the user ID')
  await type('User ID:', 'kim')
  await type('User Name:', 'Kim')
  await type('Input password:', 'rose-9')
  await type('Confirm password:', 'rose-9')
  // The dialog shows what was typed, but must not give a password as plain text.
  expect(await open.page.getByRole('dialog').innerText()).not.toContain('rose-9')
  // Held so that the dialog can be cancelled while the new account is on its way.
  const answer = open.box.faults.hold('/api/authority/add-user')
  await button('Apply').tap()
  await button('Cancel').tap() // it takes nothing back
  answer()
  await find('checkbox', 'Kim').waitFor()
  // The first account is left out. The second is now unlocked, and the third is the one just
  // added.
  expect(stored().accounts.slice(1)).toMatchObject([
    { LockStatus: 0 },
    { userId: 'kim', roleId: 1, status: 0 },
  ])

  await show('Group')
  // The unlock of Users does not carry over to Group, so the password is asked for again.
  await unlockPanel(open.page, 'tulip')
  await button('Edit').tap()
  await find('checkbox', 'Program').tap()
  await button('Save').tap()
  await expect.poll(() => stored().roles[1].authorityIds).toEqual([2, 4])
})

test('the access point is read once, and takes a password of the right length, only with a cable', async () => {
  const reads: string[] = []
  const isRead = (url: string) => url.includes('get-wireless-config')
  // Counts the reads from before the panel opens; a second one could overwrite what is being
  // typed.
  open.page.on('request', (request) => isRead(request.url()) && reads.push(request.url()))
  await show('Wifi')
  await button('Network Password:').tap()
  expect(reads).toHaveLength(1)
  // Seven characters are one too few and eight are just enough, which tests the lower bound from
  // both sides.
  await open.page.locator('.keyboard input').fill('1234567')
  await see('between 8 and 16 in length')
  await open.page.locator('.keyboard input').fill('12345678')
  await tapKeys(open.page, 'confirm')
  await button('Apply').tap()
  await see(/Are you sure to (restart|shutdown)/)
  await button('Cancel').tap()
  // The question about the restart comes after storing, so cancelling it does not take the
  // password back.
  expect(stored().accessPoint.passwd).toBe('12345678')

  open.box.switches.pullCable('eth0')
  await show('Wifi')
  // Apply being enabled shows that the panel has finished reading. The switch is then disabled for
  // want of a cable and not because it is still loading.
  await button('Apply').and(open.page.locator(':enabled')).waitFor()
  expect(await find('switch', 'Whether to enable the AP:').isDisabled()).toBe(true)
  open.box.switches.plugCable('eth0')
})

test('a skill that is enabled keeps plug-ins off', async () => {
  await show('Plugin')
  await find('switch', 'palletizing').tap()
  await expect.poll(() => stored().enabledPlugins).toEqual(['palletizing'])
  await show('Plugin')
  await find('switch', 'barcode').tap()
  await see('SkillPlugin palletizing is currently enabled')
  // The refused switch must leave the stored list as it was, with the skill alone in it.
  expect(stored().enabledPlugins).toEqual(['palletizing'])
})

test('automatic mode closes an open panel and its dialog at once, and a title opens none', async () => {
  const { box, page } = open
  await show('Mode')
  await type('New password', 'rose')
  await type('Confirm new password', 'rose')
  await button('Apply').tap()
  await button('OK').tap()
  // Setting the password for the mode brings the box into manual mode, from which the rest of the
  // test starts.
  await expect.poll(() => box.operating.name).toBe('Manual')

  await show('Network')
  await button('Edit').tap()
  await page.getByRole('dialog').waitFor()
  box.operating.change('Automatic')
  await see('Not available in automatic')
  // Counted without waiting: by the time the notice is there, the dialog has to be gone.
  expect(await page.getByRole('dialog').count()).toBe(0)
  // Tapping the titles of sections opens no panel in automatic mode; the notice stays and no table
  // appears.
  await button('Preferences').tap()
  await button('System').tap()
  await see('Not available in automatic')
  expect(await button('Plugin').isDisabled()).toBe(true)
  expect(await page.getByRole('table').count()).toBe(0)

  box.operating.change('Manual')
  // Back in manual mode the panel with the plug-ins opens by itself.
  await find('switch', 'barcode').waitFor()

  await button('Apply').tap()
  await see('Are you sure to restart')
  box.operating.change('Automatic')
  // The question about a restart must vanish as well, or it could still be answered in automatic
  // mode.
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  box.operating.change('Manual')
})

test('without the controller the locked panels stay locked, and say why', async () => {
  const { box } = open
  await show('Basics')
  box.switches.cut('sdk')
  await see('Grey entries: Not available until the controller answers')
  expect(await button('Keyboard').isDisabled()).toBe(true)
  box.switches.open('sdk')
  // The entry comes back by itself when the controller answers again, with no reload.
  await button('Keyboard').and(open.page.locator(':enabled')).waitFor()
})

test('what is chosen and not applied, or looked for, outlasts a change of panel', async () => {
  await show('Unit')
  await find('radio', 'Radian (rad)').tap()
  // Leaves the unit chosen but not applied, and goes through another section before coming back to
  // it.
  await button('System').tap()
  await button('UDisk Import').tap()
  await select('File Type', 'Program')
  await button('Preferences').tap()
  await button('Unit').tap()
  await find('radio', 'Radian (rad)').and(open.page.locator('[aria-checked=true]')).waitFor()
  await button('System').tap()
  await button('UDisk Import').tap()
  await find('combobox', 'File Type').getByText('Program').waitFor()

  await show('Unit') // a new visit
  await find('radio', 'Degree (°)').and(open.page.locator('[aria-checked=true]')).waitFor()
})

test('after a lost link the open panel is read anew', async () => {
  await show('Navigation Bar')
  await see('10%')
  open.box.cut('socket')
  // The mask shows that the page has noticed the loss. The new step is set only after that, so the
  // page can learn it only by reading again.
  await open.page.locator('.panel-screen > .busy-mask').waitFor()
  open.box.settings.set({ speedStep: 20 })
  await open.box.open('socket')
  await untilConnected(open.page)
  await find('combobox', 'Step speed button, percentage of adjustment at a time')
    .getByText('20%')
    .waitFor()
})

test('what is open, typed and chosen outlasts the loss of either link', async () => {
  const { page, box } = open
  await show('Update')
  await select('Version Number:', '0.9.2')
  box.cut('socket')
  await page.locator('.panel-screen > .busy-mask').waitFor()
  // Awaited from before the link returns, so the new read cannot slip by.
  const isReadAnew = page.waitForResponse('**/getVersionList')
  await box.open('socket')
  await isReadAnew
  // Gives the page time to act on the answer. Without the pause, a choice that is wiped a moment
  // later would still pass.
  await page.waitForTimeout(200)
  expect(await find('combobox', 'Version Number:').innerText()).toBe('0.9.2')

  await show('Network')
  await button('Edit').tap()
  const editor = page.getByRole('dialog', { name: 'Edit network port' })
  // Losing the socket covers the whole screen, losing the controller only the panel. The child
  // selector keeps the two masks apart.
  for (const [link, covered] of [
    ['socket', '.panel-screen'],
    ['sdk', '.panel'],
  ] as const) {
    const cover = page.locator(`${covered} > .busy-mask`)
    box.cut(link)
    await cover.waitFor()
    await box.open(link)
    await cover.waitFor({ state: 'detached' })
    // The open dialog has to survive both losses.
    expect(await editor.count()).toBe(1)
  }
  await button('Cancel').tap()
})

test('the box does not restart for an operator who has not waited for the new teaching method', async () => {
  const method = (traits = {}) =>
    open.page.getByRole('button', { name: 'Wired Teaching', ...traits })
  // Keeps the change of method unanswered until the operator has cancelled.
  const answer = open.box.faults.hold(`${PREFERENCES}/set-primary-hmi`)
  await show('TeachPendant')
  await method().tap()
  await see('Existing programs and configurations will not be saved.')
  await button('Apply and Restart').tap()
  await button('Cancel').tap()
  answer()
  await method({ pressed: true }).waitFor()
  // The change itself is stored, but the box must go on running, since the operator no longer
  // waits for it.
  expect(await button('STOP').isEnabled()).toBe(true)
  // Puts the method back, as the next test expects to start from it.
  open.box.settings.set({ primaryHmi: 'vistrel' })
})

test('the teaching method switches only when the password is known and right', async () => {
  const wired = () => open.page.getByRole('button', { name: 'Wired Teaching' }).tap()
  setAdminPassword(open.box, 'tulip')
  refuse('/api/settings/password/findOne')
  await show('TeachPendant')
  await wired()
  await see(/No .*findOne/)
  // If it cannot be learnt whether a password is needed, no dialog may open that would let the
  // switch go ahead.
  expect(await open.page.getByRole('dialog').count()).toBe(0)

  delete open.box.faults.calls['/api/settings/password/findOne']
  await wired()
  await button('Confirm').tap()
  await type('Please enter the admin password', 'rose')
  await button('Apply and Restart').tap()
  await see('The password is wrong')
  // A wrong password leaves the method as it was, and the dialog stays open for another try.
  expect(stored().primaryHmi).toBe('vistrel')
  await type('Please enter the admin password', 'tulip')
  await button('Apply and Restart').tap()
  await see('continue operating with the wired teach pendant')
  expect(stored().primaryHmi).toBe('korvane')
})

test('a language whose texts do not come changes nothing; the next try changes page and box', async () => {
  await open.close() // its box is restarting
  open = await openPage()
  const { page } = open
  await show('Language')
  await select('System Language', 'Русский')
  // Blocks scripts only now, when the page itself has loaded, so just the texts of the new
  // language fail to come.
  await page.route('**/*.js', (route) => route.abort())
  await button('Apply').tap()
  await see('The texts of this language could not be loaded.')
  // Neither the box nor the browser's storage may have moved to a language that the page cannot
  // show.
  expect([stored().lang, await page.evaluate(() => localStorage.lang)]).toEqual(['en', 'en'])

  await page.unroute('**/*.js')
  await button('Apply').tap()
  // The notice already comes in Russian, so the page has changed over; the box is asked
  // separately.
  await see('Перезапустите клиент')
  await expect.poll(() => stored().lang).toBe('ru')
})
