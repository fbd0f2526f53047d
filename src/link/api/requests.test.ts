import { beforeEach, expect, test, vi } from 'vitest'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { logging } from '@/host/log'
import { robotApi } from '@/shared/paths'
import type { ApiReply } from '@/shared/wire/api'
import { dispatch, resetAfterDisconnect, state } from '@/store'
import { on } from '@/store/bus'
import { setLanguage } from '@/texts'
import { http } from './http'
import { duringLongRequest } from './long-requests'
import { $request } from './request'
import { $service } from './service'

vi.mock('@/kit/ask', () => ({ tell: vi.fn() }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
vi.stubGlobal('document', { documentElement: {} })
await setLanguage('en')

let sent: { url: string; method: string; body?: BodyInit }[]
let reply: () => Response | Promise<Response>
vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
  sent.push({ url, method: options.method!, body: options.body! })
  const late = new Promise<never>((_, reject) =>
    options.signal!.addEventListener('abort', () => reject(options.signal!.reason)),
  )
  return Promise.race([reply(), late])
})
const answers = (body: unknown, status = 200) =>
  (reply = () => new Response(JSON.stringify(body), { status }))

/** What the operator saw since the last look. */
function shown() {
  const seen = [toast, tell].flatMap((show) => vi.mocked(show).mock.calls.map(([text]) => text))
  vi.mocked(toast).mockClear()
  vi.mocked(tell).mockClear()
  return seen
}

beforeEach(() => {
  sent = []
  shown()
  answers({ code: 200, message: '', data: 7 })
  dispatch('ipConnect/backendIP', '127.0.11.2')
})

test('where a request goes and how its data travels', async () => {
  const base = 'http://127.0.11.2:8090'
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
    await $service(path, method, data)
    expect(sent.pop()).toEqual({ method: verb, url, body })
  }
  await $service(robotApi.getRobotInfo, 'get', undefined, 100, { ip: '127.0.11.3' })
  expect(sent.pop()!.url).toMatch('http://127.0.11.3:8090/')
})

test('without a control box nothing is sent or shown', async () => {
  dispatch('ipConnect/backendIP', '')
  const heard = vi.fn()
  await expect($service('/a', 'get')).rejects.toThrow('No URL')
  $request('/a', 'get', '', heard, false, heard)
  expect([sent, shown(), heard.mock.calls]).toEqual([[], [], []])
})

test('what each layer shows of a refusal', async () => {
  const unexpected = 'Unexpected error in robot data access, please try again later'
  const nameUsed = 'Current name is already in use, please choose another one'
  const cases: [code: number, service: string, request: string, whole: string[]][] = [
    [500, unexpected, unexpected, [unexpected]],
    [5105, nameUsed, 'text', ['text']],
    [5106, '文字', 'text', ['text']],
    [5404, 'text', 'text', ['text']],
    [6010, 'text', 'text', ['text']],
    [60001, 'text', 'text', []],
    [1, 'text', 'text', ['text']],
  ]
  for (const [code, service, request, whole] of cases) {
    const refusal: ApiReply = { code, message: 'text', message_cn: '文字' }
    answers(refusal)
    await expect($service('/a', 'get')).rejects.toEqual(refusal)
    expect([code, ...shown()]).toEqual([code, service])
    expect(await $service('/a', 'get', '', undefined, undefined, true)).toEqual(refusal)
    expect(shown()).toEqual([])

    const failed = await new Promise((resolve) =>
      $request('/a', 'get', '', undefined, false, resolve),
    )
    expect([failed, ...shown()]).toEqual([refusal, request])
    const heard: unknown[] = []
    await new Promise<void>((resolve) => {
      const fail = () => resolve()
      $request('/a', 'get', '', (answer) => heard.push(answer), true, fail)
    })
    expect([heard, shown()]).toEqual([[refusal], whole])
  }

  await setLanguage('zh_CN')
  answers({ code: 1, message: 'text', message_cn: '文字' })
  await $service('/a', 'get').catch(() => {})
  answers({ code: 1, message: 'text' })
  await $service('/a', 'get').catch(() => {})
  await setLanguage('en')
  expect(shown()).toEqual(['文字', 'text'])
})

