/*
 * Follows a program's question from the controller's message through store and dialog to the
 * register that takes the answer. `say` plays the program, `answer` the operator, and the fake
 * robot records what is written. Much of it is about interruptions: a lost link, a silent
 * controller, a failed write, a program that has ended. The handlers are started once, and
 * `beforeEach` resets neither the robot's answers nor `heard`, so a test that changes them has to
 * set them back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { hearProgram } from './modes'
import { serveQuestions } from './questions'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
/**
 * Whether the controller counts as heard at the moment. An object, so that a test can flip it
 * later, and hoisted because the mock below is moved above ordinary constants.
 */
const heard = vi.hoisted(() => ({ isSo: true }))
vi.mock('@/link/sdk/heard', () => ({
  isJustHeard: () => heard.isSo,
  heardAt: () => 0,
  willBeHeard: async () => heard.isSo,
  whileHeard: (answer: unknown) => answer,
  noteHeard() {},
}))
vi.mock('../run-control', () => ({ resumeInPlace: vi.fn(), stop: vi.fn() }))

serveQuestions()

/**
 * `hearProgram` parses the mode from the third argument, so it is passed as text. The tick gives
 * the dialog time to open.
 */
const say = async (mode: number, text: string) => {
  const args = ['Title', text, String(mode)]
  hearProgram({ code: 1, level: 'INFO', source: 'Program', args, type: 0 }, 'now')
  await nextTick()
}
/**
 * Both places must be empty, since `??` moves on to the question only when there is no message.
 * The timer then lets pending promises finish, so that a late write or dialog is noticed.
 */
const answer = async (given?: unknown) => {
  dialogs.value.at(-1)!.answer(given)
  await expect.poll(() => state.data.programMessage ?? state.data.programQuestion).toBeNull()
  await new Promise((done) => setTimeout(done))
}
const written = () => robot.calls.map((call) => call.replace('getRegisterControl().', ''))

beforeEach(async () => {
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/controlWsRes', true)
  dispatch('data/runStatusNow', 'Running')
  emit('closeSidebarAllDialog')
  await nextTick()
  robot.calls = []
})

// Modes 0 and 1 decide whether the program goes on, the others fill the operator's value. 2.7 is
// cut to 2 for the integer of mode 3 and stays whole in mode 4. `false` is an answer too and must
// be written.
test.each([
  [0, 'go', 'setBool("_popup_continue_or_stop",true)'],
  [1, 'stop', 'setBool("_popup_continue_or_stop",false)'],
  [2, false, 'setBool("_operator_value",false)'],
  [3, 2.7, 'setInt32("_operator_value",2)'],
  [4, 2.7, 'setFloat("_operator_value",2.7)'],
  [5, '', 'setString("_operator_value","")'],
])('an answer to mode %i reaches the program', async (mode, given, call) => {
  await say(mode, 'What now?')
  await answer(given)
  expect([written(), dialogs.value]).toEqual([[call], []])
})

test('a question that nobody could hear comes back, and so does one after a lost link', async () => {
  await say(0, 'Go on?')
  dispatch('ipConnect/controlWsRes', false)
  await nextTick()
  expect(dialogs.value).toEqual([])
  dispatch('ipConnect/controlWsRes', true)
  await nextTick()

  // First the write throws, then it returns 1, which counts as failed too. The number of writes, 1
  // and then 2, proves that the answer was sent before the question came back.
  for (const [turn, setBool] of [new Error('no link'), 1].entries()) {
    robot.answer = { setBool }
    dialogs.value[0].answer('go')
    await expect.poll(() => written()).toHaveLength(turn + 1)
    await expect.poll(() => dialogs.value).toHaveLength(1)
  }
  robot.answer = {}
})

test('while the controller is silent only a stop is sent: an answer would let the arm go on later', async () => {
  heard.isSo = false
  await say(0, 'Go on?')
  dialogs.value[0].answer('go')
  // Waits until the dialog has gone, or the old one would pass for the one that is asked anew.
  await expect.poll(() => dialogs.value).toHaveLength(0)
  await expect.poll(() => dialogs.value).toHaveLength(1)
  expect(written()).toEqual([])
  await answer('stop')
  expect(written()).toEqual(['setBool("_popup_continue_or_stop",false)'])
  heard.isSo = true
})

test('an input that did not reach the program is there to be sent again', async () => {
  robot.answer = { setString: 1 }
  await say(5, 'Which part?')
  dialogs.value[0].answer('Bolt')
  // The text that was typed returns with the question, so the operator needn't enter it again.
  await expect.poll(() => dialogs.value[0]?.props).toMatchObject({ question: { given: 'Bolt' } })
  robot.answer = {}
})

test('what was chosen is still there after a lost link, and makes it no other question', async () => {
  await say(2, 'Is the cell empty?')
  const [{ id, props }] = dialogs.value as { id: number; props: { keep(given: boolean): void } }[]
  props.keep(false)
  await nextTick()
  // The same id shows that keeping a choice doesn't open the dialog anew.
  expect(dialogs.value).toMatchObject([{ id }])
  for (const isLinked of [false, true]) {
    dispatch('ipConnect/controlWsRes', isLinked)
    await nextTick()
  }
  // `storeAs` compares address, mode, title and text but not `given`, so the repeat doesn't
  // overwrite the `false` that was kept.
  await say(2, 'Is the cell empty?') // the controller repeats it on the new link
  expect(dialogs.value).toMatchObject([{ props: { question: { given: false } } }])
})

test('what was asked before the program ended is no longer asked', async () => {
  await say(0, 'Go on?')
  dispatch('ipConnect/controlWsRes', false)
  await nextTick()
  // The program ends while no dialog is open, so what counts is that the returning link doesn't
  // bring the question back.
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('ipConnect/controlWsRes', true)
  await nextTick()
  expect(dialogs.value).toEqual([])
})

test('an answer that fails once the program has ended brings no question back', async () => {
  robot.answer = { setBool: 1 }
  await say(0, 'Go on?')
  dialogs.value[0].answer('go')
  await nextTick()
  dispatch('data/runStatusNow', 'Stopped')
  // The write has to be made, and fail with 1, before the absence of a dialog means anything; the
  // timer leaves room for one to reappear.
  await expect.poll(written).toHaveLength(1)
  await new Promise((done) => setTimeout(done))
  expect(dialogs.value).toEqual([])
  robot.answer = {}
})

test('a preview writes nothing, and gives way to the program', async () => {
  const preview = () => emit('openMesDialogPopup', { text: 'Preview', level: 'Info' })
  const shown = () => dialogs.value.map(({ props }) => (props as { text: string }).text)
  preview()
  dialogs.value[0].answer('ok')
  await nextTick()
  expect(written()).toEqual([])

  preview()
  await say(0, 'Go on?')
  expect(shown()).toEqual(['Go on?'])
  // A preview that comes while the program is asking must not take the place of its question.
  preview()
  expect(shown()).toEqual(['Go on?'])
})
