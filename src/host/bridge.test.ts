/*
 * Plays the host of the page: a stubbed global takes what the page posts, and the tests call the
 * functions that the page has put on that same global. Posted texts are parsed and gathered in one
 * shared array, which each load empties. Every test starts with freshly loaded modules and fake
 * timers, so ids count from 1 and time-outs pass without waiting. A test that needs another
 * edition, or no host, sets its globals and loads the modules again.
 */
import { beforeEach, expect, test, vi } from 'vitest'

const sent: { channel: string; message: any }[] = []
/**
 * Parsing here also proves that the page hands over JSON text and not objects.
 */
const posts = (channel: string) => (text: string) =>
  void sent.push({ channel, message: JSON.parse(text) })

/** As after a load of the page in a host. */
async function load(htmlSource = 'webview') {
  // Must come before the imports below, which would otherwise give the modules of the test before,
  // with their counter and registered methods.
  vi.resetModules()
  vi.useFakeTimers()
  sent.length = 0
  vi.stubGlobal('webConfig', { htmlSource })
  vi.stubGlobal('vuroJsBridge', {
    webToNativeRpcBridge: posts('rpc'),
    webToNativeWsBridge: posts('ws'),
  })
  // The stub has only the two outgoing functions; the incoming ones appear on it once the bridge
  // is imported.
  const host = globalThis.vuroJsBridge as any
  return {
    ...(await import('./bridge')),
    ...(await import('./methods')),
    host,
    reply: (id: string, params: unknown) =>
      host.nativeToWebRpcBridge(JSON.stringify({ request: false, id, params })),
    // Moving the clock by 0 ms lets the pending promises run, so that handlers and their replies
    // are through before a test looks at them.
    ask: async (method: string, params?: unknown) => {
      host.nativeToWebRpcBridge(JSON.stringify({ request: true, id: 'h1', method, params }))
      await vi.advanceTimersByTimeAsync(0)
    },
  }
}
let page: Awaited<ReturnType<typeof load>>
beforeEach(async () => (page = await load()))

test('requests get ids of their own, and the reply that carries theirs', async () => {
  const { JsBridgeMethods, host, reply } = page
  const states = [JsBridgeMethods.getConnectState(), JsBridgeMethods.getConnectState()]
  const [first, second] = sent.map(({ message }) => message)
  expect(first).toMatchObject({ request: true, method: 'getConnectState', params: {} })
  expect(first.id).toMatch(/^getConnectState_\d+_1$/)
  expect(second.id).toMatch(/_2$/)

  // Answered in reverse order, so that matching replies by order instead of by id would swap the
  // two results.
  reply(second.id, { closeCode: 2 })
  reply(first.id, { closeCode: 1 })
  expect(await Promise.all(states)).toEqual([{ closeCode: 1 }, { closeCode: 2 }])

  // Neither broken text nor an id that nobody waits for may throw, or the test would fail here.
  host.nativeToWebRpcBridge('{ no JSON')
  reply('never asked', 1)
})

test('a reply that comes too late changes nothing', async () => {
  const call = page.JsBridge.callNative('getWifiInfo', {}, 2000)
  // The expectation is attached before the clock moves; otherwise the rejection would come while
  // nobody handles it.
  const outcome = expect(call).rejects.toThrow('[JSBridge] call getWifiInfo reply timeout')
  await vi.advanceTimersByTimeAsync(2000)
  await outcome
  page.reply(sent[0].message.id, { open: true })
})

test('the host method table: replies as text, time-outs, and editions that know a method', async () => {
  const wifi = page.JsBridgeMethods.getWifiInfo()
  page.reply(sent[0].message.id, '{"open":true,"connectState":2}')
  expect(await wifi).toEqual({ open: true, connectState: 2 })

  const upload = page.JsBridgeMethods.uploadLogToWorkspace({ packRuleCode: 4 })
  // Still open after 599 seconds, so this method must have a far longer time-out than the 2
  // seconds used above.
  await vi.advanceTimersByTimeAsync(599_000)
  page.reply(sent[1].message.id, { state: 1, logPath: 'a.zip' })
  expect(await upload).toEqual({ state: 1, logPath: 'a.zip' })

  sent.length = 0
  await page.JsBridgeMethods.steeringJumpVistrel({ isErrorSource: true })
  expect(sent).toEqual([])
  // Loading again empties the array too, so the first message below belongs to this edition.
  page = await load('steering')
  await page.JsBridgeMethods.steeringJumpVistrel({ isErrorSource: true })
  expect(sent[0].message).toMatchObject({ params: { isErrorSource: true } })
})

test('requests of the host', async () => {
  const { JsBridge, ask } = page
  const heard: unknown[] = []
  const hear = (name: string) => (params: unknown) => void heard.push([name, params])
  const replies = () => sent.splice(0).map(({ message }) => message.params)

  JsBridge.registerMethodMap('webActivityState', hear('one'))
  const stop = JsBridge.registerMethodMap('webActivityState', hear('other'))
  await ask('webActivityState', { state: 'STOPPED' })
  expect(heard).toEqual([
    ['one', { state: 'STOPPED' }],
    ['other', { state: 'STOPPED' }],
  ])
  // Both listeners heard it, yet the host gets one reply, and that says not found: listeners of
  // this sort don't count as answering.
  expect(replies()).toEqual([{ message: 'method not found' }])
  stop()
  await ask('webActivityState')
  expect(heard).toHaveLength(3)
  // Empties the array, so that the next check sees just what the quiet method causes.
  replies()

  const forget = JsBridge.registerMethod('setLanguage', hear('quiet'))
  await ask('setLanguage', { language: 'en' })
  expect(heard.at(-1)).toEqual(['quiet', { language: 'en' }])
  expect(replies()).toEqual([])

  // Takes the place of the quiet one under the same name. The older undo function must then leave
  // it alone, or the request below would go without its result.
  JsBridge.registerMethod('setLanguage', async () => ({ result: true }), { replies: true })
  forget() // too late: another one answers by now
  await ask('setLanguage')
  expect(replies()).toContainEqual({ result: true })

  JsBridge.registerMethod('setLanguage', () => Promise.reject(new Error('broken')), {
    replies: true,
  })
  await ask('setLanguage')
  expect(replies().some((params) => !params?.logStr)).toBe(false) // a line in the log, no reply
})

test('what the host relays from the control box', () => {
  const { host, incoming } = page
  const heard: unknown[] = []
  incoming.topic = ({ topic, params }) => void heard.push([topic, params])
  incoming.backend = ({ type, data }) => void heard.push([type, data])
  host.nativeToWebRtdeBridge('{"topic":"actual_q","params":[1]}')
  // Broken text is dropped, and the messages after it still arrive.
  host.nativeToWebRtdeBridge('{')
  host.nativeToWebWsBridge('{"type":1,"data":true}')
  // This channel takes a ready object as well as text.
  host.nativeToWebWsBridge({ type: 7, data: 2 })
  expect(heard).toEqual([
    ['actual_q', [1]],
    [1, true],
    [7, 2],
  ])
})

test('without a host nothing is sent, and what needs an answer fails in time', async () => {
  // The clock is still the fake one from the load before each test.
  vi.resetModules()
  vi.stubGlobal('vuroJsBridge', undefined)
  const { JsBridge } = await import('./bridge')
  JsBridge.sendMessageToBackend({ type: 1, data: true })
  const outcome = expect(JsBridge.callNative('getWifiInfo', {}, 2000)).rejects.toThrow('timeout')
  await vi.advanceTimersByTimeAsync(2000)
  await outcome
})
