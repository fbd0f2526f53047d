/*
 * Runs `$service`, `$request`, `askBackend` and `http` against a stubbed `fetch` and checks what
 * leaves the page, what the operator is shown and how a call ends. `reply` decides what the stub
 * answers, `sent` and `last` keep what it was given, and `shown` reads the toast and dialog mocks
 * and clears them. The tests share one store and one connection, so those that call
 * `endConnection` begin a new one before they finish.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { tell } from '@/kit/ask'
import { Failure } from '@/kit/dialogs/progress'
import { toast } from '@/kit/toast'
import { logging } from '@/host/log'
import {
  expertApi,
  installationTcpApi,
  installationToolIoApi,
  preferencesApi,
  programTreeApi,
  robotApi,
  waypointApi,
} from '@/shared/paths'
import type { ControllerInfo } from '@/shared/robot/machine'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import type { ApiReply } from '@/shared/wire/api'
import { dispatch, forget, state } from '@/store'
import { on } from '@/store/bus'
import { setLanguage } from '@/texts'
import { beginConnection, endConnection } from '../connection/connection'
import { askBackend, isSettled } from './ask-backend'
import { doubtDepartures, endDepartures } from './departures'
import { http } from './http'
import { duringLongRequest } from './long-requests'
import { fileWork } from './options'
import { $request } from './request'
import { $service, Refusal } from './service'
import { loadForms } from './shapes'

// Vitest lifts these calls above the imports, so the modules under test get the mocks as well.
vi.mock('@/kit/ask', () => ({ tell: vi.fn() }))
vi.mock('@/kit/dialogs/progress', () => ({ Failure: class extends Error {} }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
vi.stubGlobal('document', { documentElement: {} })
await setLanguage('en')

const PATH = robotApi.refresh

let sent: { url: string; method: string; body?: BodyInit }[]
let last: RequestInit
let reply: () => Response | Promise<Response>
vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
  sent.push({ url, method: options.method!, body: options.body! })
  last = options
  // Rejects with the signal's reason, as a real `fetch` does. Without it a `reply` that never
  // settles would hang the test instead of timing out. A signal that was aborted before the call
  // fires no event and would go unnoticed here.
  const late = new Promise<never>((_, reject) =>
    options.signal!.addEventListener('abort', () => reject(options.signal!.reason)),
  )
  return Promise.race([reply(), late])
})
/**
 * Builds a new `Response` for each request, as a body can be read only once and several tests send
 * more than one request per answer.
 */
const answers = (body: unknown, status = 200) =>
  (reply = () => new Response(JSON.stringify(body), { status }))

/** What the operator saw since the last look. */
function shown() {
  // Toasts come before dialogs, whatever their order in time. Only the first argument is kept, so
  // titles, buttons and types go unchecked.
  const seen = [toast, tell].flatMap((show) => vi.mocked(show).mock.calls.map(([text]) => text))
  vi.mocked(toast).mockClear()
  vi.mocked(tell).mockClear()
  return seen
}

beforeEach(() => {
  sent = []
  // Called for its side effect: it empties the mocks, so nothing shown in one test counts in the
  // next.
  shown()
  answers({ code: 200, message: '', data: 7 })
  dispatch('ipConnect/backendIP', '127.0.11.2')
})

test('where a request goes and how its data travels', async () => {
  const base = 'http://127.0.11.2:8090'
  // An undefined field is left out of the query, and a space becomes `%20` rather than `+`.
  // `delete` with an empty string sends no body, while `deleteBatch` uses the same verb and sends
  // one. The map and agv paths go to ports of their own.
  const cases = [
    ['get', '/a', { a: 1, b: 'x y', c: undefined }, 'GET', `${base}/a?a=1&b=x%20y`, undefined],
    ['get', '/a', {}, 'GET', `${base}/a`, undefined],
    ['delete', '/a', '', 'DELETE', `${base}/a`, undefined],
    ['deleteBatch', '/a', { id: 1 }, 'DELETE', `${base}/a`, '{"id":1}'],
    ['patch', '/a', [1], 'PATCH', `${base}/a`, '[1]'],
    ['get', '/api/map/stations', '', 'GET', 'http://127.0.11.2:8180/api/map/stations', undefined],
    ['post', '/api/agv/relocation', 1, 'POST', 'http://127.0.11.2:8185/api/agv/relocation', '1'],
  ] as const
  for (const [method, path, data, verb, url, body] of cases) {
    await askBackend('service', path, method, data)
    expect(sent.pop()).toEqual({ method: verb, url, body })
  }
  await $service(PATH, 'get', undefined, { ip: '127.0.11.3' })
  expect(sent.pop()!.url).toMatch('http://127.0.11.3:8090/')
  // The name is encoded as a single segment, so a slash in it can't lead to another path.
  await $service(waypointApi.waypointGetByName, 'get', undefined, { name: '../a b' })
  expect(sent.pop()!.url).toBe(`${base}/api/program/waypoint/..%2Fa%20b`)
  const file = new Blob(['a'])
  // A blob travels as it is, not as JSON, and the headers are the caller's alone.
  await askBackend('service', '/a', 'post', file, { query: { part: 2 }, headers: { sum: '7' } })
  expect([sent.pop(), last.headers]).toEqual([
    { method: 'POST', url: `${base}/a?part=2`, body: file },
    { sum: '7' },
  ])
})

