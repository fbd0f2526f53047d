/*
 * Feeds wrongly typed and odd values to the HTTP routes, the socket and the SDK of one running
 * box, and checks that it still answers properly. The values are built from the box's own declared
 * types: `sample` makes an argument for a type, and `chains` makes the sequences of SDK calls.
 * After each set of values `failingReads` looks for damage left behind. The tests share the box,
 * so the arm that the socket test powers up stays on for the SDK test.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, expect, test, vi } from 'vitest'
import { PORTS } from '@/shared/wire/ports'
import type { SdkCall } from '@/shared/wire/sdk'
import { MsgTypeEnum } from '@/shared/wire/socket'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../box'
import { fieldOf, type Type } from '../types/declared'
import { callSdk } from './rpc'

// The routes and calls to try are found, not listed: a new subject is tried without a line here.

const box = await startBox({ address: await freeAddress(), pace: 20 })
const { call, connect } = clientOf(box)
// This must come before the next line: the real stop is handed over here, and afterwards the
// property holds a function that does nothing.
afterAll(box.stop)
box.stop = box.restart = async () => {} // some services are there to end it

/**
 * What `sample` puts wherever a type declares a string or a number, and how many items it gives a
 * list.
 */
interface Leaves {
  string: unknown
  number: unknown
  /** Of lists. */
  length: number
}
const WRONG: Leaves = { string: { a: 1 }, number: 'many', length: 1 }
/**
 * These have the declared types, but unusual values. 9e15 is still below the largest safe integer,
 * about 9.007e15.
 */
const ODD: Leaves[] = [
  { string: '', number: 0, length: 0 },
  { string: 'x'.repeat(300), number: -1, length: 1 },
  { string: '../\0', number: 9e15, length: 6 },
  { string: 'odd', number: 1e-8, length: 6 },
]

/**
 * Builds a value in the shape of a type. With WRONG, a record of a string `name` and a number list
 * `at` becomes { name: { a: 1 }, at: ['many'] }.
 */
function sample(type: Type | undefined, leaves: Leaves, depth = 0): unknown {
  const inner = (part?: Type) => sample(part, leaves, depth + 1)
  if (type?.is === 'string' || type?.is === 'number') return leaves[type.is]
  if (type?.is === 'value') return type.value
  // Only the last member of a union is tried. The depth stays, as a union adds no level to the
  // value.
  if (type?.is === 'union') return sample(type.of.at(-1), leaves, depth)
  if (type?.is === 'tuple') return type.of.map(inner)
  // Lists of six multiply at each level, so those deeper than 4 stay empty: purely nested lists
  // end at 6^5 = 7776 innermost places.
  if (type?.is === 'list')
    return Array.from({ length: depth > 4 ? 0 : leaves.length }, () => inner(type.of))
  // Types of other kinds, and a missing type, give null. So do records deeper than 8, which ends
  // types that contain themselves.
  if (type?.is !== 'record' || depth > 8) return null
  return Object.fromEntries([...type.fields].map(([name, field]) => [name, inner(field)]))
}

const routes = Object.keys(box.routes).map((name) => {
  const [method, path] = name.split(' ')
  const type = fieldOf(box.types.routes, name)
  return { name, method, path, takes: type?.is === 'function' ? type.takes[0] : undefined }
})

async function send({ method, path }: (typeof routes)[number], data?: unknown) {
  const isGet = method === 'GET'
  // A query holds only text: -1 arrives as "-1", and an object as "[object Object]".
  const query = isGet ? new URLSearchParams({ ...(data as Record<string, string>) }) : ''
  const url = `http://${box.options.address}:${PORTS.http}${path}?${query}`
  return (await fetch(url, { method, body: isGet ? undefined : JSON.stringify(data) })).text()
}

/** The reads that need no argument, and fail. */
async function failingReads() {
  const failing = []
  for (const route of routes.filter(({ method, takes }) => method === 'GET' && !takes)) {
    if ((await send(route)).startsWith('{"code":500,')) failing.push(route.name)
  }
  // JSON writes NaN and Infinity as null, so this also finds topics whose numbers have been
  // spoiled.
  const topics = Object.entries(box.topics).filter(([, read]) =>
    JSON.stringify(read()).includes('null'),
  )
  return [...failing, ...topics.map(([name]) => name)]
}

