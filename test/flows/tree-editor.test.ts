/*
 * Exercises the program editor against a running box: editing, undo, written values, changes made
 * elsewhere, saving, folds and breakpoints. An edit goes from the editor to the box, which changes
 * its own tree and sends a push; the push reaches the page here through the event bus, a little
 * after the reply. Tests address nodes by line number and read titles, selection and completeness
 * back from the editor. After each test the page's tree must equal the tree of the box, so a test
 * that leaves the two out of step fails even if its own checks hold.
 */
import {
  afterAll,
  afterEach,
  beforeAll,
  beforeEach,
  describe,
  expect,
  onTestFinished,
  test,
  vi,
} from 'vitest'
import { startBox, type Box } from '@box/box'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { answer, leave } from '@test/helpers/operator'
import { beginAction } from '@/link/actions'
import { beginConnection } from '@/link/connection/connection'
import { editor, type Operation } from '@/program/editor'
import { mayAdd } from '@/program/model/focus'
import { kindNamed } from '@/program/model/kinds'
import { programTree } from '@/program/open-tree'
import { program } from '@/program/session'
import { switchByIo } from '@/program/switch-by-io'
import { serveTree } from '@/program/tree/in-step'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import { programTreeApi } from '@/shared/paths'
import type { ControllerInfo } from '@/shared/robot/machine'
import { pause } from '@/shared/waiting/pause'
import type { TreeOperationPush } from '@/shared/wire/program-tree'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'

/**
 * Hoisted so that the mock factories can use them; the tests read their calls to see what the
 * operator was told and whether a run was stopped.
 */
const { toast, stopProgram } = vi.hoisted(() => ({
  toast: vi.fn(),
  stopProgram: vi.fn(async () => true),
}))
vi.mock('@/kit/toast', () => ({ toast }))
vi.mock('@/link/motion/stop-program', () => ({ stopProgram }))

const address = await freeAddress()
const OPERATE = programTreeApi.nodeOperation
const POSE = [0.4, 0, 0.3, 3, 0, 0]
const JOINTS = [0, 1, 2, 3, 4, 5]
const NO_OFFSET = [0, 0, 0, 0, 0, 0]
let box: Box

/**
 * Looks the node up anew at each call. Lines shift as nodes come and go, so at(4) can be another
 * node after an edit, while an id taken from it stays with its node.
 */
const at = (line: number) => editor().node(editor().idAt(line)!)!
/**
 * Leaves out rows at depth 0, so a new program reads as ['Empty'] without its root.
 */
const titles = () =>
  editor()
    .rows.filter(({ depth }) => depth)
    .map(({ id }) => editor().node(id)!.title)
const selectedLine = () => editor().node(editor().selected!)!.line
const select = (line: number) => editor().select(at(line).id)
const write = (line: number, values: Record<string, unknown>) => editor().write(at(line).id, values)
/**
 * Teaches through the node's function on the box instead of a plain write. The title of the line
 * serves as the name of the waypoint.
 */
const teach = (line: number, pose = POSE) =>
  changeByNodeFunction(
    'WaypointNode',
    'setWaypoint',
    at(line).id,
    at(line).title,
    pose,
    JOINTS,
    NO_OFFSET,
    '',
  )
const toasts = () => toast.mock.calls.map(([text]) => text)
/**
 * Reads the comments out of the box's tree, not the page's, which shows whether a write has
 * arrived. An empty comment gives '', and a tree without comment nodes gives null.
 */
