/*
 * Sends orders through getRobotProxy into a mocked carrier and checks which calls leave the page,
 * which are called off and what the operator reads. The shared network object steers the mock:
 * while it is silent a call stays open until the test answers or cuts it, otherwise the reply
 * comes at once. Time is faked, so a test moves the clock past a limit and then compares
 * network.sent. What heard.ts and until-confirmed hold outlives a test, so many tests begin with
 * noteHeard or a pause, and those that leave a stop open let the network speak and call
 * resendStops.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DialogLook } from '@/kit/dialogs/look'
import { dialogs } from '@/kit/dialogs/open'
import { passing } from '@/kit/toasts/passing'
import type { RobotModeType } from '@/shared/robot/constants'
import type { SdkAnswer, SdkCall } from '@/shared/wire/sdk'
import { dispatch } from '@/store'
import { currentArm } from '../connection/connection'
import { resendStops, untilConfirmed } from '../motion/until-confirmed'
import { noteHeard, noteStreaming, whileHeard } from './heard'
import { getRobotProxy } from './sdk'

/** A network that can fall silent: nothing is answered then, and nothing is closed. */
const network = vi.hoisted(() => ({
  isSilent: false,
  sent: [] as string[],
  code: 0,
  // Fails the last call that went into silence, as a closing link would.
  cut: () => {},
  /** The last call, late. */
  answer: () => {},
}))
/**
 * -Infinity lies before any word of the controller, so no tap counts until a test sets one. It is
 * hoisted because the mock factories run before the imports.
 */
const touch = vi.hoisted(() => ({ at: -Infinity }))
vi.mock('@/kit/taps', () => ({ lastTouch: () => touch.at, hasJustTapped: () => false }))
vi.mock('../carriers', () => ({
  sdkCarrier: () => ({
    // A silent ping neither succeeds nor fails, so willBeHeard ends by its time limit or by some
    // other word.
    ping: () => (network.isSilent ? new Promise(() => {}) : Promise.resolve()),
    isClosed: () => false,
    call(chain: SdkCall[]) {
      // Noted on sending, before any answer, and by the last name alone:
      // getRobotManage().startup() counts as startup.
      network.sent.push(chain.at(-1)!.name)
      return new Promise<SdkAnswer>((answer, fail) => {
        // The code is read when the reply is made, so a late answer carries the code of that
        // moment.
        const reply = () => answer({ success: true, params: network.code })
        // An answered call leaves cut and answer as they were: they still belong to the last call
        // made in silence.
        if (!network.isSilent) return reply()
        network.cut = () => fail(new Error('The link was closed'))
        network.answer = reply
      })
    },
  }),
}))

/**
 * Runs pending promise callbacks too, so after(0) is enough for a call to leave.
 */
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const manage = () => getRobotProxy().getRobotManage()
const texts = () => [...passing.values()].map(({ text }) => text)

beforeEach(() => {
  vi.useFakeTimers()
  passing.clear()
  Object.assign(network, { isSilent: false, sent: [], code: 0 })
  // Idle is not among the modes that startup leads to, so an unanswered startup doesn't count as
  // begun.
  dispatch('data/robotStatusNow', 'Idle')
})
afterEach(() => void vi.useRealTimers())

test('into a silent network no order goes that moves something, but each that stops', async () => {
  await after(1000) // since the last word
  network.isSilent = true
  // The expectation is attached before the clock moves, or the rejection would come while nobody
  // handles it.
  const order = expect(manage().startup()).rejects.toThrow('silent')
  await after(1100)
  await order
  // poweroff has no entry in ORDERS, so giveOrder sends it without asking whether the controller
  // is heard.
  void manage().poweroff()
  await after(0)
  expect([network.sent, texts()]).toEqual([
    ['poweroff'],
    [expect.stringContaining('no connection')],
  ])
})

test('an order that waits to hear the controller is overtaken by a stop', async () => {
  await after(1000)
  const order = expect(manage().startup()).rejects.toThrow('overtaken')
  // Written in the same turn, while startup still waits for its ping. noteStop makes that wait
  // fail, so startup is never sent.
  void manage().poweroff()
  await after(100)
  await order
  expect(network.sent).toEqual(['poweroff'])
})

test('an order that waits while the page settles the mode of a new link is carried out', async () => {
  await after(5000)
  const order = manage().startup()
  // Disabled is what endsNothing names, so noteStop isn't called and the waiting startup survives.
  // The mode itself leaves first, since it waits for nothing.
  void manage().setOperationalMode('Disabled')
  await after(100)
  expect(await order).toBe(0)
  expect(network.sent).toEqual(['setOperationalMode', 'startup'])
})

test.each<[RobotModeType, calls: string[]]>([
  ['Idle', ['startup', 'poweroff', 'poweroff']],
  ['BrakeReleasing', ['startup']],
])(
  'an order without an answer is called off, first of all on the next link, in %s',
  async (mode, calls) => {
    // With a fresh word the order leaves at once and the silence starts only afterwards.
    noteHeard()
    network.isSilent = true
    void manage()
      .startup()
      .catch(() => {})
    // BrakeReleasing shows that startup has begun, so its missing answer is no reason to call it
    // off. Idle shows nothing of the kind.
    dispatch('data/robotStatusNow', mode)
    await after(1100)
    network.isSilent = false
    resendStops()
    await after(0)
    // In Idle the first poweroff goes into the silence and stays open, and resendStops sends the
    // second, which is answered.
    expect(network.sent).toEqual(calls)
    expect(texts()).toHaveLength(Number(mode === 'Idle'))
    await after(300)
  },
)

