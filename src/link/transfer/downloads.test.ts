/*
 * Drives the download code from both of its ends. Messages to the host land in `sent`, and
 * `report` plays the host by calling back under the name that a request carried. Backend calls
 * land in `asked` and are answered from the queues in `answers`. Before each test `load` imports
 * the modules anew on fake time, so the running tasks, the names on their way and the recorded
 * steps start empty.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ControllerInfo } from '@/shared/robot/machine'

/**
 * The factory may use `toast` because the code under test is first imported in `load`, when this
 * constant is set.
 */
const toast = vi.fn()
vi.mock('@/kit/toast', () => ({ toast }))
vi.mock('@/kit/ask', () => ({ tell: vi.fn() }))

const sent: any[] = []
/**
 * One queue per path, used up in order. `beforeEach` doesn't empty it, so a test sets the queues
 * that it needs.
 */
const answers: Record<string, unknown[]> = {}
const asked: unknown[] = []
vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
  const path = new URL(url).pathname
  asked.push([path, JSON.parse(String(body))])
  return new Response(JSON.stringify({ code: 200, data: answers[path].shift() }))
})

/** The page as loaded in a host, connected to a control box. */
async function load() {
  // The map of running tasks and the names on their way live in module variables; without this a
  // task left open would take a place in the next test.
  vi.resetModules()
  const post = (text: string) => void sent.push(JSON.parse(text))
  vi.stubGlobal('vuroJsBridge', { webToNativeRpcBridge: post })
  const { dispatch } = await import('@/store')
  dispatch('ipConnect/backendIP', '127.0.11.6')
  // Without this flag a backend job fails before it sends a request.
  dispatch('ipConnect/backendWsRes', true)
  const { on } = await import('@/store/bus')
  const steps: string[] = []
  on('download', ({ step }) => steps.push(step))
  const connection = await import('../connection/connection')
  connection.beginConnection({ ip: '127.0.11.6' } as ControllerInfo, 0)
  return {
    dispatch,
    steps,
    ...connection,
    ...(await import('./downloads')),
    ...(await import('./save-file')),
  }
}
let page: Awaited<ReturnType<typeof load>>

beforeEach(async () => {
  vi.useFakeTimers()
  toast.mockClear()
  // The arrays are emptied in place, since the bridge and `fetch` hold on to these same two.
  sent.length = asked.length = 0
  page = await load()
})

const requested = () =>
  sent.filter(({ method }) => method === 'downloadFile').map(({ params }) => params)

/** The host reports on a download. */
async function report(request: { callbackName: string }, params: object) {
  const text = JSON.stringify({ request: true, id: 'h', method: request.callbackName, params })
  ;(globalThis.vuroJsBridge as any).nativeToWebRpcBridge(text)
  // No time passes, but the promises that wait for the report get their turn.
  await vi.advanceTimersByTimeAsync(0)
}

test('a file for the tablet is asked for once, followed and kept under the name that the host gave', async () => {
  vi.setSystemTime(1_704_164_645_678)
  const file = { url: 'http://127.0.11.6:8090/a', name: 'a.b.zip' }
  const saved = page.saveFile(file, { isStamped: true })
  // The first call noted the name a moment ago, so the second gives nothing and asks the host for
  // nothing.
  expect(await page.saveFile(file)).toBeUndefined()
  const [request, ...others] = requested()
  expect(others).toEqual([])
  expect(request).toMatchObject({
    httpMethod: 'GET',
    path: '/Download/',
    timestamp: 1_704_164_645_678,
    outputName: 'a.b_1704164645.zip',
  })
  // Status 3 ends the download. It also frees the name, which is why the same file can be asked
  // for again below.
  await report(request, { status: 3, outputFileName: 'a.b (1).zip' })
  expect(await saved).toBe('a.b (1).zip')

  const refused = page.saveFile({ ...file, body: { id: 1 } })
  // A body to be posted travels as JSON in the place of the method.
  expect(requested()[1].httpMethod).toBe('{"id":1}')
  await report(requested()[1], { status: 5 })
  expect(await refused).toBeUndefined()
  expect(toast.mock.calls.filter(([, type]) => type === 'error')).toEqual([
    ['Failed to privilege grant.', 'error'],
  ])
})

test('a download that the host forgets frees its name; a late report still counts', async () => {
  const file = { url: 'http://127.0.11.6:8090/a', name: 'a.zip' }
  const forgotten = page.saveFile(file)
  await vi.advanceTimersByTimeAsync(29_000)
  void page.saveFile(file)
  expect(requested()).toHaveLength(1)
  // Now exactly 30,000 ms have passed without a report. The name is held only while less than that
  // has passed, so this call gets through.
  await vi.advanceTimersByTimeAsync(1000)
  void page.saveFile(file)
  expect(requested()).toHaveLength(2)
  // The callback name holds the request's own timestamp, so the first request still has its
  // listener beside that of the second.
  await report(requested()[0], { status: 3 })
  expect(await forgotten).toBe('a.zip')
})

test('the time left follows from the speed of the last half second', async () => {
  const heard: unknown[] = []
  void page.saveByHost({ url: 'a', name: 'a' }, (progress) => heard.push(progress))
  const [request] = requested()
  await report(request, { status: 1 })
  await report(request, { status: 2, download: 1000, total: 10_000 })
  await report(request, { status: 2, download: 2000, total: 10_000 })
  // The first report has nothing to compare with, so no time is given. Then 1000 bytes in 0.5 s
  // make 2000 a second, and the 8000 left take 4 s.
  expect(heard).toEqual([
    { percent: 0 },
    { percent: 10, secondsLeft: undefined },
    { percent: 20, secondsLeft: 4 },
  ])
})

