/*
 * Drives the program editor as an operator would, against a fake box and a fake robot, and checks
 * the document, the requests to the box and the orders to the controller. `load` puts a program
 * into the store, `open` also shows it and selects a line, and `at`, `write` and `act` then work
 * on the current lines. The fakes and the store are shared by the tests, so `beforeEach` resets
 * the link, the run status and the answers. A test changes or deletes an entry of `backend.answer`
 * to make the box reply differently or fail. `sent` and `orders` empty what they report, so the
 * order of their calls matters.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import { answer, leave } from '@test/helpers/operator'
import { nodesOf, sketchOf } from '@test/helpers/sketch'
import { toast } from '@/kit/toast'
import { programLoadStore } from '@/link/connection/document'
import wait from '@/nodes/wait/kind'
import { nameToken, typedToken } from '@/shared/program/expression'
import { newDocument, type ProgramNode } from '@/shared/program/vuro-program'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { editor, type Operation } from '../editor'
import { mayAdd } from '../model/focus'
import { kindNamed } from '../model/kinds'
import { everyNode } from '../model/outline'
import { currentDocument } from '../open-document'
import { dropReferences, judgeReferences, renameReferences } from '../references'
import { program } from '../session'
import { useNode } from '../use-node'
import { serveBreakpoints } from './breakpoints'
import { renameInDocument, storeTaught } from './things'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
// Replaced so that the breakpoint test can look at the message and its duration.
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

/**
 * `asked` lists the services called, `given` holds what was last sent to a service, and `answer`
 * holds the replies. A service without a reply fails.
 */
const backend = fakeBackend()
const API = '/api/program'
const VALIDATE = `POST ${API}/expression-validation`
const VARIABLES = `GET ${API}/assignment/all`
const TRACKS = 'GET /api/installation/general/record/all'
const SIGNALS = 'GET /api/installation/general/io/view'
const POSE = [0.4, 0, 0.3, 0, 0, 0]
const TAUGHT = {
  changePose: POSE,
  changeJointPositions: [1, 2, 3, 4, 5, 6],
  changeTcpOffset: [0, 0, 0, 0, 0, 0],
}
const UNTAUGHT = { name: 'Here', hasDefined: false }
/**
 * Six joint values, which the seven-joint test extends by one. The box gives this for a taught
 * waypoint, and a restored one must be sent back equal to it.
 */
const HERE = {
  name: 'Here',
  hasDefined: true,
  pose: POSE,
  position: [6, 5, 4, 3, 2, 1],
  tcpOffset: [],
}

/**
 * Looks the line up anew at each call, so after an edit the same number may mean another node.
 */
const at = (line: number) => editor().node(editor().idAt(line)!)!
const sketch = () =>
  sketchOf({ nodes: state.data.cacheNodes.slice(1) as ProgramNode[], selected: editor().selected })
const add = (type: string) => editor().add(kindNamed(type)!)
const write = (line: number, values: Record<string, unknown>) => editor().write(at(line).id, values)
async function act(...operations: Operation[]) {
  // One after the other: an undo in the list must find the step of the operation before it.
  for (const operation of operations) await editor().act(operation)
}

/** What has changed something in the box since the last look, without the common start of the paths. */
async function sent() {
  // Edits don't wait for the requests that follow them, so without this the list could be read too
  // early.
  await editor().settled()
  // Reads and expression checks change nothing in the box, and how many there are is of no
  // interest here.
  const changes = backend.asked.filter(
    (service) => !service.startsWith('GET') && service !== VALIDATE,
  )
  // Emptied so that the next call reports only what came after this one.
  backend.asked = []
  return changes.map((service) => service.replace(`${API}/`, ''))
}

function load(Nodes: ProgramNode[]) {
  const VuroProgram = { ...newDocument().VuroProgram, Nodes }
  programLoadStore({
    VuroProgram,
    fileName: 'a',
    filePath: '/a.pro',
    relativePathFileName: 'a.pro',
  })
}

