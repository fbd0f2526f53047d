import { readdirSync } from 'node:fs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { addressOf } from '../../box/subjects/app-store/catalogue'
import { LARGEST_PACKAGE } from '../../box/subjects/app-store/routes'
import { dialogs } from '@/kit/dialogs/open'
import { passing } from '@/kit/toasts/passing'
import { ACTIONS, carryOut } from '@/screens/app-store/actions'
import { SECTIONS, UPDATABLE } from '@/screens/app-store/menus'
import { StoreSession } from '@/screens/app-store/session'
import { goTo } from '@/shell/navigation/go'
import { isDisabled } from '@/shell/sidebar/menu'
import { on } from '@/store/bus'
import { freeAddress } from '@test/helpers/address'
import { BrowserSocket } from '@test/helpers/browser-socket'
import { answer, leave } from '@test/helpers/operator'

// Vitest lifts these mocks above the imports, so the modules under test get them too.
vi.mock('@/shell/navigation/go', () => ({ goTo: vi.fn() }))
vi.mock('@/shell/sidebar/menu', () => ({ isDisabled: vi.fn(() => false) }))
vi.stubGlobal('WebSocket', BrowserSocket)
vi.stubGlobal('localStorage', { getItem: () => null })

let box: Box
let store: StoreSession
let connection: AbortController

beforeEach(async () => {
  const address = await freeAddress()
  box = await startBox({ address, pace: 100, restartTime: 10 })
  connection = new AbortController()
  store = new StoreSession({ address, signal: connection.signal })
  store.view.isShown = true
  await store.startUp()
  // Pushed news reaches the session through the channel, so no test starts before that is open and
  // the first list is in.
  await expect.poll(() => store.channel?.isOpen && !store.list.loading).toBe(true)
})
afterEach(() => {
  // The session ends before its box does, so that it does not take the stop of the box for a lost
  // link.
  connection.abort()
  vi.resetAllMocks()
  leave()
  passing.clear()
  box.stop()
})

const names = () => store.state.apps.map(({ name }) => name)
const toasts = () => [...passing.values()].map(({ text }) => text).join('\n')
const versionId = (name: string) => box.appStore.named(name)!.versions[0].id

/**
 * `bytes` sets the length of the file, whose content is all zeros.
 */
function formWith(name: string, bytes = 1) {
  const form = new FormData()
  form.append('file', new File([new Uint8Array(bytes)], name))
  return form
}

test('the sections filter, and only the latest request fills the list', async () => {
  await store.show('installed', SECTIONS.installed[1])
  expect(names()).toEqual(['glue-dispenser'])
  await store.show('all', SECTIONS.all[2])
  expect(store.state.apps.map(({ pluginType }) => pluginType)).toEqual([2, 2, 2, 2, 2])

  box.faults.calls['/app/getAppList'] = { delay: 200 }
  // Left unawaited, so that three requests for the list are under way at once, the one for
  // `UPDATABLE` being the last.
  const slow = [store.pull(), store.search('label')]
  await store.show('installed', UPDATABLE)
  // Once the earlier requests have settled too, a late answer has had its chance to overwrite the
  // list.
  await Promise.all(slow)
  expect(names()).toEqual(['cycle-counter', 'markup-sample'])
})

test('an update waits for a restart of the controller, which is asked for, and which the store outlives', async () => {
  // The update is installed but not yet active: the app still reports 1.2.0, with `isRestart` set,
  // and becomes 1.3.0 after the restart.
  await carryOut(store, 'update', store.appNamed('cycle-counter')!)
  await expect
    .poll(() => store.appNamed('cycle-counter'))
    .toMatchObject({ version: '1.2.0', isRestart: 1, isUpdate: 0 })

  // Long enough for the controller to be still down when the last line looks at it.
  box.options.restartTime = 60_000
  for (const button of ['cancel', 'confirm']) {
    // In the second round this shows that "cancel" restarted nothing.
    expect(box.isOpen('sdk')).toBe(true)
    // Awaited only after the answer, since it waits for the dialog. The restart is asked for
    // through another app, yet it completes the update of cycle-counter as well.
    const ended = carryOut(store, 'restart', store.appNamed('data-bridge')!)
    expect(await answer(button)).toContain('restarts the controller')
    await ended
  }
  expect(store.appNamed('cycle-counter')).toMatchObject({ version: '1.3.0', isRestart: 0 })
  expect([box.isOpen('sdk'), store.channel!.isOpen]).toEqual([false, true])
})

test('"Open" is barred without a page, and while the sidebar bars the configuration', async () => {
  await store.show('all')
  const notebook = store.appNamed('path-notebook')!
  const isBarred = ACTIONS.open.isBarred!
  expect([notebook, { ...notebook, jumptoDTO: undefined }].map(isBarred)).toEqual([false, true])

  // From here on the sidebar bars the configuration alone. The same notebook that could be opened
  // above is now barred, and `carryOut` keeps to that as well.
  vi.mocked(isDisabled).mockImplementation(({ screen }) => screen === 'Installation')
  expect(isBarred(notebook)).toBe(true)
  await carryOut(store, 'open', notebook)
  expect(goTo).not.toHaveBeenCalledWith('Installation')
})