const job = (name: string) => ({
  start: { url: `/${name}` as '/api/file/save', method: 'post', data: { rule: 1 } } as const,
  poll: { url: `/${name}/state` as '/api/file/save', method: 'post' } as const,
})

test('a task packs files and brings them to their place', async () => {
  const task = page.createTask({ compress: job('pack'), transfer: job('bring') })
  answers['/pack'] = ['tmp1']
  answers['/pack/state'] = [{ percent: 50 }, { percent: 100 }]
  answers['/bring'] = [{ realFileName: 'tmp2' }]
  answers['/bring/state'] = [{ percent: 100, time: 1 }]
  const end = page.startTask(task)
  // One millisecond short of the second look, so the 50 of the first still stands.
  await vi.advanceTimersByTimeAsync(999)
  expect(task).toMatchObject({ status: 'compressing', progress: { compress: 50 } })
  await vi.advanceTimersByTimeAsync(1)
  expect(await end).toBe(true)
  expect(task).toMatchObject({ status: 'completed', data: { outputName: 'tmp2' } })
  // The name from `/pack` is handed to `/bring`, whose own answer then replaces it for the
  // polling. No output name was configured, so the task takes that one too.
  expect(asked).toEqual([
    ['/pack', { rule: 1 }],
    ['/pack/state', { realFileName: 'tmp1' }],
    ['/pack/state', { realFileName: 'tmp1' }],
    ['/bring', { rule: 1, realFileName: 'tmp1', outputName: '' }],
    ['/bring/state', { realFileName: 'tmp2' }],
  ])
  // `downloadComplete` comes from the end of the whole task, not from the transfer, so it is told
  // once.
  expect(page.steps.join(' ')).toBe(
    'taskCreated compressStart compressStarted compressProgress compressProgress compressComplete ' +
      'downloadStart downloadStarted downloadProgress downloadComplete',
  )
})

test('a task that fails says so once, a cancelled one is no failure', async () => {
  answers['/pack'] = ['tmp', 'tmp', 'tmp']
  answers['/pack/state'] = [{ percent: -1 }, { percent: 1 }]
  const start = () => page.startTask(page.createTask({ compress: job('pack') }))
  expect(await start()).toBe(false)
  // `splice(0)` also empties the list, so the next check sees the steps of the second task alone.
  expect(page.steps.splice(0).slice(-2)).toEqual(['compressError', 'taskError'])

  const task = page.createTask({ compress: job('pack') })
  const end = page.startTask(task)
  await vi.advanceTimersByTimeAsync(500)
  page.cancelTask(task)
  // The abort makes the running job throw, but an aborted signal leads past the failure steps, so
  // `taskCancelled` stays the last.
  expect([await end, task.status, page.steps.at(-1)]).toEqual([false, 'cancelled', 'taskCancelled'])

  page.dispatch('ipConnect/backendWsRes', false)
  expect(await start()).toBe(false)
  // Two calls for each of the first two tasks. The third found the connection lost and sent none,
  // so its answer stays in the queue.
  expect(asked).toHaveLength(4)
})

test('a task outlasts a change of arm, ends without a word with its box, and fails at any percentage below 0', async () => {
  answers['/pack'] = ['tmp', 'tmp']
  answers['/pack/state'] = [{ percent: 1 }, { percent: 2 }, { percent: -7 }]
  const task = page.createTask({ compress: job('pack') })
  const end = page.startTask(task)
  await vi.advanceTimersByTimeAsync(500)
  // A task is bound to the signal of the box, not to that of the arm.
  page.beginArmSwitch(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect(task.progress.compress).toBe(2)
  page.endConnection()
  expect([await end, page.steps.at(-1)]).toEqual([false, 'compressProgress'])

  page.beginConnection({ ip: '127.0.11.6' } as ControllerInfo, 0)
  // The first task took two of the three states before its box was left, so this one meets the -7.
  expect(await page.startTask(page.createTask({ compress: job('pack') }))).toBe(false)
  expect(page.steps.at(-1)).toBe('taskError')
})

test('three tasks run at once, each as long as the host speaks of its file', async () => {
  const start = () => {
    const task = page.createTask({ device: () => ({ url: 'a' }), outputName: 'a.zip' })
    return { task, end: page.startTask(task) }
  }
  const [first, second] = [start(), start(), start()]
  // `createTask` checks the number of running tasks and throws at once; the check in `startTask`
  // would show as a rejected promise.
  expect(start).toThrow('Maximum concurrent downloads exceeded (3)')
  await vi.advanceTimersByTimeAsync(20_000)
  await report(requested()[0], { status: 2, download: 512, total: 2048 })
  expect(first.task.progress.download).toBe(25)
  // 40 s in all: the second task has heard nothing for longer than 30 s, while the first was
  // reported on 20 s ago.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await second.end).toBe(false)
  expect(second.task.error).toBe('Android download callback timeout')
  await report(requested()[0], { status: 3, outputFileName: 'b.zip' })
  expect(await first.end).toBe(true)
  expect(first.task.data.outputFileName).toBe('b.zip')
})

// Only a `result` of exactly `false` counts as aborted; an empty text is falsy, yet means success.
test.each([
  [{ result: '' }, 'Download successfully!', 'success'],
  [{ result: false }, 'Download aborted!', 'warning'],
])('a download that the host began by itself ends with %o', async (outcome, text, kind) => {
  await report({ callbackName: 'androidDownloadResToast' }, { fileName: 'a.zip', ...outcome })
  expect(toast).toHaveBeenCalledExactlyOnceWith(`a.zip ${text}`, kind)
})