/** The main program has line 2. Every waypoint is "Here". */
async function open(text: string, line = 2) {
  // The round trip through text also copies the nodes. With one name for all waypoints, a single
  // set of replies serves every program, and two waypoint nodes always share their waypoint.
  load(JSON.parse(JSON.stringify(nodesOf(text)).replace(/Waypoint_\d+/g, 'Here')))
  await editor().show()
  await editor().select(editor().idAt(line)!)
  // Throws away whatever opening has sent, so that a test sees its own requests alone.
  await sent()
}

// Once for all tests: it adds a watcher and a listener at each call, and a second set would give
// the controller its orders twice.
serveBreakpoints()
beforeEach(() => {
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.32.0')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/runStatusNow', 'Stopped')
  const done = [
    'PATCH waypoint/set',
    'PATCH waypoint/rename',
    'DELETE waypoint/delete',
    'PUT waypoint/update',
    'DELETE loop/delete',
    'PUT loop/update',
    'DELETE assignment/delete',
    'PUT assignment/update',
  ]
  // Built anew for each test, so a reply that one test deletes is there for the next. "PATCH
  // waypoint/set" becomes "PATCH /api/program/waypoint/set".
  backend.answer = {
    ...Object.fromEntries(done.map((service) => [service.replace(' ', ` ${API}/`), true])),
    [`POST ${API}/waypoint/add`]: { name: 'Here' },
    [`POST ${API}/loop/add`]: { name: 'Loop_1' },
    [`GET ${API}/waypoint/Here`]: HERE,
    [VALIDATE]: 1,
    [VARIABLES]: [],
    [SIGNALS]: { input: [{ name: 'DI00' }], output: [] },
  }
  robot.answer = { abort: 0 }
})
afterEach(leave)

describe('an edit', () => {
  test('is one step, marks the document unsaved, and keeps what it does not know', async () => {
    const [main] = nodesOf('Program(Wait)')
    const [known] = main.children as ProgramNode[]
    // A node of a kind that the editor doesn't know, with a key of its own and an escaped title.
    // Both must survive an edit of its neighbour.
    const stranger = {
      ...known,
      id: 'x',
      labelName: 'Laser',
      title: 'Cut &lt;1&gt;',
      hasDefined: true,
      more: 1,
    }
    load([
      {
        ...main,
        children: [{ ...known, config: { ...(known.config as object), Int32_new: 7 } }, stranger],
      },
    ])
    await editor().show()
    await editor().select(at(3).id)

    const { values, isMissing } = useNode(wait)
    // Leads to no change of the document, so there is neither an undo step nor an unsaved mark.
    values.waitTime = 0.01
    await editor().settled()
    expect([isMissing('type'), state.data.isTempProgram, editor().focus.undo]).toEqual([
      true,
      false,
      false,
    ])

    values.type = 'DIGITAL_INPUT'
    values.timeout = 2 // a key that the node did not have
    await editor().settled()
    expect([values.timeout, isMissing('digitalInput'), state.data.isTempProgram]).toEqual([
      2,
      true,
      true,
    ])
    const [, , saved, kept] = everyNode(currentDocument().VuroProgram.Nodes)
    expect(saved).toMatchObject({
      tId: 'tree_3',
      iconSkin: 'iconWait',
      config: { Float64_timeout: 2, Int32_new: 7 },
    })
    // The title stays escaped in the saved document and is unescaped only for display.
    expect([kept, at(4).title]).toMatchObject([
      { tId: 'tree_4', title: stranger.title, more: 1 },
      'Cut <1>',
    ])

    // The two writes are two steps: one undo takes the timeout from 2 back to 0 and leaves the
    // type.
    await act('undo')
    expect([values.type, values.timeout]).toEqual(['DIGITAL_INPUT', 0])
  })

  test('changes nothing when the box refuses a name, or the operator keeps the program running', async () => {
    await open('Program(Empty)')
    // The move needs a waypoint, and the box now refuses to make one. The draft is dropped, so not
    // even the move itself remains.
    delete backend.answer[`POST ${API}/waypoint/add`]
    await add('Move')

    dispatch('data/runStatusNow', 'Running')
    dispatch('data/runProgramEditType', 'ask')
    // The edit waits for the operator's answer, so awaiting it before answering would never end.
    await Promise.all([add('Halt'), answer('cancel')])
    expect([sketch(), state.data.isTempProgram]).toEqual(['*Program(Empty)', false])

    robot.calls = []
    dispatch('data/runProgramEditType', '')
    await add('Halt')
    // Without a rule for edits during a run, the program is stopped and the edit goes ahead. The
    // edit doesn't wait for the stop, hence the polling.
    await expect.poll(() => robot.calls).toEqual(['getRuntimeMachine().abort()'])
    expect(sketch()).toBe('Program(*Halt)')
  })

  test('says why a branch or a point of a circle stays as it is', async () => {
    await open('Program(Move(CircleMove(Waypoint Waypoint)))', 3)
    await add('Else')
    expect(await answer('ok')).toBe('The node cannot be added here')
    await editor().select(at(5).id)
    await act('delete')
    expect(await answer('ok')).toBe('This node sequence is locked and cannot be altered')
    expect(state.data.isTempProgram).toBe(false)
  })

  test('leaves the tiles to the selected node, also when it has moved it', async () => {
    await open('Program(Move:MOVE_S(Waypoint Waypoint))', 4)
    await act('down')
    await add('Wait')
    expect([sketch(), mayAdd(editor().focus, 'WaitNode')]).toEqual([
      'Program(Move(Waypoint *Waypoint))',
      false,
    ])
  })

  test('that waits follows the edits before it, and not the operator to another node', async () => {
    await open('Program(Halt Comment)', 3)
    // Both are asked for at once. The second waits its turn and then starts from the Loop that the
    // first has added and selected, so the Wait comes after it.
    await Promise.all([add('Loop'), add('Wait')])
    expect(sketch()).toBe('Program(Halt Loop(Empty) *Wait Comment)')
    await Promise.all([act('delete'), editor().select(at(7).id)])
    // Which node is selected in the end is left open here.
    expect(sketch().replace('*', '')).toBe('Program(Halt Loop(Empty) Comment)')
  })

  test('cannot be undone into, or pasted into, the next program', async () => {
    await open('Program(Halt)', 3)
    // Leaves both an undo step and a filled copy buffer, which the load must discard.
    await act('copy', 'paste')
    load(nodesOf('Program(Wait)'))
    await act('undo', 'paste')
    expect([sketch(), editor().focus]).toMatchObject([
      '*Program(Wait)',
      { undo: false, paste: false },
    ])
  })
})

