/*
 * Checks which program the page opens after an arm was chosen, using a fake backend whose answers
 * are keyed by method and path. A test sets the interface version, run status and link mode in the
 * store, adds answers, and calls open, which begins a connection and runs openDocument on it. The
 * outcome is read from the store, and backend.asked tells which requests were made. The document
 * in the store is not reset between tests, so a test that depends on an earlier document sets it
 * up itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { ask } from '@/kit/ask'
import type { RuntimeState } from '@/shared/robot/constants'
import type { ControllerInfo } from '@/shared/robot/machine'
import { newDocument, newNodes } from '@/shared/program/vuro-program'
import { ConnectResult } from '@/shared/wire/access'
import { dispatch, state } from '@/store'
import { beginConnection } from './connection'
import { programLoadStore } from './document'
import { openDocument } from './find-program'
import { noteVisit } from './visits'

vi.mock('@/kit/ask', () => ({ ask: vi.fn(), tell: vi.fn() }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const backend = fakeBackend()
/**
 * The slice drops InitVariables, so a loaded program arrives without it and programLoadStore has
 * to put it in front.
 */
const loaded = (fileName: string) => ({
  fileName,
  filePath: `/${fileName}.pro`,
  relativePathFileName: `${fileName}.pro`,
  VuroProgram: { ...newDocument().VuroProgram, name: fileName, Nodes: newNodes().slice(1) },
})

beforeEach(() => {
  backend.asked.length = 0
  // The whole table is replaced, so load, resume and switch answers of an earlier test are gone. A
  // request without an entry fails, which several tests rely on.
  backend.answer = {
    'GET /api/robot/refresh': true,
    'GET /api/installation/general/startup': {
      autoLoad: 'false',
      defaultProgram: 'a',
      defaultProgramName: 'a',
    },
    'POST /api/file/new': 'Untitled 3',
    'GET /api/file/new-program-file': 'Untitled 4',
    'GET /api/settings/preferences/get-loop-forever': 1,
    'POST /api/program/variables': {},
  }
  dispatch('ipConnect/backendInterfaceVersion', '1.10.0.0')
  // The search waits for this before it reads isLinkMode; with false it would go on polling.
  dispatch('data/finishOperaMode', true)
  dispatch('data/isLinkMode', false)
  dispatch('data/isTempProgram', false)
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('ipConnect/backendIP', '127.0.0.1')
})

/**
 * Link result and isSwitch override what beginConnection gave. The promise is returned without
 * waiting, so a test can act while the search is still going on.
 */
function open(backendLink: ConnectResult, isSwitch = false) {
  const connection = beginConnection({ ip: '127.0.0.1' } as ControllerInfo, 0)
  return openDocument({ ...connection, backendLink, isSwitch })
}

const STARTUP = 'GET /api/installation/general/startup'
const LOAD = 'POST /api/file/load'
const RESUME = 'GET /api/file/resume-program'
const BY_INPUT = 'POST /api/file/io-switch-program'
const daily = { autoLoad: true, defaultProgram: 'daily', defaultProgramName: 'daily' }

const OLD = '1.10.0.0'
const { NEW, HELD } = ConnectResult
// The expected name tells which way was taken: 'Untitled 3' comes from file/new, for a program
// that nothing else uses, and 'Untitled 4' from new-program-file, for an arm that is held. With
// HELD and Running, for example, the resume answer null leads to 'Untitled 4'.
test.each<[string, string, ConnectResult, RuntimeState, object, string]>([
  ['none is meant', OLD, NEW, 'Stopped', {}, 'Untitled 3'],
  ['one for start-up', OLD, NEW, 'Paused', { [STARTUP]: daily, [LOAD]: loaded('daily') }, 'daily'],
  [
    'not at start-up',
    OLD,
    NEW,
    'Stopped',
    { [STARTUP]: { ...daily, autoLoad: '0' }, [LOAD]: loaded('daily') },
    'Untitled 3',
  ],
  ['that one is gone', OLD, NEW, 'Stopped', { [STARTUP]: daily }, 'Untitled 3'],
  ['one is paused', OLD, HELD, 'Paused', { [RESUME]: loaded('paused') }, 'paused'],
  ['nothing to resume', OLD, HELD, 'Running', { [RESUME]: null }, 'Untitled 4'],
  ['by input', '1.22.0', HELD, 'Paused', { [BY_INPUT]: { status: 1, data: loaded('x') } }, 'x'],
  ['by no input', '1.22.0', HELD, 'Stopped', { [BY_INPUT]: { status: 0 } }, 'Untitled 3'],
])('which program is opened: %s', async (_, version, backendLink, runtime, answer, name) => {
  dispatch('ipConnect/backendInterfaceVersion', version)
  dispatch('data/runStatusNow', runtime)
  // Laid over the defaults of beforeEach, so a row names only the answers that differ.
  Object.assign(backend.answer, answer)
  await open(backendLink)
  expect(state.data.cacheprogramName).toBe(name)
  expect(state.data.cacheNodes[0].labelName).toBe('InitVariables')
  // Identity, not equality: document and tree must hold the same array, or a change in one would
  // be missing in the other.
  expect(state.data.cacheMain.VuroProgram.Nodes).toBe(state.data.cacheNodes)
})