test('without a control box nothing is sent or shown', async () => {
  dispatch('ipConnect/backendIP', '')
  await expect($service(PATH, 'get')).rejects.toEqual(new Handled('No URL'))
  await expect($request(PATH, 'get')).rejects.toEqual(new Handled('No URL'))
  expect([sent, shown()]).toEqual([[], []])
})

// The first three fail as envelopes: no object, a code that is no number, a message that is no
// text. The last two have a good envelope but data that doesn't fit its shape: an offset may be
// missing, yet one that is there needs six numbers or none. `readReply` turns them all into code
// 500, hence the same toast.
test.each([
  [PATH, null],
  [PATH, { code: 'done' }],
  [PATH, { code: 400, message: {} }],
  [robotApi.getCurrentRobotConfig, { code: 200, data: { Joint: {} } }],
  [installationTcpApi.tcpAll, { code: 200, data: [{ name: 'TCP' }, { offset: [0, null, 0] }] }],
] as const)('a malformed reply to %s is a failure: %j', async (path, body) => {
  answers(body)
  await expect($service(path, 'get')).rejects.toBeInstanceOf(Refusal)
  expect(shown()).toEqual(['Unexpected error in robot data access, please try again later'])
})

test('a setting that is off is no setting that nobody has made', async () => {
  const told = (data: unknown) => {
    answers({ code: 200, data } as never)
    return $service(preferencesApi.getProgramStatus, 'get')
  }
  expect([await told(false), await told(null)]).toEqual([false, true])
})

test('what each layer shows of a refusal', async () => {
  const unexpected = 'Unexpected error in robot data access, please try again later'
  const nameUsed = 'Current name is already in use, please choose another one'
  const outOfStep = 'The program data is out of step with the control box. Please try again.'
  const cases: [code: number, service: string, request: string][] = [
    [500, unexpected, unexpected],
    [5105, nameUsed, 'text'],
    [5106, outOfStep, outOfStep],
    [5404, 'text', 'text'],
    [6010, 'text', 'text'],
    [60001, 'text', 'text'],
    [1, 'text', 'text'],
  ]
  // The layers differ in how they end, too: `$service` rejects, while `$request` resolves with the
  // whole refusal.
  for (const [code, service, request] of cases) {
    const refusal: ApiReply = { code, message: 'text', message_cn: '文字' }
    answers(refusal)
    await expect($service(PATH, 'get')).rejects.toEqual(new Refusal(refusal))
    expect([code, ...shown()]).toEqual([code, service])
    expect([await $request(PATH, 'get'), ...shown()]).toEqual([refusal, request])

    await expect($service(PATH, 'get', undefined, { silent: true })).rejects.toBeInstanceOf(Handled)
    // `fileWork` sets `silent: 'refusal'`, so the caller gets a `Failure` with the backend's words
    // and must show them itself.
    await expect($service(PATH, 'get', undefined, fileWork(1))).rejects.toEqual(new Failure('text'))
    expect(await $request(PATH, 'get', undefined, { silent: 'refusal' })).toEqual(refusal)
    expect(shown()).toEqual([])
  }

  await setLanguage('zh_CN')
  answers({ code: 1, message: 'text', message_cn: '文字' })
  await $service(PATH, 'get').catch(() => {})
  // Without `message_cn` the Chinese page falls back to `message`.
  answers({ code: 1, message: 'text' })
  await $service(PATH, 'get').catch(() => {})
  await setLanguage('en')
  expect(shown()).toEqual(['文字', 'text'])
})