describe('named things', () => {
  test('come and go with their nodes, in order, and a waypoint comes back with its pose', async () => {
    await open('Program(Empty)')
    await add('Loop')
    await editor().select(at(4).id)
    await add('Move')
    expect(await sent()).toEqual(['POST loop/add', 'POST waypoint/add'])

    await editor().select(at(3).id)
    await act('delete', 'undo')
    // Waypoints go before loops, in deletion as in restoring. What comes back is sent with PUT
    // under its old name and not asked for anew with POST.
    expect(await sent()).toEqual([
      'DELETE waypoint/delete',
      'DELETE loop/delete',
      'PUT waypoint/update',
      'PUT loop/update',
    ])
    expect(backend.given[`PUT ${API}/waypoint/update`]).toEqual({ waypoints: [HERE] })

    // The first undo takes back the move, the second the loop. The redo brings back the loop
    // alone, so no waypoint is sent.
    await act('undo', 'undo', 'redo')
    expect(await sent()).toEqual([
      'DELETE waypoint/delete',
      'DELETE loop/delete',
      'PUT loop/update',
    ])
  })

  // The box must keep a waypoint as long as a node or the copy buffer names it. Otherwise a later
  // paste would name something that the box no longer has.
  test.each([
    ['another node names it', 'Program(Move(Waypoint Waypoint))', ['delete']],
    ['it is cut', 'Program(Move(Waypoint))', ['cut']],
    ['the copy buffer names it', 'Program(Move(Waypoint))', ['copy', 'delete', 'undo', 'redo']],
  ] as [string, string, Operation[]][])('a waypoint stays when %s', async (_, text, operations) => {
    await open(text, 4)
    await act(...operations)
    expect(await sent()).toEqual([])
  })

  test('a waypoint that cannot be read is not deleted', async () => {
    await open('Program(Move(Waypoint))', 4)
    // Undo could not give the pose back, so the box is asked neither to delete the waypoint nor to
    // restore it.
    delete backend.answer[`GET ${API}/waypoint/Here`]
    await act('delete', 'undo')
    expect(await sent()).toEqual([])
  })

  test.each([
    ['nothing else names it', 0, [], ['DELETE assignment/delete']],
    ['an expression reads it', 0, [nameToken('Variable', 'n')], []],
    ['it is of the installation', 1, [], []],
  ])('a deleted assignment, when %s', async (_, type, expression, requests) => {
    await open('Program(Assignment If(Halt))', 3)
    await write(3, { variable: 'n' })
    await write(4, { expression })
    await sent()
    // The list comes only now, so that it is the deletion that finds the variable with the type of
    // this case.
    backend.answer[VARIABLES] = [{ name: 'n', type, value: '' }]
    await act('delete')
    expect(await sent()).toEqual(requests)
  })

  test('a pose counts once the box has it, for every node of the waypoint; undo and redo tell the box', async () => {
    const SET = `PATCH ${API}/waypoint/set`
    backend.answer[`GET ${API}/waypoint/Here`] = UNTAUGHT
    await open('Program(Empty)')
    await add('Move')
    await editor().select(at(4).id)
    await act('copy', 'paste')
    // The box doesn't take the pose, so nothing may count as taught.
    delete backend.answer[SET]
    expect([await storeTaught(at(4).id, 'waypoint', TAUGHT), await program().isComplete()]).toEqual(
      [false, false],
    )

    backend.answer[SET] = true
    await storeTaught(at(4).id, 'waypoint', {
      ...TAUGHT,
      waypointMoveType: 3,
      externalAxisGroupId: 'g',
    })
    expect(await program().isComplete()).toBe(true)
    expect(backend.given[SET]).toMatchObject({ name: 'Here', pose: POSE, extAxisGroupId: 'g' })
    expect(everyNode(currentDocument().VuroProgram.Nodes)[4].config).toMatchObject({
      Here: { extAxisGroup: { id: 'g' } },
    })

    await act('undo')
    // Before the teaching there was no pose, so the box is told that the waypoint is undefined
    // again.
    expect([await program().isComplete(), backend.given[SET]]).toMatchObject([
      false,
      { hasDefined: false, pose: [] },
    ])
    backend.answer[`GET ${API}/waypoint/Here`] = HERE
    await act('redo')
    expect([await program().isComplete(), backend.given[SET]]).toMatchObject([true, { pose: POSE }])

    // The box keeps the newer pose, which the node does not show.
    await storeTaught(at(4).id, 'waypoint', TAUGHT)
    delete backend.answer[SET]
    // With both requests failing, no way is left to bring the earlier pose to the box. The node
    // shows a pose, yet the program must not count as complete.
    delete backend.answer[`PUT ${API}/waypoint/update`]
    await act('undo')
    expect(await program().isComplete()).toBe(false)
  })

  test('a waypoint of seven joints counts as soon as the arm is known to have as many', async () => {
    // Seven values don't fit an arm of six joints, so the waypoint counts as untaught at first.
    backend.answer[`GET ${API}/waypoint/Here`] = { ...HERE, position: [...HERE.position, 0] }
    await open('Program(Empty)')
    await add('Move')
    expect(await program().isComplete()).toBe(false)
    dispatch('data/robotDof', 7)
    await nextTick()
    expect(await program().isComplete()).toBe(true)
    // `beforeEach` doesn't reset this, and the six values of `HERE` would not fit in later tests.
    dispatch('data/robotDof', 6)
  })

  test('a rename reaches every node and the copy buffer, and is undone in the box too', async () => {
    const RENAME = `PATCH ${API}/waypoint/rename`
    await open('Program(Move(Waypoint) If(Halt))', 4)
    await write(5, { expression: [nameToken('Waypoint', 'Here')] })
    // The deletion sends nothing, since the buffer and the condition still name the waypoint. The
    // rename must therefore reach a name that is only in the buffer.
    await act('copy', 'delete')
    await renameInDocument('waypoint', 'Here', 'There')
    await editor().select(at(3).id)
    await act('paste')
    expect([at(4).title, at(5).title, await sent()]).toEqual([
      'There',
      'If There',
      ['PATCH waypoint/rename'],
    ])

    // Takes back the paste and then the rename, which goes to the box with the names exchanged.
    await act('undo', 'undo')
    expect([at(5).title, await sent()]).toEqual(['If Here', ['PATCH waypoint/rename']])
    expect(backend.given[RENAME]).toEqual({ name: 'There', newName: 'Here' })

    delete backend.answer[RENAME]
    expect([await renameInDocument('waypoint', 'Here', 'Taken'), at(5).title]).toEqual([
      false,
      'If Here',
    ])
  })
})