test('what goes wrong on the way', async () => {
  const onFailure = () =>
    new Promise<unknown[]>((resolve) =>
      $request('/a', 'get', '', undefined, false, (...what) => resolve(what)),
    )
  const cases: [() => Response | Promise<Response>, shown: string, byRequest: string[]][] = [
    [() => Promise.reject(new TypeError('Failed to fetch')), 'Network error', []],
    [() => new Response('<html>'), 'Network error', []],
    [() => new Response('', { status: 404 }), 'Request failed with status code 404', []],
    [() => new Response('{"code":1,"message":"full"}', { status: 409 }), 'full', ['full']],
  ]
  for (const [way, text, byRequest] of cases) {
    reply = way
    await expect($service('/a', 'get')).rejects.toBeInstanceOf(Error)
    expect(shown()).toEqual([text])
    expect([await onFailure(), shown()]).toEqual([[], byRequest])
  }

  reply = () => new Promise(() => {})
  await expect($service('/a', 'get', '', 10)).rejects.toThrow()
  expect(shown()).toEqual(['Request timed out'])
  const late = $service('/a', 'get', '', 10)
  dispatch('ipConnect/backendIP', '127.0.11.3')
  await expect(late).rejects.toThrow()
  answers({ code: 200, message: '', data: 'of the box before' })
  const stale = $service('/a', 'get')
  dispatch('ipConnect/backendIP', '127.0.11.2')
  await expect(stale).rejects.toThrow('was left')
  expect(shown()).toEqual([])

  reply = () => new Promise(() => {})
  const signal = AbortSignal.timeout(10)
  await expect($service('/a', 'get', '', undefined, {}, false, signal)).rejects.toThrow()
  expect(shown()).toEqual([])
})

test('a robot that is not available is counted until the backend answers otherwise', async () => {
  const counts: number[] = []
  const stop = on('robotNotAvailable', (count) => counts.push(count))
  const request = () => new Promise((resolve) => $request('/a', 'get', '', resolve, false, resolve))
  answers({ code: 5404, message: '' })
  await $service('/a', 'get').catch(() => {})
  await request()
  await $service('/a', 'get', '', undefined, undefined, true)
  answers({ code: 200, message: '' })
  await request()
  answers({ code: 5404, message: '' })
  await request()
  stop()
  expect(counts).toEqual([1, 2, 1])
})

test('long requests of both layers and uploads keep the heartbeat quiet together', async () => {
  const isQuiet = () => state.ipConnect.apiCausingPause
  const ends: (() => void)[] = []
  reply = () => new Promise((resolve) => ends.push(() => resolve(new Response('{"code":200}'))))
  const end = async (which: number) => {
    ends[which]()
    await new Promise((resolve) => setTimeout(resolve))
  }
  void $service('/api/file/save', 'post')
  $request('/api/file/load', 'post')
  $request('/api/short', 'post')
  let uploaded = () => {}
  void duringLongRequest(new Promise<void>((resolve) => (uploaded = resolve)))
  await end(2)
  await end(0)
  uploaded()
  expect(isQuiet()).toBe(true)
  await end(1)
  expect(isQuiet()).toBe(false)

  $service('/api/file/save', 'post').catch(() => {})
  resetAfterDisconnect()
  expect(isQuiet()).toBe(false)
  dispatch('ipConnect/backendIP', '127.0.11.3')
  void $service('/api/file/save', 'post')
  await end(3) // of the box before
  expect(isQuiet()).toBe(true)
  await end(4)
  expect(isQuiet()).toBe(false)
})

test('no password reaches the log, and the core alone writes none', async () => {
  const lines: string[] = []
  logging.send = (line) => lines.push(line)
  answers({ code: 1, message: 'wrong' })
  await http({ ip: '127.0.11.2', path: '/a', method: 'post', data: { password: 'secret' } })
  expect(lines).toEqual([])
  await $service('/api/expert/login', 'post', { password: 'secret' }).catch(() => {})
  logging.send = undefined
  expect(lines[0]).toMatch(/\[WARN\].*expert\/login.*password.*wrong/)
  expect(lines[0]).not.toContain('secret')
})
