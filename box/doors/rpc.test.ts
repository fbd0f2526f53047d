/*
 * Talks to a running box over real sockets: the two ports that take chains of SDK calls, and the
 * one that delivers topics. All tests share one box, so what a test changes in it, such as the
 * collision level or a trouble, is still there for the next. Logins belong to a connection, so a
 * test that opens a new one has to log in again.
 */
import { once } from 'node:events'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { PORTS } from '@/shared/wire/ports'
import type { SdkReply } from '@/shared/wire/sdk'
import type { TopicDelivery, TopicRequest } from '@/shared/wire/topics'
import { until } from '@test/helpers/programs'
import { startBox, type Box } from '../box'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box

beforeAll(async () => {
  box = await startBox({ address })
})
afterAll(() => box.stop())

async function connect(port: number) {
  const socket = new WebSocket(`ws://${address}:${port}`)
  await once(socket, 'open')
  return socket
}

/** `call('getRobotState', 'isSteady')`; a list is a call with arguments. */
async function caller(port: number) {
  const socket = await connect(port)
  return async (...chain: (string | unknown[])[]) => {
    // `['login', 'a', 'b']` becomes the name `login` with two arguments, and a plain string
    // becomes a name with none.
    const data = chain.map((call) => [call].flat()).map(([name, ...args]) => ({ name, args }))
    socket.send(JSON.stringify({ id: 7, target: 'RobotProxy', data }))
    // The next frame is taken as the answer whatever its id, so calls that overlap on one socket
    // can't be told apart.
    const [frame] = await once(socket, 'message')
    return JSON.parse(String(frame)) as SdkReply
  }
}

test.each([PORTS.rpc, PORTS.script])('port %i takes calls after a login only', async (port) => {
  const call = await caller(port)
  expect(await call('getRobotNames')).toMatchObject({ id: 7, success: false })
  expect(await call(['login', 'vuro_studio_app', 'guess'])).toMatchObject({ params: false })
  expect(await call('getRobotNames')).toMatchObject({ success: false })

  expect(await call(['login', 'vuro_studio_app', '907185'])).toMatchObject({ params: true })
  expect(await call('getRobotNames')).toMatchObject({ success: true, params: ['rob1'] })
  // Ordinary objects inherit `constructor`, so a lookup by name alone would find it.
  expect(await call('getRobotState', 'constructor')).toMatchObject({ success: false })
})

test('a call is delayed, refused or dropped by its name, and others go on', async () => {
  const call = await caller(PORTS.rpc)
  await call(['login', 'vuro_studio_app', '907185'])
  const setLevel = (level: number) => call('getRobotConfig', ['setCollisionLevel', level])

  box.switches.trouble('setCollisionLevel', { refuse: -5 })
  // A number as refusal arrives as a successful call with that number as its result.
  expect(await setLevel(1)).toMatchObject({ success: true, params: -5 })
  box.switches.trouble('setCollisionLevel', { drop: true })
  // No frame comes for a dropped call. Its `once` is still waiting and ends with the next call's
  // answer, so its result means nothing.
  void setLevel(2)
  // Still 3: neither the refused 1 nor the dropped 2 has reached the arm.
  expect(await call('getRobotConfig', 'getCollisionLevel')).toMatchObject({ params: 3 })
  box.switches.trouble('setCollisionLevel', { delay: 300 })
  void setLevel(4)
  // The delay belongs to `setCollisionLevel` alone, so this later read overtakes it and doesn't
  // see the 4 yet.
  expect(await call('getRobotConfig', 'getCollisionLevel')).toMatchObject({ params: 3 })
  await until(() => box.arm.collisionLevel === 4)
})

test('topics come at the period that was asked for, each message once', async () => {
  const socket = await connect(PORTS.topics)
  const heard: TopicDelivery[] = []
  socket.on('message', (frame) => heard.push(JSON.parse(String(frame))))
  const count = (name: string) => heard.filter(({ topic }) => topic === name).length
  const ask = (request: TopicRequest) => socket.send(JSON.stringify(request))

  ask({ type: 'subscribe', robotIndex: 0, topics: ['actual_q', 'message'], interval: 20 })
  ask({ type: 'subscribe', robotIndex: 0, topics: ['robot_mode'], interval: 1000 })
  await until(() => count('actual_q') > 2)
  expect(count('robot_mode')).toBe(0)

  box.reports.send(30083, 'INFO', 'Robot', true)
  await until(() => count('message'))
  ask({ type: 'unsubscribe', robotIndex: 0, topics: ['actual_q'] })
  const before = heard.length
  await new Promise((resolve) => setTimeout(resolve, 100))
  // Allows two deliveries that were already under way. At 20 ms, a subscription that went on would
  // bring about five in these 100 ms.
  expect(heard.length - before).toBeLessThan(3)
  // `message` is still subscribed, so several periods have passed without the same message coming
  // again.
  expect(count('message')).toBe(1)
})