test('a condition is complete only when the box has accepted it, and a failed check is repeated', async () => {
  await open('Program(If(Halt))')
  const isCompleteWith = async (text: string) => {
    await write(3, { expression: [typedToken(text)] })
    return program().isComplete()
  }
  expect(await isCompleteWith('true')).toBe(true)
  backend.answer[VALIDATE] = 0
  expect(await isCompleteWith('1 +')).toBe(false)
  // No answer is not the same as a refusal, but the condition may not count as complete in either
  // case.
  delete backend.answer[VALIDATE]
  expect(await isCompleteWith('1 > 0')).toBe(false)
  backend.answer[VALIDATE] = true
  // An edit elsewhere is enough to have the failed check repeated.
  await add('Halt')
  expect(await program().isComplete()).toBe(true)

  // An older version may have saved a wrong one as complete.
  const saved = state.data.cacheNodes as ProgramNode[]
  // While the check can't be made, what was saved as complete stands.
  delete backend.answer[VALIDATE]
  load([...saved])
  expect(await program().isComplete()).toBe(true)
  backend.answer[VALIDATE] = 0
  // The check is repeated when the link is back, and now the box refuses the expression.
  for (const isLinked of [false, true]) {
    dispatch('ipConnect/backendWsRes', isLinked)
    await nextTick()
  }
  expect(await program().isComplete()).toBe(false)
  load([...saved])
  expect(await program().isComplete()).toBe(false)
})

