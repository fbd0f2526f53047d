/*
 * Feeds batches of controller messages through the real listeners and checks the dialogs, store
 * values, bus events and robot calls that follow. The robot and the backend are fakes, and
 * navigation is mocked. A batch enters by dispatching data/controlMessage; the watcher behind it
 * runs synchronously, so boxes and flags can be checked on the next line, while robot calls and
 * requests have to be polled for. The tests share one store and one list of dialogs, so a value
 * that a test sets and the common setup does not reset is still there for the next one.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { endOwner } from '@/kit/owner'
import { noteHeard } from '@/link/sdk/heard'
import type { ControllerMessage } from '@/shared/wire/messages'
import { dispatch, state } from '@/store'
import { emit, on } from '@/store/bus'
import type { MessageBox } from './boxes'
import { serveClosing } from './close'
import { serveMessages } from './hear'
import { buttonsFor } from './remedies'

/**
 * Mock factories are hoisted above ordinary declarations, so this has to be hoisted too. It is an
 * object so that a test can change the screen that isAt compares with.
 */
const screen = vi.hoisted(() => ({ shown: 'Dashboard' }))
vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('../navigation/go', () => ({
  router: { currentRoute: { value: { name: 'Dashboard' } }, afterEach() {} },
  isAt: (name: string) => name === screen.shown,
  goTo: async () => {},
}))

const backend = fakeBackend()
// Called once for the whole run: another call would add a second watcher, and each batch would be
// handled twice.
serveMessages()
serveClosing()

type Given = [code: number, level: ControllerMessage['level'], ...args: string[]]
const message = ([code, level, ...args]: Given, source = 'Safety') => ({
  code,
  level,
  source,
  args,
  type: 0,
})
/**
 * Each call dispatches one new array, which counts as one delivery. Duplicates are dropped within
 * such an array, not between two of them.
 */
const hear = (...all: Given[]) =>
  dispatch(
    'data/controlMessage',
    all.map((given) => message(given)),
  )

const boxes = () =>
  dialogs.value.flatMap(({ props }) => ('box' in props ? [props.box as MessageBox] : []))
const texts = (box: MessageBox) => box.entries.map(({ text }) => text)

beforeEach(() => {
  endOwner('box')
  robot.calls = []
  // 500 takes two values and 501 none. 502 carries the text that isExpected looks for, and 777 is
  // left out so that the unknown-error text can be tested.
  dispatch('data/ErrorInfo', { 500: 'Joint {} is hot: {}', 501: 'Fan', 502: 'IO trigger' })
  dispatch('data/safetyModeTypeNow', 'Normal')
  dispatch('data/runStatusNow', 'Running')
})

test('one box for each code: texts are added, a repeated one only gets its new time', async () => {
  hear(
    [500, 'ERROR', '1', 'a'],
    [500, 'ERROR', '1', 'a'],
    [501, 'WARNING'],
    [500, 'ERROR', '2', 'b'],
  )
  // This 501 is in a new delivery, so it is not dropped as a duplicate and reaches the box that
  // already waits. 777 waits behind it, and the box for 500 stays in front.
  hear([501, 'WARNING'], [777, 'FATAL', 'x'])
  expect(boxes().map(texts)).toEqual([['Joint 1 is hot: a', 'Joint 2 is hot: b']])

  dialogs.value[0].answer()
  expect(boxes().map(texts)).toEqual([['Fan']]) // it was told twice while it waited
  dialogs.value[0].answer()
  expect(boxes().map(texts)).toEqual([['777:Unknown error!']])
})

test('the controller takes a message back, and plain information shows none', () => {
  // One box comes of four messages. The INFO repeat of 501 is dropped because code and arguments
  // are compared, not the level; DEBUG has no look; the text of 502 marks it as expected.
  hear([501, 'ERROR'], [501, 'INFO'], [500, 'DEBUG', '1'], [502, 'ERROR'])
  expect(boxes()).toHaveLength(1)
  hear([6, 'INFO', '501'])
  expect(dialogs.value).toEqual([])
  hear([501, 'ERROR'])
  // The order within the batch counts: 501 is removed, shown, closed by code 2 and shown again.
  // The argument "again" keeps the last one from being dropped as a repeat of the second, although
  // the text has no place for it.
  hear([6, 'INFO', '501'], [501, 'ERROR'], [2, 'INFO'], [501, 'FATAL', 'again'])
  expect(boxes().map(texts)).toEqual([['Fan']])
})

test('a script error and a question leave the rest of the batch its effects', () => {
  dispatch('data/isAuto', false)
  dispatch('data/freeDriveMode', true)
  // A source with a colon marks a script error, here with line -1. The first such message is
  // explained and the second gets no box of its own, so one dialog text is expected. The other
  // three messages have no colon and are handled one by one.
  dispatch('data/controlMessage', [
    message([501, 'ERROR'], 'main:-1'),
    message([500, 'ERROR', '1', 'a'], 'main:-1'),
    message([1, 'INFO', 'Title', 'Go on?', '0'], 'Program'),
    message([30027, 'INFO', 'OperationalModeType.Automatic']),
    message([30083, 'INFO', 'false']),
  ])
  expect([state.data.isAuto, state.data.freeDriveMode]).toEqual([true, false])
  expect(state.data.programMessage?.text).toBe('Go on?')
  expect(dialogs.value.map(({ props }) => (props as { text: string }).text)).toEqual(['Fan'])
})

