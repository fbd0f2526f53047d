/*
 * Runs small programs on a simulated box and checks what they leave behind: variables, signals,
 * the arm's position, reported lines and log entries. A test builds its plan from node helpers,
 * starts it, waits with `until` or `reaches` for a moment in the run, acts from outside by
 * pausing, aborting or switching an input, and then awaits `ended` for the final variables or the
 * error. Many plans keep a `trail` of text and a counter `n`, so that the order and number of
 * steps can be read afterwards. The tests share one box, so what `beforeEach` does not reset, a
 * test has to put back itself.
 */
import { setTimeout as pass } from 'node:timers/promises'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { labelAbove, readFailure } from '@/program/script-error'
import type { ControllerMessage } from '@/shared/wire/messages'
import type { RunLogEntry } from '@/shared/wire/run-log'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import {
  answerProgram,
  assign,
  expr,
  main,
  move,
  node,
  point,
  reaches,
  runProgram,
  setOutput,
  startProgram,
  times,
  until,
  variablesOf,
  wait,
  waitFor,
  type Plan,
} from '@test/helpers/programs'
import { startBox, type Box } from '../box'
import { runInBackground } from '../controller/background-script'

let box: Box

beforeAll(async () => {
  box = await startBox({ address: await freeAddress(), pace: 20 })
  await powerUp(box)
})
afterAll(() => box.stop())
// A program may still run its AfterStop steps once it is aborted, so the arm and signals are reset
// only when the box reports Stopped. Before that, a late step could move the arm or set an output
// again.
beforeEach(async () => {
  box.program.abort()
  await reaches(box, 'Stopped')
  box.arm.motion.joints = point('Start', 0.45, -0.3, 0.3).position
  for (const name of ['DI00', 'DI01']) box.switches.setInput(name, false)
  for (const name of ['DO00', 'DO01']) box.signals.set(name, 'output', false)
})

/**
 * Mirrors the start point of `beforeEach`: y goes from -0.3 to 0.3 while x and z stay. The first
 * joint therefore tells whether the arm has arrived.
 */
const far = point('Far', 0.45, 0.3, 0.3)
/** A move that takes minutes. */
const slowMove = move(far, { jointSpeed: 0.0005 })
const isMoving = () => !box.arm.motion.isSteady
const signal = (name: string) => box.switches.getSignal(name)
const thread = (...steps: Plan[]) => node('Thread', {}, ...steps)
const once = (...steps: Plan[]) => node('Thread', { loopForever: false }, ...steps)
const line = (text: string) => node('Script', { expression: expr(text) })
/**
 * `note` and `count` build on the value that is already there, so a plan that uses them begins
 * with this node.
 */
const begin = node('InitVariables', { trail: expr('""'), n: expr('0') })
const note = (text: string) => assign('trail', `$trail .. "${text}"`)
const count = assign('n', '$n + 1')

test('the sequences run at their moments, and the program loops from its start fraction', async () => {
  const { program, arm } = box
  const root = { loopForever: true, hasStartFraction: true, startFraction: 40 }
  const { ended } = startProgram(
    box,
    begin,
    node('BeforeStart', {}, note('start ')),
    node('AfterPause', {}, wait(0.02), move(far), note('pause ')),
    node('BeforeResume', {}, wait(0.02), note('resume ')),
    node('AfterStop', {}, wait(0.02), note('stop')),
    node('Program', root, count),
  )
  // More than two counts prove that the main program has looped, as it holds a single `count`.
  await until(() => Number(variablesOf(box).n) > 2)
  expect(arm.motion.speedFraction).toBe(0.4)
  // The start fraction of 40 has been seen as 0.4. Full speed now shortens the move in AfterPause.
  arm.motion.speedFraction = 1

  // Taken before the pause, because AfterPause then moves the arm to `far`. `pausedAt` must still
  // give the joints from before that move.
  const { joints } = arm
  program.pause()
  await reaches(box, 'Paused')
  const { n, trail } = variablesOf(box)
  expect([trail, program.pausedAt]).toEqual(['start pause ', joints])
  expect(arm.joints[0]).toBeCloseTo(far.position[0])
  program.resume()
  // The counter moves again only when the main program does, so by then BeforeResume must have
  // written its note.
  await until(() => variablesOf(box).n !== n)
  expect(variablesOf(box).trail).toBe('start pause resume ')
  program.abort()
  expect((await ended).trail).toBe('start pause resume stop')
})

