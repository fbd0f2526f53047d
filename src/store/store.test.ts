/*
 * Runs the store as a page would, against a session storage that is a plain map. Each test gets a
 * store of its own: `load` drops the cached modules and imports them again, so no state passes
 * from one test to the next. A second `load` within a test plays the reload of a page, because the
 * map outlives the modules. Tests dispatch values and then read `state` or the getters that follow
 * from them.
 */
import { nextTick, watch } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { newNodes } from '@/shared/program/vuro-program'

/**
 * Lives outside the modules of the store, so a second `load` finds what the first one saved.
 */
const storage = new Map<string, string>()
/**
 * The longest single text that `setItem` takes, not a sum over all entries: a long entry can fail
 * while shorter ones still go in.
 */
let capacity = Infinity
vi.stubGlobal('sessionStorage', {
  getItem: (name: string) => storage.get(name) ?? null,
  removeItem: (name: string) => storage.delete(name),
  setItem(name: string, text: string) {
    // The name is the one that browsers give to a full storage. It is thrown before the map
    // changes, so an older entry stays.
    if (text.length > capacity) throw new DOMException('full', 'QuotaExceededError')
    storage.set(name, text)
  },
})

/** As after a load of the page. */
async function load() {
  // Without this, `import()` would hand back the cached modules with their old state, and a second
  // `load` would be no reload.
  vi.resetModules()
  return {
    ...(await import('./index')),
    getters: await import('./getters'),
    ...(await import('./has')),
    ...(await import('./keep')),
  }
}
let store: Awaited<ReturnType<typeof load>>
beforeEach(async () => {
  // Storage is emptied before the store loads, so nothing of the test before can be picked up.
  capacity = Infinity
  storage.clear()
  store = await load()
})

test('what depends on the version of the backend', () => {
  const { dispatch, getters, state } = store
  // The rows stand on both sides of each limit: 15.12 and 15.13, 29.0 and 29.1, 32.9 and 33.0. The
  // Modbus pages are no plain "from this version on": 15.13 has them, 28.9 has not, and 29.1 has
  // them again.
  const cases = [
    // minor, patch, newer Modbus pages, program tree
    [0, 0, false, false],
    [15, 12, false, false],
    [15, 13, true, false],
    [28, 9, false, false],
    [29, 0, false, false],
    [29, 1, true, false],
    [30, 0, true, false],
    [32, 9, true, false],
    [33, 0, true, true],
  ] as const
  for (const [minor, patch, modbus, tree] of cases) {
    dispatch('ipConnect/backendInterfaceVersion', `1.${minor}.${patch}.0`)
    // Minor and patch stand on both sides only so that a failure shows which row it was.
    expect([minor, patch, store.has.modbusPages]).toEqual([minor, patch, modbus])
    expect([minor, patch, getters.backendSupportProgramTree.value]).toEqual([minor, patch, tree])
  }

  // The version is still 1.33.0 from the last row, so the program tree counts as supported here.
  dispatch('data/isTempProgram', false)
  expect(getters.proFileNoSave.value).toBe(true) // the tree is not consistent with its file
  // A dispatch replaces the whole value, so the other customizations are copied along. With
  // `enableAgv` the tree is off in spite of the version, and the program no longer counts as
  // unsaved.
  dispatch('data/customizationData', { ...state.data.customizationData, enableAgv: true })
  expect(getters.backendSupportProgramTree.value).toBe(false)
  expect(getters.proFileNoSave.value).toBe(false)
})

// A paused program locks the others unless it may be edited. Automatic mode locks them too, even
// when stopped, unless the box is in local mode: compare the last two rows.
test.each([
  // runtime, may be edited while running, automatic, local, disabled
  ['Stopped', false, false, false, false],
  ['Paused', false, false, false, true],
  ['Paused', true, false, false, false],
  ['Paused', true, true, true, false],
  ['Stopped', true, true, false, true],
] as const)(
  '%s, edit %s, automatic %s, local %s: programs locked %s',
  (run, edit, auto, local, is) => {
    store.dispatch('data/runStatusNow', run)
    store.dispatch('data/runProgramEditState', edit)
    store.dispatch('data/isAuto', auto)
    store.dispatch('data/isLocalMode', local)
    expect(store.getters.programActionDisabled.value).toBe(is)
  },
)

// `showIpDialog` may be one word or a list, and the two environments don't exclude each other:
// "native" with "list" gives both. With no config at all neither holds.
test.each([
  [undefined, false, false, 'webview'],
  [{ showIpDialog: 'native', htmlSource: '' }, true, false, 'webview'],
  [{ showIpDialog: ['list', 'input'], htmlSource: 'steering' }, false, true, 'steering'],
  [{ showIpDialog: ['native', 'list'] }, true, true, 'webview'],
])('a host with %j', async (config, webView, browser, source) => {
  // Set before the getters are first read: the global is not reactive, so a computed value would
  // not notice a later change.
  vi.stubGlobal('webConfig', config)
  const { isWebViewEnv, isBrowserEnv, htmlSource } = store.getters
  expect([isWebViewEnv.value, isBrowserEnv.value, htmlSource.value]).toEqual([
    webView,
    browser,
    source,
  ])
})

test('both links are up, or one is missing, at once', () => {
  const { dispatch, state } = store
  dispatch('ipConnect/backendWsRes', true)
  expect(state.ipConnect.bothWsRes).toBe(false)
  dispatch('ipConnect/controlWsRes', true)
  expect(state.ipConnect.bothWsRes).toBe(true)

  // With `flush: 'sync'` the watcher runs inside each dispatch. By default it would wait for the
  // next tick, and `seen` would still be empty at the check.
  const seen: boolean[] = []
  watch(
    () => state.ipConnect.bothWsRes,
    (both) => seen.push(both),
    { flush: 'sync' },
  )
  dispatch('ipConnect/controlWsRes', false)
  dispatch('ipConnect/backendWsRes', false)
  // The first lost link already makes it false; the second changes nothing, so there is one entry
  // and not two.
  expect(seen).toEqual([false])
})