test('what the store refuses is shown, and changes nothing', async () => {
  await carryOut(store, 'update', store.appNamed('markup-sample')!)
  await expect.poll(() => store.appNamed('markup-sample')?.isRestart).toBe(1)
  // The listing is recursive, so a package that a refused request left in any folder of the box
  // would show.
  const before = [box.appStore.data, readdirSync(box.folder, { recursive: true })]
  const download = (url: string) =>
    store.ask('POST /appVersion/downloadApp', { url, appName: 'cycle-counter', version: '1.2.0' })
  const uninstall = (versionId: number) => store.ask('POST /appVersion/uninstallApp', { versionId })

  // The requests are functions, so that each starts in its own turn, after the toasts of the one
  // before are gone. The sizes go just past the border: `LARGEST_PACKAGE + 1` is one byte too
  // many.
  const cases: [string, () => Promise<unknown>][] = [
    ['version already exists', () => download(addressOf('cycle-counter', '1.2.0'))],
    ['File link error', () => download('http://127.0.0.1:8090/api/settings/preferences/shutdown')],
    ['invalid ID', () => uninstall(5)],
    ['cannot remove active version', () => uninstall(versionId('markup-sample'))],
    ['disable before', () => uninstall(versionId('cycle-counter'))],
    [
      'does not support',
      () => store.ask('POST /app/openApp', { appId: store.appNamed('cycle-counter')!.id }),
    ],
    ['package exception', () => store.ask('POST /app/uploadApp', formWith('../x-1.0.0.app'))],
    ['package exception', () => store.ask('POST /sysConfig/uploadRobot', formWith('../x.app'))],
    [
      'Insufficient space',
      () => store.ask('POST /app/uploadApp', formWith('x-1.0.0.app', LARGEST_PACKAGE + 1)),
    ],
    ['File not exist', () => store.ask('GET /app/getServerApp', { path: '/etc' })],
    ['File not exist', () => store.ask('POST /app/saveServerApp', { path: '/etc/x-1.0.0.app' })],
  ]
  for (const [text, request] of cases) {
    // Without this, a text left by an earlier case could pass for the answer to this one.
    passing.clear()
    await expect(request()).rejects.toThrow()
    expect(toasts()).toContain(text)
  }
  expect([box.appStore.data, readdirSync(box.folder, { recursive: true })]).toEqual(before)
})

test('a failed request or installation is never told as done', async () => {
  await store.show('all')
  const planner = store.appNamed('shift-planner')!
  // The request itself is cut off here, so the installation never begins.
  box.faults.calls['/appVersion/downloadApp'] = { drop: true }
  await carryOut(store, 'install', planner)
  expect(toasts()).toBe('Network error')
  expect(await answer('ok')).toContain('Installation failed')

  // Calls must get through again, for this time the request is accepted and the installation fails
  // afterwards. That news comes later, hence the polling.
  box.faults.mendCalls()
  box.switches.failNextInstallation(10016)
  await carryOut(store, 'install', planner)
  await expect.poll(toasts).toContain('Insufficient space')
  expect(await answer('close')).toContain('check network connection')
  await expect
    .poll(() => store.appNamed('shift-planner'))
    .toMatchObject({ isInstalled: 0, IsReinstall: 3 })
})

test('a store that answers 404 shows one notice, which leads home', async () => {
  box.switches.setStoreAway(true)
  // Both requests meet the 404, yet together they give one dialog and no toast.
  await Promise.all([store.startUp(), store.reload()])
  expect([dialogs.value.length, toasts()]).toEqual([1, ''])
  expect(await answer('back')).toContain('starting or updating')
  await expect.poll(() => goTo).toHaveBeenCalledWith('Dashboard')

  // The notice was answered, but the store is still away, so the next start shows it again.
  await store.startUp()
  expect(dialogs.value).toHaveLength(1)
  box.switches.setStoreAway(false)
  // Nothing is tapped or asked here: the session finds out by itself that the store is back, and
  // closes the notice. That may take longer than the second for which a poll waits by default.
  await expect.poll(() => dialogs.value, { timeout: 5000 }).toEqual([])
})

test('the end of an upgrade is learnt though the channel was cut, and that is no lost link', async () => {
  const lost = vi.fn()
  const stop = on('linkLost', lost)
  // Held, so that the upgrade cannot end before the channel is cut.
  box.switches.holdStore(true)
  await store.ask('POST /sysConfig/uploadRobot', formWith('store-3.0.0.app'))
  await store.upgrade.begin()
  box.cut('appStore')
  box.switches.holdStore(false)
  // The channel opens again only after the end, so the session cannot hear of it as it happens and
  // has to ask.
  await expect.poll(() => box.appStore.isUpgrading).toBe(false)
  await box.open('appStore')

  await expect.poll(() => store.config.value?.version).toBe('3.0.0')
  expect(store.upgrade.isRunning.value).toBe(false)
  expect(lost).not.toHaveBeenCalled()
  stop()
})

test('a page of a foreign origin is not heard', async () => {
  const url = `http://${box.options.address}:8010/app/getEnum`
  // Node's fetch sends the origin it is given, whereas a browser sets that header itself.
  expect((await fetch(url, { headers: { origin: 'http://example.com' } })).status).toBe(403)
})