// The rows for 13 and 14 need the run status "Running" from the setup, because lines are ignored
// while a program is stopping or stopped.
test.each<[Given, () => unknown, unknown]>([
  [[13, 'INFO', '1', '7'], () => state.data.runLineNumberListObj, { 1: 7 }],
  [[14, 'INFO', '2', '8'], () => state.data.explLineNumberListObj, { 2: 8 }],
  [[40, 'INFO', 'Connected'], () => state.data.icmIsConnected, true],
  [
    [30307, 'INFO', '2', '25'],
    () => [state.data.slowDownLevel, state.data.slowDownFraction],
    [2, 25],
  ],
  [[30201, 'INFO', 'true'], () => [state.data.isLinkMode, state.data.isAuto], [true, true]],
])('%j is noted', (given, read, wanted) => {
  hear(given)
  expect(read()).toEqual(wanted)
})

test('a state that returns within one delivery ends where it is', () => {
  // Code 30 is passed on when both the screen is Installation and the page shown is Profinet, so
  // both are set here.
  screen.shown = 'Installation'
  onTestFinished(() => void (screen.shown = 'Dashboard'))
  dispatch('data/pageShows', 'Profinet')
  const bytes: string[] = []
  onTestFinished(on('profinet-realtime', (args) => bytes.push(args[3])))
  // The first and third messages are identical. For other codes the third would be dropped and the
  // values would end at 0; codes 30 and 40 are exempt from that.
  hear(...['1', '0', '1'].map((value): Given => [30, 'INFO', '5', '1', '0', value]))
  hear(...['Connected', 'Lost', 'Connected'].map((link): Given => [40, 'INFO', link]))
  expect([bytes, state.data.icmIsConnected]).toEqual([['1', '0', '1'], true])
})

test('lines that arrive after the end of a program are old', () => {
  // Clears what an earlier test noted, so that an ignored line leaves an empty object.
  dispatch('data/runLineNumberListObj', {})
  dispatch('data/runStatusNow', 'Stopping')
  hear([13, 'INFO', '1', '7'])
  expect(state.data.runLineNumberListObj).toEqual({})
})

test('the remedy follows what is wrong with the arm now', () => {
  expect(buttonsFor(501)).toEqual({ ok: 'OK' })
  expect(buttonsFor(30031)).toEqual({ cancel: 'Cancel', act: 'Reset the encoders' })
  dispatch('data/safetyModeTypeNow', 'Fault')
  // A safety mode with a remedy outranks the remedy of the code itself: the encoder reset gives
  // way to the board restart, and Cancel becomes Later.
  expect(buttonsFor(30031)).toEqual({ later: 'Later', act: 'Restart Interface Board' })
})

test('closing all lets the program go on, and "default" also frees the arm', async () => {
  // Cuts the leading getter off each call, so "getRuntimeMachine().abort()" would read "abort()".
  const calls = () => robot.calls.map((call) => call.replace(/^get\w+\(\)\./, ''))
  dispatch('data/safetyModeTypeNow', 'ProtectiveStop')
  hear([501, 'ERROR'], [500, 'ERROR', '1', 'a'])
  noteHeard()
  emit('closeRtdePopup', 'close')
  expect(dialogs.value).toEqual([])
  // The exact list matters: closing with "close" must not unlock the arm, although a protective
  // stop is set. Code 2 closes with "default", and then the unlock is expected.
  await expect.poll(() => calls()).toEqual(['setBool("_popup_continue_or_stop",true)'])

  hear([2, 'INFO'])
  await expect.poll(() => calls()).toContain('setUnlockProtectiveStop()')
})

test('a program that an input has chosen takes the place of the open one when it has come', async () => {
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  dispatch('newProgramTree/programRelativePath', 'jobs/a.pro')
  const service = 'POST /api/program-v2/io-switch-program'
  // The message names a program with a backslash and without its extension, so "jobs\a" means the
  // open "jobs/a.pro" and must not lead to a request.
  hear([15, 'INFO', 'jobs\\a'])
  expect(backend.asked).not.toContain(service)

  hear([15, 'INFO', 'jobs\\b']) // refused
  await expect.poll(() => backend.asked).toContain(service)
  // A single abort in the list also shows that the message about the open program stopped nothing.
  // The refused one leaves the open program in place.
  await expect.poll(() => robot.calls).toEqual(['getRuntimeMachine().abort()'])
  expect(state.newProgramTree.programRelativePath).toBe('jobs/a.pro')

  backend.answer[service] = { name: 'b', programRelativePath: 'jobs/b.pro', children: [] }
  hear([15, 'INFO', 'jobs\\b'])
  await expect.poll(() => state.newProgramTree.programRelativePath).toBe('jobs/b.pro')
})