const storedComments = () => JSON.stringify(box.tree.nodes).match(/(?<="String_content":")\w*/g)

async function add(...types: string[]) {
  // One after the other, because an add that is tapped while another is at work does nothing.
  for (const type of types) await editor().add(kindNamed(type)!)
}
async function act(...operations: Operation[]) {
  for (const operation of operations) await editor().act(operation)
}
function run(rule: typeof state.data.runProgramEditType) {
  // The rule is set before the status, so it already holds when the program counts as running.
  dispatch('data/runProgramEditType', rule)
  dispatch('data/runStatusNow', 'Running')
}

beforeAll(async () => {
  box = await startBox({ address })
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
  serveTree()
  // Later than the reply, as it can be.
  vi.spyOn(box.clients, 'tell').mockImplementation((_, push) => {
    const copy: TreeOperationPush = JSON.parse(JSON.stringify(push))
    setTimeout(() => emit('socketOperationTree', copy), 30)
  })
})
afterAll(() => box.stop())

beforeEach(async () => {
  box.faults.mendCalls()
  // A test may have left the program running, and the rule for edits during a run would then apply
  // to the setup.
  dispatch('data/runStatusNow', 'Stopped')
  await program().create()
  await editor().show()
  // Waits for the late push as well, before the mocks are cleared, so that nothing from the setup
  // counts in the test.
  await editor().settled()
  toast.mockClear()
  stopProgram.mockClear()
})
afterEach(async () => {
  leave()
  await editor().settled()
  // The rule that the whole suite keeps: once the editor has settled, the page and the box hold
  // the same tree.
  expect(programTree.value?.children).toEqual(box.tree.show())
})

describe('editing', () => {
  test('a program is built, and each step is undone and redone', async () => {
    expect([selectedLine(), program().isUnsaved, editor().focus.delete]).toEqual([2, false, false])
    await add('Loop')
    await write(3, { type: 'COUNTER', loopCount: 3 })
    await select(4)
    await add('Halt', 'Move')
    await act('up')
    const built = ['Loop_1 3 times', 'MoveJ', 'Waypoint_1', 'Halt']
    expect([titles(), selectedLine()]).toEqual([built, 4])
    expect([at(3).isComplete, at(5).missing, program().isUnsaved]).toEqual([
      false,
      ['waypoint'],
      true,
    ])

    // Undoing to the very start gives back the unsaved state and the names too; redoing has to
    // claim the same names again, not new ones.
    while (editor().focus.undo) await act('undo')
    expect([titles(), program().isUnsaved, box.named.names('loop', 'waypoint')]).toEqual([
      ['Empty'],
      false,
      [],
    ])
    while (editor().focus.redo) await act('redo')
    expect([titles(), box.named.names('loop', 'waypoint')]).toEqual([
      built,
      ['Loop_1', 'Waypoint_1'],
    ])
  })

  test('a taught pose comes back with its deleted node, is undone, and is in the saved file', async () => {
    await add('Move')
    await teach(4)
    expect([at(2).isComplete, await program().isComplete()]).toEqual([true, true])
    await program().save({ name: 'taught', path: '/' })
    // Changes only the first coordinate, from 0.4 to 0.5, so that undo has a taught pose to return
    // to.
    await teach(4, POSE.with(0, 0.5))
    expect(program().isUnsaved).toBe(true)
    await act('undo')
    // Unsaved is judged against the saved state, so undoing the one edit after a save clears it.
    expect(program().isUnsaved).toBe(false)

    await select(3)
    await act('delete')
    // The waypoint goes from the named objects of the box together with its node; undo therefore
    // has to bring back the pose, not just the node.
    expect(box.named.waypoint('Waypoint_1')).toBeUndefined()
    await act('undo')
    const info = () => callNodeFunction('WaypointNode', 'getWaypointById', at(4).id, 'Waypoint_1')
    expect(await info()).toMatchObject({ pose: POSE, hasDefined: true, hasLinked: false })

    // Opening starts a new history, hence no undo, and the pose now comes from the file.
    await program().open({ name: 'taught.pro', path: '/' })
    await editor().settled()
    expect([titles(), editor().focus.undo, (await info()).pose]).toEqual([
      ['MoveJ', 'Waypoint_1'],
      false,
      POSE,
    ])
  })

  test('a cut node keeps its pose and its counter, and a second copy counts for itself', async () => {
    await add('Loop')
    await select(4)
    await add('Move')
    await teach(5)
    await select(3)
    // The first paste after a cut takes the old names again, since they are free. The second meets
    // Loop_1 in use and becomes Loop_2.
    await act('cut', 'paste')
    await select(2)
    await act('paste')
    expect(
      titles()
        .filter((title) => title.startsWith('Loop_'))
        .sort(),
    ).toEqual(['Loop_1', 'Loop_2'])
    // The root is complete only if neither copy has lost its taught pose.
    expect(at(2).isComplete).toBe(true)
  })

  test('a suppressed node lets the program run, hides its children and keeps a comment', async () => {
    await add('Halt', 'Loop')
    // Acts on the loop, which the last add left selected. Its empty body would make the program
    // incomplete, but a suppressed node does not count.
    await act('disabled')
    await editor().comment(at(4).id, 'Not "yet"')
    expect([titles(), at(2).isComplete, at(4).suppressedComment]).toEqual([
      ['Halt', 'Loop_1'],
      true,
      'Not "yet"',
    ])
    // The same operation switches the node on again: Halt, Loop_1 and Empty are three titles, and
    // the empty loop counts once more.
    await act('disabled')
    expect([titles().length, at(2).isComplete]).toEqual([3, false])
  })

  test('what is not allowed changes nothing', async () => {
    await add('Halt')
    // An unchanged version shows that the box's tree was not touched, which equal titles alone
    // would not prove.
    const { version } = box.tree
    expect(mayAdd(editor().focus, 'BreakNode')).toBe(false)
    await add('Break')
    // Moving tells the operator why nothing happens; paste and redo, with nothing to paste or
    // redo, stay silent.
    await act('up', 'down', 'paste', 'redo')
    expect(toasts()).toEqual([
      'Cannot move current node upward',
      'Cannot move current node downward',
    ])
    expect([titles(), box.tree.version]).toEqual([['Halt'], version])
  })

  test('a second tap does nothing while the first is at work, and the selection stays with the operator', async () => {
    await add('Halt')
    box.faults.calls[OPERATE] = { delay: 50 }
    await Promise.all([add('Comment'), add('Comment'), select(2)])
    expect([titles(), selectedLine()]).toEqual([['Halt', 'Comment'], 2])
  })

  test("the root's sequences come with its function, before the flag is sent", async () => {
    await changeByNodeFunction('MainProgramNode', 'addProgramNodeByAction', 'BEFORE_START', true)
    await editor().write(editor().selected!, { addBeforeStartSequence: true, loopForever: true })
    expect([at(2).title, selectedLine(), at(4).values.loopForever, toasts()]).toEqual([
      'BeforeStart',
      4,
      true,
      [],
    ])
  })
})

describe('a written value', () => {
  beforeEach(() => add('Comment', 'Comment'))

  test('is shown at once, and close ones are one step', async () => {
    // Deliberately not awaited: the page shows 'ab' while the box still stores two empty comments.
    void write(3, { content: 'a' })
    const done = write(3, { content: 'ab' })
    expect([at(3).values.content, storedComments()]).toEqual(['ab', ['', '']])
    await done
    expect(at(3).title).toBe("'ab'")
    // One undo goes back to '' and not to 'a', because the two close writes were joined.
    await act('undo')
    expect(at(3).values.content).toBe('')
  })

  test('is not lost when another node is edited, or another operation is under way', async () => {
    box.faults.calls[OPERATE] = { delay: 20 }
    // The copy is still at the box when both writes are made, so they have to wait for it instead
    // of being dropped or refused.
    void act('copy')
    void write(3, { content: 'a' })
    await write(4, { content: 'b' })
    expect([storedComments(), toasts()]).toEqual([['a', 'b'], []])
  })

  test.each([
    ['an operation', () => act('copy')],
    ['Play', () => program().isComplete()],
    ['Save', () => program().save({ name: 'written', path: '/' })],
  ])('is sent before %s', async (_, next) => {
    box.faults.calls[OPERATE] = { delay: 20 }
    // Left waiting on purpose; whatever comes next must send it first, or it would work with the
    // old text.
    void write(3, { content: 'a' })
    await next()
    expect(storedComments()).toEqual(['a', ''])
  })

  test('counts as unsaved while it waits', async () => {
    await program().save({ name: 'waiting', path: '/' })
    // The box does not have the text yet, so the waiting write itself must count.
    void write(3, { content: 'a' })
    expect(program().isUnsaved).toBe(true)
  })

  test('is refused while an update is on its way, and the stored one is shown', async () => {
    // Here the wait is too long: the second write gives up, the operator is told, and the field
    // falls back to the stored ''.
    box.faults.calls[OPERATE] = { delay: 500 }
    void write(3, { content: 'a' })
    await write(4, { content: 'b' })
    expect([at(4).values.content, toasts()]).toEqual([
      '',
      ['Frequent operations, please try again later!'],
    ])
  })

  test('gives way to the stored one when the box or the guard refuses', async () => {
    box.faults.calls[OPERATE] = { refuse: { code: 400, message: 'No' } }
    await write(3, { content: 'a' })
    expect(at(3).values.content).toBe('')

    box.faults.mendCalls()
    // While a program runs, the 'ask' rule puts a question before the edit; cancelling it discards
    // the written value.
    run('ask')
    const refused = write(3, { content: 'b' })
    await answer('cancel')
    await refused
    expect([at(3).values.content, storedComments()]).toEqual(['', ['', '']])
  })
})

test('no edit comes between the last word on a run and its start', async () => {
  // Operations stay held until after the expectation, so the start has to be settled without
  // waiting for the edit tapped inside it.
  const release = box.faults.hold(OPERATE)
  const start = program().run(async (order) => {
    void add('Halt')
    await order()
  })
  await expect(start).rejects.toThrow() // the box refuses it: nothing is in it
  release()
})

describe('a tree that is changed elsewhere', () => {
  test('follows a push, which stops a run if the rule says so', async () => {
    // A pushed change belongs to the same opened program, so this value must not move, although
    // the program becomes unsaved.
    const { opened } = editor()
    run('stop')
    box.switches.changeTreeElsewhere(true, 'a')
    await expect.poll(titles).toEqual(["'a'"])
    expect([editor().opened, program().isUnsaved, stopProgram.mock.calls.length]).toEqual([
      opened,
      true,
      1,
    ])
  })

  test.each([
    ['an edit', () => add('Halt'), ["'a'"]],
    ['a visit', () => editor().show(), ["'a'"]],
    ['a push', () => box.switches.changeTreeElsewhere(true, 'b'), ["'b'", "'a'"]],
  ])('without a push is loaded again at %s', async (_, next, expected) => {
    // The box changes its tree without telling the page, which notices only at the next contact.
    // The edit that uncovers this is not carried out: Halt is missing from the expected titles.
    box.switches.changeTreeElsewhere(false, 'a')
    await next()
    await expect.poll(() => titles().sort().reverse()).toEqual(expected)
  })

  test('is loaded at the next visit after a load has failed', async () => {
    box.switches.changeTreeElsewhere(false, 'a')
    // The failed load must end as failed, not as still loading, and the next visit has to try
    // again.
    box.faults.calls[programTreeApi.getProgramTree] = { refuse: 500 }
    await editor().show()
    expect([editor().rows, editor().isLoading, editor().hasFailed]).toEqual([[], false, true])
    box.faults.mendCalls()
    await editor().show()
    expect([titles(), editor().hasFailed]).toEqual([["'a'"], false])
  })

  test('calls off what was tapped only if another program comes', async () => {
    // Forgets the tree, so that the visit has to load it. Loading the same program leaves the
    // action alive; creating another one aborts its signal.
    programTree.value = undefined
    void editor().show()
    await beginAction(async ({ signal }) => {
      await editor().settled()
      expect([!!programTree.value, signal.aborted]).toEqual([true, false])
      await program().create()
      expect(signal.aborted).toBe(true)
    })
  })

  test('follows the installation and the language', async () => {
    await add('Wait')
    await write(3, { type: 'DIGITAL_INPUT', digitalInput: 'DI01' })
    // Renames the input in the installation. The node refers to the input itself, so its value
    // turns from 'DI01' into 'Door' and it stays complete.
    box.signals.configure('DI01', { name: 'Door' })
    await expect.poll(() => [at(3).values.digitalInput, at(3).isComplete]).toEqual(['Door', true])
    // The redone write was made with 'DI01', yet it must show the present name.
    await act('undo', 'redo')
    expect(at(3).values.digitalInput).toBe('Door')

    box.settings.set({ lang: 'zh_CN' })
    await expect.poll(() => at(2).title).toBe('机器人编程')
    // Goes back to English, which the titles expected in other tests rely on.
    box.settings.set({ lang: 'en' })
    await expect.poll(() => at(2).title).toBe('Program')
  })

  test("is not taken for another box's", async () => {
    // Even at the same address a new connection drops the tree at once; the visit then loads it,
    // so that the closing comparison holds.
    beginConnection({ ip: address } as ControllerInfo, 0)
    expect(programTree.value).toBeUndefined()
    await editor().show()
  })
})

test('a new program is unfolded, and a saved one keeps its name, whatever the box says with it', async () => {
  // Wraps a route of the box and changes its real reply on the way out. The original is put back
  // when the test ends, because the box is shared by the tests.
  function telling(service: string, change: (told: object) => object) {
    const serve = box.routes[service]!
    box.routes[service] = async (...call) => change((await serve(...call)) as object)
    onTestFinished(() => void (box.routes[service] = serve))
  }
  telling('POST /api/program-v2/new-program', (tree) => ({ ...tree, foldNodes: { status: false } }))
  telling('POST /api/program-v2/save', () => ({
    name: null,
    saveProgramStatus: true,
    isConsistent: false,
  }))
  await program().create()
  expect(titles()).toEqual(['Empty'])
  await program().save({ name: 'named', path: '/' })
  // The name comes from the request, not from the null in the reply, while the box's word that the
  // file is not consistent keeps the program unsaved.
  expect([program().file.name, program().isUnsaved]).toEqual(['named', true])
  telling('GET /api/program-v2/get-program-base-info', (info) => ({ ...info, name: null }))
  await program().save()
  expect(program().file.name).toBe('named')
})

test('a program that an input chooses is not saved into the file of the one before', async () => {
  await program().save({ name: 'chosen', path: '/' })
  await add('Halt')
  await program().save({ name: 'mine', path: '/' })
  // Keeps the add at the box, so that the save and the switch both arrive while an edit is under
  // way.
  const release = box.faults.hold(OPERATE)
  const isAdded = add('Comment')
  const isSaved = program().save()
  const isChosen = switchByIo('chosen')
  // Gives the switch up to 300 ms to act while the add is held, and goes on if it is itself
  // waiting for the add.
  await Promise.race([isChosen, pause(300)])
  release()
  await Promise.all([isAdded, isChosen])
  // The save is called off, as by then the open program is another one; 'mine' keeps the Halt it
  // was saved with.
  expect([await isSaved, box.openProgram.file]).toEqual([false, '/chosen.pro'])
  expect(String(box.files.read('/mine.pro'))).toContain('Halt')
})

describe('what is no edit', () => {
  beforeEach(async () => {
    await add('Folder')
    await select(4)
    await add('Halt')
  })

  test('a breakpoint is set during a run, and outlasts an undo', async () => {
    await add('Comment')
    await program().save({ name: 'stops', path: '/' })
    run('disable')
    await editor().toggleBreakpoint(at(4).id)
    expect([editor().latestBreakpoint, selectedLine(), program().isUnsaved]).toEqual([
      at(4).id,
      5,
      false,
    ])
    dispatch('data/runStatusNow', 'Stopped')
    // Takes back the added comment, not the breakpoint, because setting one is no step in the
    // history.
    await act('undo')
    expect([titles().length, at(4).isBreakpoint]).toEqual([2, true])
  })

  test('a copy leaves a saved program as it is', async () => {
    await program().save({ name: 'copied', path: '/' })
    await act('copy')
    expect([editor().focus.paste, program().isUnsaved]).toEqual([true, false])
  })

  test('folds outlast a load, a new node is shown, and the search minds the case', async () => {
    // Folds everything and then opens the root again, so the folder is the fold that hides Halt.
    editor().foldAll(true)
    editor().fold(at(2).id, false)
    await editor().settled()
    box.switches.changeTreeElsewhere(false, 'a')
    await editor().show()
    expect(titles()).not.toContain('Halt')

    // Adding opens the folded branch, since a new node must not appear out of sight.
    await add('Loop')
    expect(titles()).toEqual(expect.arrayContaining(['Halt', 'Loop_1', 'Empty']))
    editor().search('halt')
    expect(editor().rows).toEqual([])
    editor().search('Halt')
    // A match is shown together with the folder that contains it.
    expect(titles()).toEqual(['Folder', 'Halt'])
  })

  test('a thread keeps its mark until the program has stopped', () => {
    // Updates the marks first and then turns ids into lines, so each call reads the present state.
    const marked = () => (
      editor().markRun(),
      [...editor().marks.running].map((id) => editor().node(id)!.line)
    )
    run('ask')
    dispatch('data/runLineNumberListObj', { 1: 4, 2: 3 })
    dispatch('data/runLineNumberListObj', { 1: -1, 2: 2 })
    expect(marked()).toEqual([4, 2])
    dispatch('data/runLineNumberListObj', {})
    dispatch('data/runStatusNow', 'Stopped')
    expect(marked()).toEqual([])
  })
})