test.each<[string, ConnectResult, RuntimeState, isLinked: boolean]>([
  [OLD, HELD, 'Stopped', true],
  [OLD, NEW, 'Stopped', true],
  ['1.22.0', HELD, 'Stopped', true],
  ['1.22.0', HELD, 'Paused', false],
])(
  'what a linked arm or a run may be using stays open, also if it cannot be read: %s %s %s %s',
  async (version, backendLink, runtime, isLinked) => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    dispatch('data/runStatusNow', runtime)
    dispatch('data/isLinkMode', isLinked)
    // Status 0 means that no input has chosen a program, so the search goes on to the linked or
    // running one.
    backend.answer[BY_INPUT] = { status: 0 }
    vi.useFakeTimers()
    const opened = open(backendLink)
    await vi.advanceTimersByTimeAsync(5000)
    // The resume request has no answer yet. The old nodes were cleared before the search, and five
    // seconds of repeated questions must not put a substitute in their place.
    expect(state.data.cacheNodes).toEqual([])

    backend.answer[RESUME] = loaded('in use')
    await vi.advanceTimersByTimeAsync(5000)
    await opened
    vi.useRealTimers()
    expect(state.data.cacheprogramName).toBe('in use')
    // Matches both ways of naming a new program as well as file/load: none of them may be tried
    // while the open program is in use.
    expect(backend.asked.filter((one) => /new|load$/.test(one))).toEqual([])
  },
)

test('an arm that takes the place of another one brings its program back', async () => {
  backend.answer[RESUME] = loaded('second arm')
  // Stopped and not linked, so only isSwitch together with HELD makes the page ask for the program
  // to resume.
  await open(HELD, true)
  expect(state.data.cacheprogramName).toBe('second arm')
})

test('a new program comes late if its name was lost on the way', async () => {
  // Makes the first request for a name fail; it is then repeated silently until an answer comes.
  delete backend.answer['POST /api/file/new']
  vi.useFakeTimers()
  const opened = open(NEW)
  await vi.advanceTimersByTimeAsync(1000)
  expect(state.data.cacheNodes).toEqual([])

  backend.answer['POST /api/file/new'] = 'Untitled 5'
  await vi.advanceTimersByTimeAsync(5000)
  await opened
  vi.useRealTimers()
  expect(state.data.cacheprogramName).toBe('Untitled 5')
})

test('a new program has new nodes and keeps the rest of the document', async () => {
  // Only InitVariables is left in the old document, so the Program node expected below must come
  // from newly made nodes.
  const before = { ...newDocument().VuroProgram, crcValue: 'kept', Nodes: newNodes().slice(0, 1) }
  dispatch('data/cacheMain', { VuroProgram: before })
  await open(NEW)
  const { name, crcValue, Nodes } = state.data.cacheMain.VuroProgram
  expect([name, crcValue]).toEqual(['Untitled 3', 'kept'])
  expect(Nodes.map(({ labelName }) => labelName)).toEqual(['InitVariables', 'Program'])
  // The preference 1 from the fake backend has become true in the config of the Program node.
  expect(Nodes[1].config).toMatchObject({ Bool_loopForever: true })
  expect(backend.asked.at(-1)).toBe('POST /api/program/variables') // until then those of another one
})

test('unsaved work is replaced only when the operator agrees', async () => {
  await open(NEW)
  const mine = state.data.cacheMain
  dispatch('data/isTempProgram', true)
  // No choice in the dialog counts as keeping the work: the document stays the same object and is
  // still marked as unsaved.
  vi.mocked(ask).mockResolvedValueOnce(undefined)
  await open(NEW)
  expect([state.data.cacheMain, state.data.isTempProgram]).toEqual([mine, true])

  vi.mocked(ask).mockResolvedValueOnce('discard')
  await open(NEW)
  expect(state.data.cacheMain).not.toBe(mine)
  expect(state.data.isTempProgram).toBe(false)
})

test.each([
  ['127.0.0.1', 'mine'],
  ['127.0.0.2', 'Untitled 3'], // another box may have another program of that name
])(
  'who drops his changes gets the saved program back, on its own box: %s',
  async (address, name) => {
    noteVisit('127.0.0.1', '')
    const mine = loaded('mine')
    // The installation is needed: without a linked one the document does not count as having a
    // file that could be loaded again.
    programLoadStore({ ...mine, VuroProgram: { ...mine.VuroProgram, installation: 'default' } })
    dispatch('data/isTempProgram', true)
    noteVisit(address, '')
    vi.mocked(ask).mockResolvedValueOnce('discard')
    // The file can be loaded in both rows, so 'Untitled 3' on the other address shows that it was
    // not asked for there.
    backend.answer[LOAD] = mine
    await open(HELD)
    expect([state.data.cacheprogramName, state.data.isTempProgram]).toEqual([name, false])
  },
)

test('until the box tells its program, that of another box is gone, and one opened meanwhile stays', async () => {
  programLoadStore(loaded('of another box'))
  const opened = open(NEW)
  // Checked without waiting: with nothing unsaved, openDocument clears the store before its first
  // await.
  expect([state.data.cacheprogramName, state.data.cacheNodes]).toEqual(['', []])
  // Replaces cacheMain, which the search watches synchronously. The search is aborted, and its
  // late result must not overwrite the chosen program.
  programLoadStore(loaded('chosen'))
  await expect(opened).rejects.toThrow()
  expect(state.data.cacheprogramName).toBe('chosen')
})