/**
 * Gives each function as a chain of its own, and again in front of each chain that its result
 * offers. If `a` gives a record with `b` and `c`, the chains are [a], [a, b] and [a, c].
 */
function chains(offered: Type | undefined, leaves: Leaves): SdkCall[][] {
  if (offered?.is !== 'record') return []
  return [...offered.fields].flatMap(([name, type]) => {
    if (type.is !== 'function') return []
    const own = { name, args: type.takes.map((one) => sample(one, leaves)) }
    return [[own], ...chains(type.gives, leaves).map((rest) => [own, ...rest])]
  })
}

test('a wrongly typed field is refused by its name, and nothing is kept', async () => {
  const entry = { timestamp: 1, msg: 'Hello', level: 'INFO', source: '', time: '', args: [7] }
  expect(await call('POST', '/api/log/insert-log', entry)).toMatchObject({
    code: 400,
    message: expect.stringContaining('args[0]'),
  })
  // The last one is a string as declared, so a check of types alone wouldn't refuse it.
  for (const date of [5, undefined, 'some day']) {
    const clock = { date, timeZone: 'UTC' }
    expect(await call('POST', '/api/settings/preferences/set-time-syn', clock)).toMatchObject({
      success: false,
    })
  }
  expect(box.clock.offset).toBe(0)
  expect(await call('GET', '/api/log/recent-db-log?limit=many')).toMatchObject({ code: 400 })
  expect(await call('GET', '/api/log/recent-db-log?limit=9')).toMatchObject({ code: 200 })
  // NaN passes for a number by its type, yet it must be refused, with its place in the message.
  expect(() => box.installation.set({ home: [NaN] })).toThrow('home[0]')
})

test('frames without sense leave the socket open, and a stop stops whatever comes with it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await powerUp(box)
  const page = await connect()
  for (const type of Object.values(MsgTypeEnum)) {
    for (const data of [null, 7, sample(box.types.moveOrder, WRONG)]) {
      if (type !== MsgTypeEnum.SEND_SERVER_ID) page.say(type, data)
    }
  }
  // A socket keeps its frames in order, so an answer to this one shows that it has outlived those
  // before.
  page.say(MsgTypeEnum.SEND_SERVER_ID, true)
  expect(await page.hear(MsgTypeEnum.SEND_SERVER_ID)).toBe(box.serverId)
  await page.leave()

  // The arm must be moving, or the stop with null for its argument would prove nothing.
  await box.arm.speedJoint([0.01, 0, 0, 0, 0, 0], 1)
  await callSdk(box, [
    { name: 'getMotionControl', args: [] },
    { name: 'stopJoint', args: [null] },
  ])
  expect(box.arm.motion.isSteady).toBe(true)
})

test('no SDK call hangs or spoils the box', async () => {
  const { joints } = box.arm
  const path = { name: 'pathMovej', args: [joints, 0, joints.with(0, 2), 0, 1e-8] }
  // Awaited and checked on its own, as the loop below looks at no result and goes on after 15 ms.
  expect(await callSdk(box, [{ name: 'getRobotAlgorithm', args: [] }, path])).toMatchObject({
    success: true,
  })

  for (const leaves of [WRONG, ...ODD]) {
    for (const chain of chains(box.types.sdk, leaves)) {
      // The last name is the call that this chain adds to a shorter one.
      if (/poweroff|restartInterfaceBoard|freedrive|handguideMode/.test(chain.at(-1)!.name))
        continue // the arm stays ready
      // A call that loses the race isn't cancelled, so later chains may meet an arm still at work.
      await Promise.race([callSdk(box, chain), wait(15)]) // some answer when the arm has arrived
    }
    expect(await failingReads(), JSON.stringify(leaves)).toEqual([])
  }
})

test('no request spoils the box, and no reply shows a path of this machine', async () => {
  for (const leaves of [WRONG, ...ODD]) {
    for (const route of routes.filter(({ takes }) => takes)) {
      const reply = await send(route, sample(route.takes, leaves))
      // Node's file errors quote the path they failed on, so passing on such a message would show
      // one of these folders.
      for (const folder of [box.folder, process.cwd()])
        expect(reply, route.name).not.toContain(folder)
    }
    expect(await failingReads(), JSON.stringify(leaves)).toEqual([])
  }
}, 60_000)