test('no sequence follows an error, and a second stop ends an endless one', async () => {
  // DI00 stays off in this test, so the sequence never ends by itself. DO00 shows whether it was
  // entered.
  const afterStop = node('AfterStop', {}, setOutput('DO00', true), waitFor('DI00'))
  await expect(runProgram(box, afterStop, main(line('nonsense()')))).rejects.toThrow('nonsense')
  expect(signal('DO00')).toBe(0)

  // This main program ends without an error, so AfterStop is entered and hangs at its wait. The
  // abort below is what ends it.
  const { ended } = startProgram(box, afterStop, main(wait(0)))
  await until(() => signal('DO00'))
  expect(box.program.state).toBe('Aborting')
  box.program.abort()
  await ended
})

test('a sequence takes the arm from nobody', async () => {
  const { titles, ended } = startProgram(box, node('AfterStop', {}, move(far)), main(wait(99)))
  await until(() => titles.includes('Wait: 99s'))
  box.program.abort()
  // The slow joint motion is still under way when AfterStop wants to move, so the sequence fails
  // instead of taking over the arm.
  await box.arm.speedJoint([0.0005, 0, 0, 0, 0, 0], 1)
  await expect(ended).rejects.toThrow('Something else moved the arm')
})

test('a breakpoint pauses before its node: one of the tree, or one set by its line', async () => {
  const { program, tree, sdk } = box
  const marked = { ...note('b'), flags: { isBreakPoint: true } }
  const { ended } = startProgram(box, begin, main(note('a'), marked, note('c'), note('d')))
  await reaches(box, 'Paused')
  expect([program.line, variablesOf(box).trail]).toEqual([4, 'a'])
  tree.toggleBreakpoint((tree.nodes[1].children || [])[3].id)
  program.resume()
  await until(() => program.state === 'Paused' && program.line === 6)
  program.resume()
  expect((await ended).trail).toBe('abcd')

  const machine = sdk.getRuntimeMachine()
  await Promise.all([
    machine.setBreakPoint(3),
    machine.setBreakPoint(5),
    machine.removeBreakPoint(3),
  ])
  program.start(program.script)
  await reaches(box, 'Paused')
  expect([program.line, variablesOf(box).trail]).toEqual([5, 'ab'])
  await machine.clearBreakPoints()
})

test('each thread tells its line, a tight loop seldom, and the log keeps what else ran', async () => {
  const heard: ControllerMessage[] = []
  const hear = (message: ControllerMessage) => heard.push(message)
  box.reports.on('message', hear)
  const { ended } = startProgram(
    box,
    begin,
    main(note('a'), waitFor('DI00')),
    thread(count, count),
    once(wait(0)),
  )
  // The arguments are pairs of thread and line, and a later pair replaces an earlier one, which
  // leaves the last line heard of each thread. Thread 3 has ended and shows -1.
  const lines = (code: number) =>
    Object.fromEntries(heard.filter((one) => one.code === code).map(({ args }) => args))
  await until(() => Number(variablesOf(box).n) > 600 && lines(13)[2])
  expect(lines(13)).toEqual({ 1: '4', 2: expect.stringMatching(/6|7/), 3: '-1' })
  expect(lines(14)).toEqual(lines(13))
  // Over 600 counts with fewer than 300 messages: steps of a tight loop are not reported one by
  // one.
  expect(heard.length).toBeLessThan(300)
  box.switches.setInput('DI00', true)
  await ended
  box.reports.off('message', hear)

  const { call } = clientOf(box)
  const read = async (path: string): Promise<RunLogEntry[]> =>
    (await call('GET', `/api/log/${path}`)).data
  const all: RunLogEntry[] = (await call('POST', '/api/log/backtrace')).data
  expect(all.length).toBeLessThan(300)
  expect(all.at(-1)).toMatchObject({ lineNumber: -1, title: 'Stopped' })
  const waiting = all.find(({ lineNumber }) => lineNumber === 4)!
  expect(waiting.title).toBe('Wait: DI00==High')
  expect(JSON.parse(waiting.variables as string)).toContainEqual(['trail', '"a"'])
  expect(await read('recent-program-run-log?limit=2')).toEqual(all.slice(-2))
  // Both queries leave out the entry with the given id. From `all[3]`, the next two are 4 and 5
  // and the past two are 1 and 2, oldest first.
  expect(await read(`query-program-run-log-next?id=${all[3].id}&limit=2`)).toEqual(all.slice(4, 6))
  expect(await read(`query-program-run-log-past?id=${all[3].id}&limit=2`)).toEqual(all.slice(1, 3))
})

