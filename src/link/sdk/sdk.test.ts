/*
 * Runs the link against two real WebSocket servers that play the controller: port 9012 takes
 * chains of calls and answers them, port 9013 takes topic requests and sends deliveries. Calls go
 * from getRobotProxy to the first and are noted in chains, while listen and listenToArm show up in
 * requests. Time is real here, so expect.poll waits for whatever has to cross a socket. Servers,
 * records and the answer function are new for each test, but the listeners in topics.ts are not,
 * so a test that listens must stop its listeners.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocketServer } from 'ws'
import { BrowserSocket } from '@test/helpers/browser-socket'
import type { SdkAnswer, SdkRequest } from '@/shared/wire/sdk'
import type { TopicRequest } from '@/shared/wire/topics'
import { willBeHeard } from './heard'
import { connectSdk, disconnectSdk, getRobotProxy } from './sdk'
import { listen, listenToArm } from './topics'
import { freeAddress, neighbourOf } from '@test/helpers/address'

// a host that shows the page and leaves the links to it
const around = vi.hoisted(
  () => (globalThis.vuroJsBridge = {} as Record<string, (text: string) => void>),
)

// Has to stand before the first connectSdk, so that the link is opened with this class.
vi.stubGlobal('WebSocket', BrowserSocket)
/**
 * tell() hands the error of a listener to this global, where a test can count it.
 */
const reportError = vi.fn()
vi.stubGlobal('reportError', reportError)

const host = await freeAddress()
let rpc: WebSocketServer
let topics: WebSocketServer
let chains: string[] // as "getRobotState.isSteady"
let requests: TopicRequest[]
/**
 * Returning undefined leaves a chain unanswered while its socket stays open.
 */
let answer: (name: string) => SdkAnswer | undefined

/** A controller that writes down what it is asked. */
beforeEach(() => {
  chains = []
  requests = []
  // By default a call is answered with its own name, so isSteady gives 'isSteady'. Tests replace
  // this function, and it is set anew here.
  answer = (name) => ({ success: true, params: name })
  rpc = new WebSocketServer({ host, port: 9012 })
  rpc.on('connection', (socket) =>
    socket.on('message', (text) => {
      const { id, data }: SdkRequest = JSON.parse(String(text))
      // A message holds a whole chain, so two calls become one entry such as
      // getRobotState.isSteady.
      chains.push(data.map(({ name }) => name).join('.'))
      const reply = answer(data.at(-1)?.name ?? '')
      // The id goes back with the reply, since answers are matched to their chains by it.
      if (reply) socket.send(JSON.stringify({ id, ...reply }))
    }),
  )
  topics = new WebSocketServer({ host, port: 9013 })
  topics.on('connection', (socket) =>
    socket.on('message', (text) => requests.push(JSON.parse(String(text)))),
  )
})
afterEach(async () => {
  // The page lets go of its link first, so that the end of the servers doesn't look like a lost
  // link.
  await disconnectSdk()
  for (const server of [rpc, topics]) {
    // Closing a server doesn't end the connections it has, and its callback would wait for them.
    for (const socket of server.clients) socket.terminate()
    await new Promise((resolve) => server.close(resolve))
  }
})

const deliver = (text: string) => topics.clients.forEach((socket) => socket.send(text))
/**
 * Empties requests, so each call shows what came since the last one. Requests for events are left
 * out of the text but do count in the length of requests, which is why three requests can give two
 * lines.
 */
const asked = () =>
  requests.splice(0).flatMap((request) => {
    if (request.type === 'events') return []
    const { type, topics: names, robotIndex } = request
    return `${type} ${names} of ${robotIndex}`
  })

test('chains leave whole and in the order in which they were written, awaited or not', async () => {
  // A successful connection counts as a word of the controller, so the orders below needn't wait
  // for a ping.
  await connectSdk(host)
  const motion = getRobotProxy().getMotionControl()
  void getRobotProxy().sendScriptStrByWs('a long script')
  void getRobotProxy().getRuntimeMachine().abort()
  const [steady] = await Promise.all([
    getRobotProxy().getRobotState().isSteady(),
    motion.setSpeedFraction(1),
    getRobotProxy()
      .getRuntimeMachine()
      .pause()
      .catch(() => 0),
  ])
  expect(steady).toBe('isSteady')
  // Five entries for five chains: none was split, and none changed places although most were
  // written without waiting for the one before.
  expect(chains).toEqual([
    'sendScriptStrByWs',
    'getRuntimeMachine.abort',
    'getRobotState.isSteady',
    'getMotionControl.setSpeedFraction',
    'getRuntimeMachine.pause',
  ])
})