test('what goes wrong on the way', async () => {
  // A page of HTML with status 200 can't be read as JSON and counts as a network error. For a
  // status such as 409 the backend's own message wins, if the body has one; otherwise the status
  // is told.
  const cases: [() => Response | Promise<Response>, shown: string][] = [
    [() => Promise.reject(new TypeError('Failed to fetch')), 'Network error'],
    [() => new Response('<html>'), 'Network error'],
    [() => new Response('', { status: 404 }), 'Request failed with status code 404'],
    [() => new Response('{"code":1,"message":"full"}', { status: 409 }), 'full'],
    [() => new Promise(() => {}), 'Request timed out'],
  ]
  for (const [way, text] of cases) {
    reply = way
    for (const layer of [$service, $request as typeof $service]) {
      // `'refusal'` keeps quiet about refusals only, so these failures are still shown; `true`
      // alone hides them.
      for (const silent of [false, 'refusal', true] as const) {
        await expect(layer(PATH, 'get', undefined, { timeout: 20, silent })).rejects.toBeInstanceOf(
          Handled,
        )
        expect(shown()).toEqual(silent === true ? [] : [text])
      }
    }
  }
})

test('a call ends without a word with its signal or its connection, unless told otherwise', async () => {
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  reply = () => answered.then(() => new Response('{"code":200,"data":7}'))
  const cancelled = $service(PATH, 'get', undefined, { signal: AbortSignal.timeout(1) })
  await expect(cancelled).rejects.toBeInstanceOf(Handled)

  // These must be under way before `endConnection`, and `reply` holds them back until `answer()`,
  // so they live through the disconnect.
  const lasting = [{ outlastsConnection: true }, { ip: '127.0.11.3' }].map((options) =>
    $service(PATH, 'get', undefined, options),
  )
  const ending = [$request(PATH, 'get'), $service(programTreeApi.undo, 'post', { baseVersion: 1 })]
  endConnection()
  for (const call of ending) await expect(call).rejects.toBeInstanceOf(Handled)
  // `last` belongs to the undo, the latest request sent. Its caller has been let go, but the
  // request itself goes on.
  expect(last.signal!.aborted, 'the order still reaches the box').toBe(false)
  answer()
  expect([await Promise.all(lasting), shown()]).toEqual([[7, 7], []])
  beginConnection({ ip: '127.0.11.2' } as ControllerInfo, 0)
})

test.each<[string, reply: () => Response | Promise<Response>, boolean]>([
  ['is answered', () => new Response('{"code":200}'), true],
  ['is refused', () => new Response('', { status: 500 }), true],
  ['is lost', () => Promise.reject(new TypeError('Failed to fetch')), false],
])('what has become of an order is known after its box was left: it %s', async (_, late, known) => {
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  reply = () => arrived.then(late)
  const order = $service(programTreeApi.undo, 'post', { baseVersion: 1 })
  // Caught at once, since `endConnection` rejects the order before anything awaits it.
  const failure = order.catch((error: unknown) => error)
  endConnection()
  // Asked while the request is still out: the outcome can only follow from what `arrive()` lets
  // through. A status 500 counts as known, because the box did answer.
  const outcome = isSettled(await failure)
  arrive()
  expect(await outcome).toBe(known)
  beginConnection({ ip: '127.0.11.2' } as ControllerInfo, 0)
})

test('a robot that is not available is counted until the backend answers otherwise', async () => {
  const counts: number[] = []
  const stop = on('robotNotAvailable', (count) => counts.push(count))
  const request = () => $request(PATH, 'get')
  answers({ code: 5404, message: '' })
  await $service(PATH, 'get').catch(() => {})
  await request()
  // This 5404 isn't counted, or `counts` would hold a 3. The 200 below goes to a call with the
  // same option and does reset the count, so the next 5404 is 1 again.
  await $request(PATH, 'get', undefined, { silent: 'refusal' })
  answers({ code: 200, message: '' })
  await $service(PATH, 'get', undefined, { silent: 'refusal' })
  answers({ code: 5404, message: '' })
  await request()
  stop()
  expect(counts).toEqual([1, 2, 1])
})

test('what had left before a link was lost ends as unanswered, at the connected box alone', async () => {
  reply = () => new Promise(() => {})
  const ended = vi.fn()
  const edit = askBackend('service', PATH, 'put', {}).catch((error: unknown) => error)
  askBackend('service', PATH, 'get', undefined, { ip: '127.0.11.3' }).catch(ended)
  // Marks what is under way at the connected box. The request after it is sent too late to be
  // marked, so `endDepartures` passes it by, as it does the one to the other address.
  doubtDepartures()
  askBackend('service', PATH, 'get').catch(ended)
  endDepartures()
  expect(await edit).toBeInstanceOf(Unanswered)
  expect([shown(), ended.mock.calls]).toEqual([['Network error'], []])
})