test('threads go on beside questions, which wait their turn, and beside code that never waits', async () => {
  const ask = (variable: string) =>
    node('Assignment', { variable, type: 'OPERATOR', operatorMessage: variable })
  const { ended } = startProgram(
    box,
    begin,
    main(ask('first'), node('Wait', { type: 'EXPRESSION_INPUT', expression: expr('$second') })),
    once(wait(0.05), ask('second')),
    once(line('while true do end')),
    thread(count, wait(0.01)),
  )
  await until(() => Number(variablesOf(box).n) > 10)
  box.program.pause()
  await reaches(box, 'Paused')
  // Gives steps that were under way time to finish before the counter is read. It must then stand
  // still for 100 ms, even beside the endless loop.
  await pass(50)
  const { n } = variablesOf(box)
  await pass(100)
  expect(variablesOf(box).n).toBe(n)
  box.program.resume()

  expect([await answerProgram(box, 1), await answerProgram(box, 2)]).toEqual(['first', 'second'])
  expect(await ended).toMatchObject({ first: 1, second: 2 })
})

test('an event starts when its condition becomes true, and never while it runs', async () => {
  const { setInput } = box.switches
  box.signals.configure('DI00', { name: 'Part there' })
  const event = node(
    'Event',
    { expressionValue: 'Part there and n ≤ 9' },
    count,
    waitFor('DI01'),
    note('.'),
  )
  const { titles } = startProgram(box, begin, main(wait(99)), event)
  // Switches the input off and on again, since only a change from false to true starts the event.
  // The pauses let the box see both states.
  const flick = async () => {
    setInput('DI00', false)
    await pass(100)
    setInput('DI00', true)
    await pass(100)
  }
  await until(() => titles.includes('Wait: 99s'))
  await flick()
  // The event still waits for DI01 here, so this change is lost rather than kept for later.
  await flick()
  setInput('DI01', true)
  await until(() => variablesOf(box).trail)
  // The condition is still true after the event has ended. Without a new change, `n` has to stay
  // 1.
  await pass(100)
  expect(variablesOf(box).n).toBe(1)
  await flick()
  await until(() => variablesOf(box).n === 2)
  box.signals.configure('DI00', { name: '' })
})

test('a condition that is checked continuously leaves its branch and brakes its move', async () => {
  // The notes "!" stand where a left branch or loop must not arrive, so one in the trail means
  // that the steps went on.
  const watched = (text: string, ...steps: Plan[]) =>
    node('If', { expression: expr(text), checkContinuously: true }, ...steps)
  const loop = { type: 'EXPRESSION', expression: expr('not @DI01'), evaluateContinously: true }
  const { ended } = startProgram(
    box,
    begin,
    main(
      watched('not @DI00', watched('true', slowMove), note('!')),
      note('behind '),
      node('Loop', loop, wait(99), note('!')),
      times(3, watched('true', watched('true', note('once'), node('Break'))), note('!')),
    ),
  )
  await until(isMoving)
  box.switches.setInput('DI00', true)
  await until(() => variablesOf(box).trail)
  expect(isMoving()).toBe(false)
  await until(() => box.program.line === 10)
  box.switches.setInput('DI01', true)
  expect((await ended).trail).toBe('behind once')
})

test('a stop by a thread ends the move, and the program goes on', async () => {
  const { ended } = startProgram(
    box,
    begin,
    main(slowMove, note('on')),
    once(waitFor('DI00'), line('stopj(2)')),
  )
  await until(isMoving)
  box.switches.setInput('DI00', true)
  expect((await ended).trail).toBe('on')
})

test('a script file that fails in a thread stops the arm, and its node is named', async () => {
  // The file sets a label of its own. The failure must nevertheless be found under the node's
  // title, not under that one.
  box.files.write('/bad.lua', 'setLabel(2, "Of another program")\nlocal x\nreturn x.y')
  const script = node('Script', { use_file: true, file_path: '/bad.lua' })
  const { titles, ended } = startProgram(box, main(slowMove), once(waitFor('DI00'), script))
  await until(isMoving)
  box.switches.setInput('DI00', true)
  const { row, message } = readFailure(await ended.then(undefined, (error) => error))
  expect(message).toContain('attempt to index a nil value')
  expect(labelAbove(box.program.script, row!)?.title).toBe('bad.lua')
  expect([isMoving(), titles.at(-1)]).toEqual([false, 'bad.lua'])
})

