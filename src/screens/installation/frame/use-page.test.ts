/*
 * Tests `usePage` together with the navigation and the host, on a fake clock. Before each test a
 * small `Screen` provides a new host and opens 'Wizards', whose setup hands its page and step out
 * through module variables. The tests drive these and then look at the host, the store or
 * `page.data`. `stored` plays the control box: a read returns what it holds at that moment.
 */
import { h, KeepAlive, nextTick, type App, type Ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sharedValue } from '@/link/installation/shared-value'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { createApp } from '@test/helpers/no-page'
import { useNavigation } from '../navigation'
import { askBeforeLeaving, createHost, provideHost, type Host } from './host'
import type { PageRecord } from './record'
import { usePage, type Page } from './use-page'

// Vitest lifts the `vi.mock` calls above the imports, so the modules under test already load with
// these replacements.
vi.mock('vue-router', () => ({ onBeforeRouteLeave() {} }))
vi.mock('@/shell/navigation/go', () => ({}))
vi.mock('./trip', () => ({}))
vi.stubGlobal('sessionStorage', { getItem: () => null, removeItem() {} })

let app: App
let host: Host
let screen: ReturnType<typeof useNavigation>
/**
 * A `Wizards` that is mounted anew overwrites this, while a promise taken before still belongs to
 * the earlier page.
 */
let page: Page<string>
let step: Ref<string | undefined>
let mayLeave = true
let stored: string

const Wizards = {
  setup() {
    page = usePage(async () => stored)
    step = page.step((name) => `Wizard ${name}`)
    askBeforeLeaving(() => mayLeave)
    return () => null
  },
}
const Screen = {
  setup() {
    provideHost((host = createHost()))
    const records = ['Wizards', 'Other'].map((key) => ({ key, section: 'General' }) as PageRecord)
    screen = useNavigation(records, host)
    // The same component is drawn for either key, so 'Other' differs from 'Wizards' only by its
    // record.
    return () => host.page && h(Wizards)
  },
}

beforeEach(async () => {
  stored = 'read'
  vi.useFakeTimers()
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/installationDataIsChange', false)
  app = createApp(() => h(KeepAlive, () => h(Screen)))
  app.mount({})
  await screen.openPage('Wizards')
  await nextTick()
})
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

test('the breadcrumb names the open step and closes it; it goes with its page', async () => {
  step.value = 'A'
  expect(screen.openStep.value?.title()).toBe('Wizard A')
  await screen.closeStep()
  expect([step.value, screen.openStep.value, host.page?.key]).toEqual([
    undefined,
    undefined,
    'Wizards',
  ])

  step.value = 'B'
  await screen.closePage()
  await nextTick()
  expect(screen.openStep.value).toBeUndefined()
})

test('what a wizard holds is not dropped by the breadcrumb or Back unasked', async () => {
  step.value = 'A'
  mayLeave = false
  await screen.closeStep()
  await screen.closePage()
  expect([step.value, host.page?.key]).toEqual(['A', 'Wizards'])
  // `beforeEach` doesn't set this, so later tests would inherit the refusal.
  mayLeave = true
})

test('new capabilities close the page only a moment after the work that holds it, even if that fails', async () => {
  const learn = () => dispatch('data/uniqueFunction', { ...state.data.uniqueFunction })
  learn() // for the first time: until now nothing was known
  await nextTick()
  const work = new Promise((_, fail) => setTimeout(fail, 5000, new Handled()))
  // The work is meant to fail; without this catch its rejection would count as an unhandled error.
  page.holdOpen(work).catch(() => {})
  learn()
  // The work fails at 5000 ms. The page must still be there at 5400 and be gone by 5600.
  await vi.advanceTimersByTimeAsync(5400)
  expect(host.page).toBeDefined()
  await vi.advanceTimersByTimeAsync(200)
  expect(host.page).toBeUndefined()
})

test.each([
  ['is refused', new Handled(), false],
  ['gets no reply', new Unanswered(), true],
])('a change that %s', async (_, failure, isUnsaved) => {
  expect(await page.change(() => Promise.reject(failure))).toBe(false)
  // A refusal leaves the flag at the false from `beforeEach`. Without a reply the box may have
  // taken the change, so it counts as unsaved.
  expect(state.data.installationDataIsChange).toBe(isUnsaved)
})

test('what another screen shows is read anew when a change is taken after its page was left', async () => {
  const read = vi.fn(async () => 'known')
  let take = (_answer: unknown) => {}
  const taken = page.change(() => new Promise((answer) => (take = answer)))
  await screen.closePage()
  const stop = sharedValue(read).show()
  await vi.advanceTimersByTimeAsync(0)
  expect(read).toHaveBeenCalledTimes(1)
  stored = 'changed'
  take('done')
  await taken
  await vi.advanceTimersByTimeAsync(0)
  expect(read).toHaveBeenCalledTimes(2)
  expect(page.data).toBe('changed') // the arm's tool follows from such a list
  stop()
})

test('a page that is left and opened again reads behind its last changes', async () => {
  const sent = new Promise((answer) => setTimeout(answer, 1000))
  const changes = [page.change(() => sent), page.change(async () => (stored = 'changed'))]
  await screen.closePage()
  await screen.openPage('Wizards')
  await vi.advanceTimersByTimeAsync(900)
  // At 900 ms the first change needs another 100 and the second waits behind it. A read now would
  // give 'read', which is about to be outdated.
  expect([page.data, page.isLocked]).toEqual([undefined, true])
  await vi.advanceTimersByTimeAsync(100)
  expect(await Promise.all(changes)).toEqual([true, true])
  expect(page.data).toBe('changed')
})

test.each([
  ['Other', false],
  ['Wizards', true],
])(
  'a machine that takes long over a change keeps no page from being shown, and locks its own: %s',
  async (key, isLocked) => {
    const sent = new Promise((answer) => setTimeout(answer, 20_000))
    const slow = page.change(() => sent.then(() => (stored = 'changed')))
    await screen.closePage()
    await screen.openPage(key)
    await vi.advanceTimersByTimeAsync(2000)
    expect([page.data, page.isLocked]).toEqual(['read', isLocked])
    const next = vi.fn(async (_data: string) => {})
    void page.change(next)
    await vi.advanceTimersByTimeAsync(18_000)
    await slow
    // `next` was requested at 2000 ms, while 'read' was shown, yet it runs once, after the slow
    // change, and gets 'changed'.
    expect([page.data, page.isLocked, next.mock.calls]).toEqual(['changed', false, [['changed']]])
  },
)

test('nothing of another installation is shown until the new one was read', async () => {
  expect(page.data).toBe('read')
  dispatch('data/cacheinstallationName', 'Other')
  await Promise.resolve()
  // The value is the same before and after, so only this gap proves that the old data was dropped.
  expect(page.data).toBeUndefined()
  await vi.advanceTimersByTimeAsync(0)
  expect(page.data).toBe('read')
})