test('the start waypoint stays with its node, and does not pass to a copy', async () => {
  await open('Program(Halt Halt Move(Waypoint))', 3)
  await write(2, { startWaypoint: '6:Here' })
  await act('delete')
  expect(at(2).values.startWaypoint).toBe('5:Here')

  await editor().select(at(5).id)
  await act('copy')
  await editor().select(at(4).id)
  await act('paste')
  expect(at(2).values.startWaypoint).toBe('6:Here')
  await editor().select(at(6).id)
  await act('delete')
  // The copy still names "Here", but the node that was meant is gone.
  expect(at(2).values.startWaypoint).toBe('Auto')
})

// The Wait is added to the original after copying. A pasted folder has it too, while a pasted If
// is as it was when copied.
test.each([
  ['Folder', 'Program(Folder(Halt Wait) *Folder(Halt Wait))'],
  ['If', 'Program(If(Halt Wait) *If(Halt))'],
])('a copied %s that was edited since is pasted as in %s', async (type, after) => {
  await open(`Program(${type}(Halt))`, 3)
  await act('copy')
  await editor().select(at(4).id)
  await add('Wait')
  await editor().select(at(3).id)
  await act('paste')
  expect(sketch()).toBe(after)
})

test('breakpoints follow their nodes, and are all set after a load and a reconnection', async () => {
  const orders = async () => {
    // The watcher runs with the next tick, and the controller's replies are handled after that.
    // Only then is the list of orders whole.
    await nextTick()
    await program().isComplete()
    await new Promise((done) => setImmediate(done))
    return robot.calls.splice(0).map((call) => call.replace('getRuntimeMachine().', ''))
  }
  await open('Program(Halt Halt)')
  await orders()
  await editor().toggleBreakpoint(at(4).id)
  expect([await orders(), state.data.isTempProgram]).toEqual([['setBreakPoint(4)'], false])
  await add('Halt')
  expect(await orders()).toEqual(['removeBreakPoint(4)', 'setBreakPoint(5)'])

  // The lines are the same, but it is another document: the controller is cleared and gets them
  // all again.
  load(currentDocument().VuroProgram.Nodes)
  expect(await orders()).toEqual(['clearBreakPoints()', 'setBreakPoint(5)'])
  dispatch('ipConnect/controlWsRes', false)
  await nextTick()
  dispatch('ipConnect/controlWsRes', true)
  expect(await orders()).toEqual(['clearBreakPoints()', 'setBreakPoint(5)'])
  // The controller's breakpoints are already gone, so they are set again without another clearing.
  emit('breakPointsCleared')
  expect(await orders()).toEqual(['setBreakPoint(5)'])

  robot.answer.setBreakPoint = -1
  await editor().toggleBreakpoint(at(3).id)
  expect(await orders()).toEqual(['setBreakPoint(3)'])
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('line 3'), 'error', 10_000)
  robot.answer.setBreakPoint = 0
  await editor().toggleBreakpoint(at(2).id)
  expect(await orders()).toEqual(['setBreakPoint(2)', 'setBreakPoint(3)'])
})