test('long requests of both layers and uploads keep the heartbeat quiet together', async () => {
  const isQuiet = () => state.ipConnect.apiCausingPause
  const ends: (() => void)[] = []
  // `ends` is filled in the order of sending: 0 save, 1 load, 2 short, and later 3 and 4. The
  // upload doesn't go through `fetch` and has no index.
  reply = () => new Promise((resolve) => ends.push(() => resolve(new Response('{"code":200}'))))
  const finish = async (which: number) => {
    ends[which]()
    // A turn of the timer lets the promise chains behind the reply run, up to the `finally` of
    // `duringLongRequest`.
    await new Promise((resolve) => setTimeout(resolve))
  }
  void askBackend('service', '/api/file/save', 'post')
  void askBackend('request', '/api/file/load', 'post')
  void askBackend('request', '/api/short', 'post')
  let uploaded = () => {}
  void duringLongRequest(new Promise<void>((resolve) => (uploaded = resolve)))
  await finish(2)
  await finish(0)
  uploaded()
  // Load is still pending, so the flag must stay on although a save and the upload have ended.
  expect(isQuiet()).toBe(true)
  await finish(1)
  expect(isQuiet()).toBe(false)

  askBackend('service', '/api/file/save', 'post').catch(() => {})
  forget('box')
  expect(isQuiet()).toBe(false)
  dispatch('ipConnect/backendIP', '127.0.11.3')
  // `forget` has switched the flag off, so this request first empties `pending`. The late end of 3
  // then finds nothing to delete and leaves the flag on for 4.
  void askBackend('service', '/api/file/save', 'post')
  await finish(3) // of the box before
  expect(isQuiet()).toBe(true)
  await finish(4)
  expect(isQuiet()).toBe(false)
})

test('no password reaches the log, and the core alone writes none', async () => {
  const lines: string[] = []
  logging.send = (line) => lines.push(line)
  answers({ code: 1, message: 'wrong' })
  // The refusal comes back from `http` unlogged; the line expected further down is written by the
  // layers above it.
  await http({
    ip: '127.0.11.2',
    path: expertApi.expertPwd,
    method: 'post',
    data: { password: 'secret' },
  })
  expect(lines).toEqual([])
  await $service('/api/expert/login', 'post', { password: 'secret' }).catch(() => {})
  logging.send = undefined
  // The line names the field `password` but not its value.
  expect(lines[0]).toMatch(/\[WARN\].*expert\/login.*password.*wrong/)
  expect(lines[0]).not.toContain('secret')
})

test('a silent controller gets no request that switches something on, but each that switches it off', async () => {
  // `OFF` lists `toolVoltageOut: '0'` as the off state of this request. So '24' is an order and is
  // rejected before it reaches `fetch`, while '0' may leave although no controller is heard.
  const setVoltage = (toolVoltageOut: '0' | '24') =>
    $service(installationToolIoApi.toolIoUpdate, 'put', { toolVoltageOut })
  await expect(setVoltage('24')).rejects.toThrow('silent')
  await setVoltage('0')
  expect(sent.map(({ body }) => body)).toEqual(['{"toolVoltageOut":"0"}'])
})

test('a preference that was never set has its usual value, and a "no" stays one', async () => {
  void loadForms() // the first answer waits for them
  const told: unknown[] = []
  // Only null takes the default from `unsaid`. The 0 has to become `false` by its form first, as
  // `readReply` would treat a remaining 0 as unsaid and give `true`.
  for (const data of [null, false, 0, 'false']) {
    answers({ code: 200, data } as ApiReply)
    told.push(await $service(preferencesApi.getProgramStatus, 'get'))
  }
  expect(told).toEqual([true, false, false, false])
})

test('nothing in place of a record is a failure where it must be told, and else an empty one', async () => {
  // Has to come first: until the forms are there, null isn't recognised as a missing record.
  await loadForms()
  answers({ code: 200, data: null } as never)
  // `mustSay` holds for this path, so null gets a shape that nothing fits and ends as code 500.
  // The operation model has no such duty and becomes an empty record.
  const add = $service(waypointApi.waypointAdd, 'post', {} as never)
  await expect(add).rejects.toBeInstanceOf(Refusal)
  expect(await $service(preferencesApi.getOperationModel, 'get')).toEqual({})
})