test('a chain fails when it is refused, when the link ends and without a link', async () => {
  const steady = () => getRobotProxy().getRobotState().isSteady()
  // isSteady is neither an order nor a stop, so it goes straight to the carrier and fails there.
  await expect(steady()).rejects.toThrow('No link')
  void steady() // nobody waits for it: its failure is nobody's error
  await connectSdk(host)
  answer = () => ({ success: false, error: 'The robot knows no such thing' })
  await expect(steady()).rejects.toThrow('knows no such thing')
  answer = () => undefined
  const unanswered = expect(steady()).rejects.toThrow('was closed')
  // The refused chain and the open one make two, as those without a link never arrived. Cutting
  // the link before the second has arrived would test something else.
  await expect.poll(() => chains).toHaveLength(2)
  rpc.clients.forEach((socket) => socket.terminate())
  await unanswered
})

test('the link lives only while both of its sockets do and the controller is heard', async () => {
  expect(await connectSdk(neighbourOf(host, 9))).toBe(false)
  // A failed connectSdk notes no word, and the ping has no link to go through.
  expect(await willBeHeard(100)).toBe(false)
  expect(await connectSdk(host)).toBe(true)
  expect(await willBeHeard(1000)).toBe(true)
  answer = () => undefined
  // The sockets are open, but the ping gets no answer within 50 ms.
  expect(await willBeHeard(50)).toBe(false)
  const isHeard = willBeHeard(1000)
  // Nobody listens to this topic, yet incoming.topic notes the word before it looks for listeners.
  // That ends the wait while the ping is still unanswered.
  deliver('{"topic":"actual_q","params":[1]}')
  expect(await isHeard).toBe(true)

  topics.clients.forEach((socket) => socket.terminate())
  // Only the topic socket was cut, so the page must have closed the other one itself.
  await expect.poll(() => rpc.clients.size).toBe(0)
  expect(await willBeHeard(1000)).toBe(false)
})

test('two connections at once: the later one holds', async () => {
  expect(await Promise.all([connectSdk(host), connectSdk(host)])).toEqual([false, true])
  expect(await willBeHeard(1000)).toBe(true)
  // The sockets of the overtaken connection must be gone as well, or two clients would remain.
  await expect.poll(() => [rpc.clients.size, topics.clients.size]).toEqual([1, 1])
})

test('listeners share a subscription that follows the arm and comes back with the link', async () => {
  const heard: unknown[] = []
  const hear = (who: string) => (value: unknown) => void heard.push([who, value])
  const stops = [
    listen('actual_q', hear('screen')),
    listen('actual_q', hear('store'), 300),
    listen('joint_mode', hear('store'), 300),
    listen('ProgramScriptErrorTopic', hear('errors')),
  ]
  await connectSdk(host)
  // Without an arm renew() returns early, so the listeners wait and nothing is asked.
  expect(requests).toEqual([])
  listenToArm(0)
  // One request for the events and one for each interval: actual_q at 100 ms and joint_mode at 300
  // ms.
  await expect.poll(() => requests).toHaveLength(3)
  // The first listener set 100 ms, and the second one's wish for 300 ms changes nothing.
  expect(requests[1]).toMatchObject({ topics: ['actual_q'], interval: 100 })
  expect(asked()).toEqual(['subscribe actual_q of 0', 'subscribe joint_mode of 0'])

  // What can't be parsed must not end the link: the two deliveries after it are still heard.
  deliver('no JSON')
  deliver('{"topic":"actual_q","params":[1]}')
  deliver('{"topic":"ProgramScriptErrorTopic","params":{"data":"a","traceback":""}}')
  await expect.poll(() => heard).toHaveLength(3)
  expect(heard).toEqual([
    ['screen', [1]],
    ['store', [1]],
    ['errors', { data: 'a', traceback: '' }],
  ])

  listenToArm(1)
  // The old arm is unsubscribed before the index changes. Then the events are asked for again, and
  // two subscriptions follow.
  await expect.poll(() => requests).toHaveLength(4)
  expect(asked()).toEqual([
    'unsubscribe actual_q,joint_mode of 0',
    'subscribe actual_q of 1',
    'subscribe joint_mode of 1',
  ])

  // The new link knows of no subscription, so there is nothing to unsubscribe and three requests
  // remain.
  await connectSdk(host)
  listenToArm(1)
  await expect.poll(() => requests).toHaveLength(3)
  expect(asked()).toEqual(['subscribe actual_q of 1', 'subscribe joint_mode of 1'])

  // The store still hears actual_q, so this sends nothing. joint_mode loses its last listener and
  // is given up.
  stops[0]()
  stops[2]()
  const stop = listen('runtime_state', () => {}, 300)
  await expect.poll(() => requests).toHaveLength(2)
  expect(asked()).toEqual(['unsubscribe joint_mode of 1', 'subscribe runtime_state of 1'])
  // Two of these have been called before, and a second call finds nothing left to remove. All of
  // it happens in one turn, so a single request carries both names.
  for (const end of [...stops, stop]) end()
  await expect.poll(() => requests).toHaveLength(1)
  expect(asked()).toEqual(['unsubscribe actual_q,runtime_state of 1'])
})