test('an order that the controller refuses to end is told of until the arm is off', async () => {
  noteHeard()
  network.isSilent = true
  void manage()
    .startup()
    .catch(() => {})
  await after(1100)
  // A code other than 0 is no confirmation, so with the arm shown as Running the stop stays open
  // and the dialog comes up.
  Object.assign(network, { isSilent: false, code: 1 })
  dispatch('data/robotStatusNow', 'Running')
  resendStops()
  await after(3000)
  const shown = () => dialogs.value.map(({ props }) => (props as DialogLook).title)
  expect(shown()).toEqual([expect.stringContaining('stop has not reached')])
  // PowerOff makes hasBegun false, which isOver accepts even though the controller still answers
  // with 1.
  dispatch('data/robotStatusNow', 'PowerOff')
  await after(300)
  expect(shown()).toEqual([])
})

test('a long script may take its time, as long as the controller is heard', async () => {
  noteHeard()
  const topics = setInterval(noteHeard, 800) // a busy page hears them late
  network.isSilent = true
  const order = expect(getRobotProxy().sendScriptStrByWs('')).rejects.toThrow('No answer')
  await after(3000)
  // The last word came at 2400 ms, so the silence is 600 ms. The patience of a script keeps it
  // alive here, where resume would have been called off.
  expect([network.sent, texts()]).toEqual([['sendScriptStrByWs'], []])
  clearInterval(topics)
  await after(1200)
  await order
  expect(network.sent).toEqual(['sendScriptStrByWs', 'abort'])
  // The abort must be confirmed before the test ends, as an open stop holds back later orders.
  network.isSilent = false
  resendStops()
  await after(0)
})

test.each<[number, calls: string[]]>([
  [1800, ['resume']],
  [2500, ['resume', 'pause', 'pause']], // once more when it is carried out after all
])(
  'while the controller is heard, an answer may take 2 s: one comes after %i ms',
  async (ms, calls) => {
    dispatch('data/runStatusNow', 'Paused')
    network.isSilent = true
    const topics = setInterval(noteHeard, 100)
    noteHeard()
    const order = getRobotProxy().getRuntimeMachine().resume()
    order.catch(() => {})
    await after(0)
    // The pause that calls off can now be answered, while resume itself stays open until
    // network.answer.
    network.isSilent = false
    await after(ms)
    // After 2500 ms the order is already called off. This late success with code 0 shows that it
    // was carried out after all, so a second pause follows.
    network.answer()
    await after(300)
    expect(network.sent).toEqual(calls)
    clearInterval(topics)
  },
)

test('while a stop is unconfirmed nothing may begin, and the operator reads why', async () => {
  noteHeard()
  network.isSilent = true
  // poweroff answers 0 when it is done, hence the negation.
  const confirmed = untilConfirmed(async () => !(await manage().poweroff()), currentArm())
  // The controller is heard all the time, so it is the open stop and not a silence that holds the
  // order back.
  const topics = setInterval(noteHeard, 100)
  const order = expect(getRobotProxy().getMotionControl().setSpeedFraction(1)).rejects.toThrow()
  await after(1600)
  await order
  clearInterval(topics)
  expect([network.sent, texts()]).toEqual([
    ['poweroff'],
    [expect.stringContaining('has not answered the stop')],
  ])
  network.isSilent = false
  resendStops()
  await confirmed
})

test('an order whose link ends before the answer may have arrived: it is called off', async () => {
  noteHeard()
  network.isSilent = true
  const order = expect(manage().startup()).rejects.toThrow('No answer')
  await after(100)
  network.isSilent = false
  // The connection's signal isn't aborted, so this failure counts as a missing answer. Had another
  // arm been chosen, the failure would go to the caller and nothing would be called off.
  network.cut()
  await order
  await after(0)
  expect([network.sent, texts()]).toEqual([
    ['startup', 'poweroff'],
    [expect.stringContaining('being called off')],
  ])
})

test('a word from before the tap lets no order go', async () => {
  noteHeard()
  await after(50)
  network.isSilent = true
  // The last word is now 50 ms older than the tap, so the order has to ask anew, and nobody
  // answers.
  touch.at = performance.now()
  const order = expect(manage().startup()).rejects.toThrow('silent')
  await after(1100)
  await order
  // beforeEach doesn't reset the tap, and later orders would be measured against it.
  touch.at = -Infinity
  expect(network.sent).toEqual([])
})

test.each([
  ['linked to another machine', () => manage().setLinkModeEnable(true), 'setLinkModeEnable'],
  ['put into Automatic', () => manage().setOperationalMode('Automatic'), 'setOperationalMode'],
  ['taken out of the simulation', () => manage().setSim(false), 'setSim'],
])('an arm that was %s without an answer is put back', async (_, order, call) => {
  noteHeard()
  network.isSilent = true
  order().catch(() => {})
  await after(1100)
  network.isSilent = false
  resendStops()
  await after(300)
  // The order, its opposite sent into the silence, and that opposite again from resendStops. All
  // three bear the same name and differ in their argument.
  expect(network.sent).toEqual([call, call, call])
})

test.each([
  ['tells', () => noteStreaming(false)],
  ['does not tell', () => vi.stubGlobal('document', { hidden: true })],
])('a host that hides the page %s it: nothing is called off that is answered', async (_, hide) => {
  hide()
  let outcome = 'waits'
  // The answer never comes and the limit is infinite, so nothing but silence can end this wait.
  void whileHeard(new Promise<true>(() => {}), Infinity).then(() => (outcome = 'over'))
  await after(5000)
  // No topic came for 5 s, but hearing() asks while nothing is streamed, and each answered ping
  // sets the silence back to 0.
  expect(outcome).toBe('waits')
  network.isSilent = true
  await after(1700)
  expect(outcome).toBe('over')
  // The flag lives in heard.ts and would shorten or lengthen the silences of whatever runs next.
  noteStreaming(true)
  vi.unstubAllGlobals()
})