test('waits and timers stand still in a pause, and a wait goes on after its time-out', async () => {
  const timer = (type: number) => node('Timer', { timer: 'clock', type })
  const { titles, ended } = startProgram(
    box,
    main(
      timer(0),
      wait(1.5),
      assign('waited', '$clock'),
      timer(2),
      waitFor('DI00', true, 0.1),
      timer(1),
      wait(1),
      assign('timedOut', '$clock'),
    ),
  )
  await until(() => titles.includes('Wait: 1.5s'))
  box.program.pause()
  await pass(1500)
  // Had the wait run on during the pause of 1.5 s, it would be over by now and `waited` would be
  // set almost at once.
  const resumed = performance.now()
  box.program.resume()
  await until(() => variablesOf(box).waited)
  expect(performance.now() - resumed).toBeGreaterThan(300)
  const { waited, timedOut } = await ended
  expect(waited).toSatisfy((seconds: number) => seconds >= 1.5 && seconds < 3)
  // Timer type 2 put the clock back to zero and type 1 stopped it after the time-out of 0.1 s. The
  // wait of 1 s that follows must not be counted.
  expect(timedOut).toSatisfy((seconds: number) => seconds >= 0.1 && seconds < 1)
})

test('Set and Payload change the box, and a pulse outlasts the program', async () => {
  const set = (values: object) => node('Set', { ...values })
  await runProgram(
    box,
    begin,
    main(
      set({ type: 'ANALOG_OUTPUT_CURRENT', io: 'AO02', aoValue: 12, setTcp: true, tcp: 'Gripper' }),
      count,
      set({ type: 'INCREMENT_VARIABLE', variable: 'n', increment_expression: expr('1 + 1') }),
      set({
        type: 'EXPRESSION_OUTPUT',
        io: 'AO00',
        expression: expr('$n + @AO02 / 4'),
        collisionLevel: 0,
      }),
      node('SetPayload', { payload: 'Gripper', mass: 9 }),
      set({ type: 'SINGLE_DIGITAL_PULSE', io: 'DO00', pulseLevel: true, pulseTime: 1 }),
    ),
  )
  const { tcpOffset, collisionLevel, payload } = box.arm
  // The mass is that of the named payload, not the 9 in the node. Collision level 0 has to arrive
  // as a real value.
  expect([tcpOffset[2], collisionLevel, payload.mass]).toEqual([0.12, 0, 0.85])
  // `n` goes from 0 to 1 by `count` and to 3 by the increment, so AO00 gets 3 + 12 / 4 = 6.
  expect(['AO00', 'DO00'].map(signal)).toEqual([6, 1])
  await until(() => !signal('DO00'))
  const tooHigh = set({ type: 'EXPRESSION_OUTPUT', io: 'AO00', expression: expr('11') })
  await expect(runProgram(box, main(tooHigh))).rejects.toThrow("AO00 can't be 11")
})

test('a script in the background shares variables with the program, but not the arm', async () => {
  const { program } = box
  const { shared } = program
  let level = 1
  // Stands in for the shared variables: `level` starts at 1, the first raise makes it 2, and the
  // second is refused at 3. It stays 2, which is what the background script waits for.
  program.shared = {
    names: () => ['level'],
    read: () => level,
    write(_, value) {
      if (Number(value) > 2) throw new Error('Too high')
      level = Number(value)
    },
  }
  const beside = runInBackground(
    program,
    'waitUntil(function() return level == 2 end)\nmoveJoint({})',
  )
  const raise = line('level = level + 1')
  await expect(runProgram(box, main(raise, raise))).rejects.toThrow(/:\d+: Too high/)
  expect((await beside.ended)?.data).toContain(
    ":2: A script in the background can't call moveJoint",
  )
  // Put back only after the background script has ended, as that script reads `level` too.
  program.shared = shared

  for (const order of ['playTrack("wave.rec", 0.1)', 'runMove({})', 'setTcp("Gripper")'])
    expect((await runInBackground(program, order).ended)?.data, order).toContain('background')
})