test('a listener that throws keeps nothing from the others', async () => {
  const heard = vi.fn()
  const stops = [
    listen('line_number', () => {
      throw new Error('broken')
    }),
    listen('line_number', heard),
  ]
  await connectSdk(host)
  // No arm is chosen and nothing is subscribed, but a delivery goes to whoever listens to its
  // name.
  deliver('{"topic":"line_number","params":7}')
  await expect.poll(() => heard).toHaveBeenCalledWith(7)
  expect(reportError).toHaveBeenCalledOnce()
  for (const stop of stops) stop()
})

test('what is malformed is dropped, and keeps nothing from what came with it', async () => {
  const heard: unknown[] = []
  const names = ['message', 'actual_TCP_pose', 'robot_mode'] as const
  const stops = names.map((name) => listen(name, (value) => heard.push(value)))
  const collision = { code: 30014, level: 'ERROR', source: 'Safety', args: ['2'], type: 0 }
  await connectSdk(host)
  // A pose needs six numbers, so three are too few and a null among six spoils it. 'constructor'
  // is a name that every plain object inherits, and it must not pass for a mode.
  for (const [topic, params] of [
    ['actual_TCP_pose', [1, 2, 3]],
    ['actual_TCP_pose', [1, 2, 3, 4, 5, null]],
    ['robot_mode', 'constructor'],
    ['message', collision],
    [
      'message',
      [{ ...collision, code: undefined }, null, { ...collision, source: null, args: [2] }],
    ],
  ])
    deliver(JSON.stringify({ topic, params }))
  // A single message is heard as a list of one. Of the list of three, the one without a code and
  // the null are dropped, while the last is mended: its source becomes an empty text and its
  // argument 2 becomes '2'.
  await expect.poll(() => heard).toEqual([[collision], [{ ...collision, source: '' }]])
  for (const stop of stops) stop()

  await expect(getRobotProxy().getRobotNames()).rejects.toThrow('Malformed') // a text, not a list
})

test('while the host hides the page no values are streamed, but what is told once is heard', async () => {
  const become = (state: string) => {
    const message = { request: true, id: 'h', method: 'webActivityState', params: { state } }
    around.nativeToWebRpcBridge(JSON.stringify(message))
  }
  const stops = [listen('actual_q', () => {}), listen('message', () => {})]
  await connectSdk(host)
  listenToArm(0)
  // Gives up actual_q but keeps message, which the controller doesn't repeat.
  become('STOPPED')
  listenToArm(1) // its link was lost, say
  // PAUSED is merely logged and leaves the page hidden. RESUMED brings actual_q back, now from arm
  // 1.
  for (const state of ['PAUSED', 'RESUMED']) become(state)
  await expect.poll(() => requests).toHaveLength(5)
  expect(asked()).toEqual([
    'subscribe actual_q,message of 0',
    'unsubscribe actual_q of 0',
    'unsubscribe message of 0',
    'subscribe message of 1',
    'subscribe actual_q of 1',
  ])
  for (const stop of stops) stop()
})