test('rows follow folds, suppression, the search and the run', async () => {
  const lines = () => editor().rows.map(({ line }) => line)
  await open('Program(Folder(Halt) Loop(Wait))', 5)
  await act('disabled')
  editor().fold(at(3).id, true)
  expect(lines()).toEqual([1, 2, 3, 5])
  editor().search('HAL')
  // A hit in a folded folder is shown with the nodes above it, and case doesn't matter.
  expect(lines()).toEqual([2, 3, 4])
  editor().search('')
  editor().foldAll(true)
  expect(lines()).toEqual([1, 2])

  dispatch('data/runStatusNow', 'Running')
  dispatch('data/runLineNumberNow', 3)
  dispatch('data/runLineNumberListObj', { main: 4, other: -1 })
  expect(editor().reported.running).toEqual([3])
  dispatch('data/vuroSDKVersion', 24_000)
  editor().markRun()
  expect([[...editor().marks.running], lines()]).toEqual([[at(4).id], [1, 2, 3, 4, 5]])
})

describe('a change of the installation', () => {
  const saved = async () => {
    // Edits mark the document unsaved when they end, so they must be done before the mark is taken
    // away.
    await editor().settled()
    dispatch('data/isTempProgram', false)
  }

  test('renames every reference to a signal, also in the undo steps', async () => {
    await open('Program(Wait:DIGITAL_INPUT If(Halt))')
    await write(3, { digitalInput: 'DI00' })
    await write(4, {
      expression: [nameToken('Io', 'DI00'), typedToken('=='), nameToken('Io', 'DI00')],
    })
    await saved()
    // Nothing names this signal, so the document isn't marked unsaved.
    await renameReferences('signal', 'DI07', 'gate')
    expect(state.data.isTempProgram).toBe(false)

    backend.answer[SIGNALS] = { input: [{ name: 'door' }], output: [] }
    await renameReferences('signal', 'DI00', 'door')
    expect([at(4).title, at(2).isComplete, state.data.isTempProgram]).toEqual([
      'If door==door',
      true,
      true,
    ])
    // Takes back the condition and not the rename, which is no undo step. The nodes of the earlier
    // step held "DI00" and must now say "door".
    await act('undo')
    expect(at(3).title).toBe('Wait: door==Low')
  })

  test('leaves nodes undefined while their variable is missing, or their track is deleted', async () => {
    backend.answer[VARIABLES] = [{ name: 'n', type: 1, value: '' }]
    backend.answer[TRACKS] = [{ fileName: 'a.rec' }]
    await open('Program(Popup RecordTrack)')
    await write(4, { filePath: 'gone.rec' })
    expect(at(4).isComplete).toBe(false)
    await write(3, { useVariable: true, variable: 'n' })
    await write(4, { filePath: 'a.rec' })
    // First the variable is missing, then it is back. Each time the completeness of the whole
    // program changes, which leaves the document unsaved.
    for (const list of [[], [{ name: 'n', type: 1, value: '' }]]) {
      await saved()
      backend.answer[VARIABLES] = list
      await judgeReferences()
      expect([at(2).isComplete, state.data.isTempProgram]).toEqual([list.length > 0, true])
    }
    // The reference is emptied, so a later track of that name would not be taken up by itself.
    await dropReferences('track', 'a.rec')
    expect(at(4)).toMatchObject({
      isComplete: false,
      values: { filePath: '', condition: false, istitle: true },
    })
  })
})