test('what belongs to the link or to the box goes with it, and no more', () => {
  const { dispatch, forget, state } = store
  dispatch('ipConnect/cacheConnect', true)
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/curRobotInfo', { ip: '127.0.0.1' } as never)
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/runStatusNow', 'Running')
  dispatch('data/ioOperationalMode', { value: true, ioNum: 3 })
  dispatch('data/cacheUnitData', 'Imperial')
  dispatch('data/cacheprogramName', 'welding')
  // Forgetting the link resets the robot's status but not the program's run status, which goes
  // only with the box.
  forget('link')
  const { robotStatusNow, runStatusNow } = state.data
  expect([robotStatusNow, runStatusNow]).toEqual(['NoController', 'Running'])
  forget('box')
  // The choice of a connection outlasts both, as does the name of the program below.
  expect(state.ipConnect).toMatchObject({
    cacheConnect: true,
    backendWsRes: false,
    curRobotInfo: null,
  })
  expect(state.data).toMatchObject({
    runStatusNow: 'Stopped',
    ioOperationalMode: { value: false, ioNum: -1 },
    cacheUnitData: 'IMPERIAL',
    cacheprogramName: 'welding',
  })
})

test('an equal value wakes nobody', async () => {
  const { dispatchChange, state } = store
  const woken = vi.fn()
  watch(() => state.data.CURRENT_JOINT_POSITIONS, woken)
  // Three new arrays, two of them equal. Compared by identity they would wake the watcher three
  // times; compared by content, [1, 2] and [1, 3] wake it once each.
  for (const joints of [
    [1, 2],
    [1, 2],
    [1, 3],
  ]) {
    dispatchChange('data/CURRENT_JOINT_POSITIONS', joints)
    // Watchers run once per tick, so without this wait the three dispatches would merge into one
    // call.
    await nextTick()
  }
  expect(woken).toHaveBeenCalledTimes(2)
})

test('a reload keeps a chosen connection and its data', async () => {
  const { dispatch, saveStore } = store
  saveStore()
  expect(storage.size).toBe(0) // no control box is chosen

  dispatch('ipConnect/cacheConnect', true)
  dispatch('ipConnect/hbBkndRenum', 2)
  dispatch('data/cacheprogramName', 'welding')
  dispatch('data/cacheNodes', newNodes())
  saveStore()

  // These names hide the store of `beforeEach`: from here on the test looks at the reloaded page.
  const { restoreStore, state } = await load()
  await restoreStore()
  expect(state.ipConnect).toMatchObject({ cacheConnect: true, hbBkndRenum: 2 })
  expect(state.data.cacheprogramName).toBe('welding')
  expect(state.data.cacheNodes).toHaveLength(2)
  // Restoring also takes the entries out of the storage.
  expect([...storage]).toEqual([])
})

test('a document that fits nowhere does not cost the connection, and leaves nothing of itself', async () => {
  const { dispatch, saveStore } = store
  dispatch('ipConnect/cacheConnect', true)
  const { cacheMain } = store.state.data
  // 500 times the two nodes of a new program make 1000, meant to be too long for the capacity
  // below, while the connection still fits.
  const Nodes = Array.from({ length: 500 }, newNodes).flat()
  dispatch('data/cacheMain', { VuroProgram: { ...cacheMain.VuroProgram, Nodes } })
  dispatch('data/isTempProgram', true)
  capacity = 50_000
  saveStore()

  const { restoreStore, state } = await load()
  await restoreStore()
  expect(state.ipConnect.cacheConnect).toBe(true)
  // The flag was true when saved. It belongs to the document, so it must not come back without it.
  expect(state.data.isTempProgram).toBe(false)
})

test('roles open routes', async () => {
  // Imported after `load`, so it dispatches into the same store instance that the test reads.
  const { generateRoutes } = await import('./routes')
  const route = (path: string, roles?: string[], children = []) => ({
    path,
    redirect: '/',
    meta: { roles },
    children,
  })
  const guarded = [
    route('/all', undefined, [route('/all/expert', ['expert'])] as never),
    route('/expert', ['expert'], [route('/expert/all')] as never),
  ]
  const menu = [route('/dashboard')]
  // Lists paths in the order of the JSON, a parent before its children. The redirects "/" don't
  // match, since the pattern wants a character after the slash.
  const paths = () => JSON.stringify(store.state.permission.routes).match(/\/[a-z/]+/g)

  generateRoutes([], menu, guarded)
  // "/all" is open to everybody, yet its child is filtered by its own roles. A parent that is
  // refused takes its children along, even open ones such as "/expert/all".
  expect(paths()).toEqual(['/dashboard', '/all'])
  generateRoutes(['expert'], menu, guarded)
  expect(paths()).toEqual(['/dashboard', '/all', '/all/expert', '/expert', '/expert/all'])
  // An admin gets the very array that was passed in, not a filtered copy, hence `toBe`.
  expect(generateRoutes(['admin'], menu, guarded)).toBe(guarded)
})

test('a key that is given twice throws', async () => {
  const { joinKeys, lasting } = await import('./key')
  const [a, b] = [lasting(0), lasting(0)]
  // `a` stands in the first and third group, so the check has to span all groups and not just
  // neighbours.
  expect(() => joinKeys({ a }, { b }, { a })).toThrow('"a" is given twice')
})
