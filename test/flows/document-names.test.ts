/*
 * Runs the program editor against a box and checks that the document and the box agree on named
 * things such as waypoints, counters and pallets. Edits change the document at once and reach the
 * box by calls that may still be under way, so tests wait for `settled()` before they read
 * `box.named`. Faults set on the box, or a replaced `fetch`, refuse, delay or lose those calls.
 * The box, the store and the `toast` mock are shared: a test begins a new program, and one that
 * provokes failures has to mend the faults and clear the mock for those that follow.
 */
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { freeAddress } from '@test/helpers/address'
import { chooseFile, leave } from '@test/helpers/operator'
import '@test/helpers/kinds'
import { startBox } from '../../box/box'
import { expr, main, move, node, point, programOf, times, wait } from '../../box/examples/build'
import { pallet } from '../../box/examples/handling'
import { loadForms } from '@/link/api/shapes'
import { beginConnection } from '@/link/connection/connection'
import { programLoadStore } from '@/link/connection/document'
import { readWaypoint } from '@/link/program/waypoints'
import { renameInDocument, storeTaught } from '@/program/document/things'
import { actions } from '@/nodes/sub-program/actions'
import { restoreKept } from '@/program/document/kept'
import { keepPicture } from '@/program/document/waypoints'
import { editor } from '@/program/editor'
import { kindNamed, kindsWithTiles } from '@/program/model/kinds'
import { everyNode } from '@/program/model/outline'
import { waypointCopiesIn } from '@/program/model/waypoints'
import { program } from '@/program/session'
import { switchByIo } from '@/program/switch-by-io'
import { editInTurn, isEditing } from '@/program/turns'
import type { ControllerInfo } from '@/shared/robot/machine'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { nameToken, typedToken } from '@/shared/program/expression'
import { newDocument, type ProgramNode } from '@/shared/program/vuro-program'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'

await loadForms() // a page has them before it shows a program

/**
 * `vi.mock` is moved above the imports, so its factory needs a mock that exists that early; a
 * plain constant would not be there yet.
 */
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/kit/toast', () => ({ toast }))

const address = await freeAddress()
const box = await startBox({ address })
afterAll(() => box.stop())

// The store is given by hand what a connected page holds: an address, a live link, one arm with
// access and a stopped program.
dispatch('ipConnect/backendIP', address)
dispatch('ipConnect/backendInterfaceVersion', '1.32.0')
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/runStatusNow', 'Stopped')

/**
 * The line is looked up at the time of the call, so `at(4)` can be another node after an edit.
 * Tests that must follow one node keep its id.
 */
const at = (line: number) => editor().node(editor().idAt(line)!)!

async function begin() {
  await program().create()
  await editor().show()
}

test('a taught waypoint outlives a rename, a deletion, their undoing and its file', async () => {
  const changePose = [0.4, 0, 0.3, 3, 0, 0]
  const taught = {
    changePose,
    changeJointPositions: [0, 0, 1, 0, 1, 0],
    changeTcpOffset: [0, 0, 0, 0, 0, 0],
  }
  await begin()
  await editor().add(kindNamed('Move')!)
  const name = at(4).title
  await storeTaught(at(4).id, 'waypoint', taught)
  // The quotes and the slash would break a JSON text or a URL path that did not escape them.
  await renameInDocument('waypoint', name, 'a "b"/c')
  await editor().act('delete')
  await editor().settled()
  expect(await readWaypoint('a "b"/c')).toBeNull()

  // The first undo takes back the deletion, the second the rename, so the waypoint has its first
  // name again.
  await editor().act('undo')
  await editor().act('undo')
  await program().save({ name: 'mine', path: '/' })
  // Another program comes in between, so that the pose must come from the file and not from the
  // document still open.
  await begin()
  await program().open({ name: 'mine.pro', path: '/' })
  expect([at(4).title, await program().isComplete()]).toEqual([name, true])
  expect(await readWaypoint(name)).toMatchObject({ pose: changePose })
})

test('a waypoint comes back with its pose, though the box refused that once or has its name for the copy buffer', async () => {
  const taughtAt = (height: number) => ({
    changePose: [0.4, 0, height, 3, 0, 0],
    changeJointPositions: [0, 0, 1, 0, 1, 0],
    changeTcpOffset: [0, 0, 0, 0, 0, 0],
  })
  // Operations follow each other without waiting for the box; only after the last one are the
  // calls awaited.
  const act = async (...operations: Parameters<ReturnType<typeof editor>['act']>[0][]) => {
    for (const operation of operations) await editor().act(operation)
    await editor().settled()
  }
  await begin()
  await editor().add(kindNamed('Move')!)
  const name = at(4).title
  const height = () => box.named.taught.get(name)?.pose[2]
  await storeTaught(at(4).id, 'waypoint', taughtAt(0.3))

  await act('delete')
  // Undoing a deletion restores the waypoint by this call. Refused, the waypoint is in the
  // document but has no pose in the box, and the operator is told once.
  box.faults.calls['/api/program/waypoint/update'] = { refuse: 500 }
  await act('undo')
  expect(height()).toBeUndefined()
  expect(toast).toHaveBeenCalledOnce()
  toast.mockClear()
  box.faults.mendCalls()
  // Deleting and restoring once more repeats the call, which now succeeds and brings the first
  // height back.
  await act('redo', 'undo')
  expect(height()).toBe(0.3)

  // The rename frees the old name, which the next new waypoint then takes and is taught at 0.5.
  await renameInDocument('waypoint', name, 'other')
  await editor().select(at(4).id)
  await editor().add(kindNamed('Waypoint')!)
  expect(at(5).title).toBe(name) // it was free
  await storeTaught(at(5).id, 'waypoint', taughtAt(0.5))
  // Copying is no step of the undo history: the three undos take back the teaching, the insertion
  // and the rename. The copied waypoint has the same name, but its 0.5 must not replace the 0.3.
  await act('copy', 'undo', 'undo', 'undo')
  expect([at(4).title, height()]).toEqual([name, 0.3])
})

test('a pose whose storing failed is not in the box either, although only the answers were lost', async () => {
  const taughtAt = (height: number) => {
    const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, height)
    return { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  }
  await begin()
  await editor().add(kindNamed('Move')!)
  const name = at(4).title
  await storeTaught(at(4).id, 'waypoint', taughtAt(0.3))

  const { fetch } = globalThis
  let losses = 2
  // The request is passed on before the error is thrown, so the box stores the pose while the page
  // takes the call for failed.
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const reply = await fetch(...request)
    if (String(request[0]).endsWith('waypoint/set') && losses-- > 0) throw new TypeError('Cut')
    return reply
  })
  expect(await storeTaught(at(4).id, 'waypoint', taughtAt(0.2))).toBe(false)
  await editor().settled()
  vi.unstubAllGlobals()
  // The teaching and the first attempt to put 0.3 back lose their answers, and the third call gets
  // through: `losses` runs from 2 over 1 and 0 to -1.
  expect([box.named.taught.get(name)?.pose[2], losses]).toEqual([0.3, -1])
  toast.mockClear()
})

test('no edit waits for the picture of a waypoint, which goes to no other pose', async () => {
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, 0.3)
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  const nodes = () => everyNode(state.data.cacheNodes as ProgramNode[])
  const copy = () => waypointCopiesIn(nodes()).get(at(4).title)!
  await begin()
  await editor().add(kindNamed('Move')!)
  await storeTaught(at(4).id, 'waypoint', taught)
  await editor().settled()
  // From here on calls to this path wait until `release`, which keeps the picture under way while
  // the pose changes.
  const release = box.faults.hold('/api/program/waypoint/set')
  // Awaiting this would block the test, as the call cannot end before `release`.
  void keepPicture(copy(), 'old')
  await pause(50)
  expect(isEditing.value).toBe(false)

  const [, ...others] = changeJointPositions
  // The new pose differs in its first joint, 0.1, so the checks below can tell which pose the
  // document holds. The picture 'old' belongs to the previous one and must not be attached to it.
  const again = storeTaught(at(4).id, 'waypoint', {
    ...taught,
    changeJointPositions: [0.1, ...others],
  })
  release()
  await again
  await editor().settled()
  expect([copy().position[0], copy().imgSrc]).toEqual([0.1, ''])
  // With nothing held any more, a picture of the present pose arrives in the document and in the
  // box alike.
  await keepPicture(copy(), 'new')
  expect([copy().imgSrc, (await readWaypoint(at(4).title))?.imgSrc]).toEqual(['new', 'new'])
})

test('Play does not wait until a slow box has judged again what has passed before', async () => {
  const release = box.faults.hold('/api/program/expression-validation')
  const condition = node('If', { expression: expr('$n == 1') }, wait(1))
  const plan = main(node('Assignment', { variable: 'n', expression: expr('1') }), condition)
  box.files.write('/judged.pro', JSON.stringify(programOf(plan)))
  await program().open({ name: 'judged.pro', path: '/' })
  // The validation is held all the while, so `true` must come without a new judgement by the box.
  // The pause ends the race after 3.5 seconds if the program is still waiting.
  const outcome = await Promise.race([program().isComplete(), pause(3500)])
  release()
  expect(outcome).toBe(true)
})

test('a rename whose answer was lost is undone in the box; an undone one keeps the pose all the same', async () => {
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, 0.3)
  await begin()
  await editor().add(kindNamed('Move')!)
  const name = at(4).title
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  await storeTaught(at(4).id, 'waypoint', taught)

  const { fetch } = globalThis
  // Runs `act` while the box carries out the first rename but its answer is lost. Whatever was
  // attempted, the waypoint must then have its first name in the document and its pose under that
  // name in the box.
  async function unheard(act: () => Promise<unknown>) {
    let losses = 1
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      const reply = await fetch(...request)
      if (String(request[0]).endsWith('waypoint/rename') && losses-- > 0) throw new TypeError('Cut')
      return reply
    })
    await act()
    await editor().settled()
    vi.unstubAllGlobals()
    expect([at(4).title, box.named.taught.get(name)?.pose[2]]).toEqual([name, 0.3])
  }
  await unheard(() => renameInDocument('waypoint', name, 'other'))
  // This rename succeeds, so that there is one for the undo below to take back.
  await renameInDocument('waypoint', name, 'other')
  await unheard(() => editor().act('undo'))
  toast.mockClear()
})

test('a waypoint that is being cut takes no new name', async () => {
  await begin()
  await editor().add(kindNamed('Move')!)
  const { title } = at(4)
  await teachAt(0.3)
  // Neither is awaited before the other starts, so the rename meets a waypoint whose cut has
  // already begun.
  await Promise.all([editor().act('cut'), renameInDocument('waypoint', title, 'other')])
  // A single undo must be enough: had the rename become a step of its own, it would take back that
  // one instead of the cut.
  await editor().act('undo')
  expect([await program().isComplete(), box.named.taught.get(title)?.pose[2]]).toEqual([true, 0.3])
})

test('an undone pose is not complete, although the box can not be asked for it', async () => {
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, 0.3)
  await begin()
  await editor().add(kindNamed('Move')!)
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  await storeTaught(at(4).id, 'waypoint', taught)
  await editor().settled()
  // With this call dropped the page cannot learn whether the box still has a pose, and must not
  // count the waypoint as taught after its only teaching was undone.
  box.faults.calls[`/api/program/waypoint/${at(4).title}`] = { drop: true }
  await editor().act('undo')
  await editor().settled()
  expect(at(4).isComplete).toBe(false)
  box.faults.mendCalls()
  toast.mockClear()
})

test.each([
  ['the next teaching', () => teachAt(0.5)],
  ['a deletion', () => editor().act('delete')],
  ['a deletion behind another waypoint', deleteBehindAnother],
])(
  'the arm goes where the nodes show after the undo of %s, though the box had refused that pose',
  async (_, edit) => {
    await begin()
    await editor().add(kindNamed('Move')!)
    const { title } = at(4)
    // Two teachings, so the undo below leads back to a taught pose, 0.3, while the box refuses it
    // and may keep 0.4.
    for (const height of [0.3, 0.4]) await teachAt(height)
    box.faults.calls['/api/program/waypoint/set'] = { refuse: 500 }
    await editor().act('undo')
    await editor().settled()
    box.faults.mendCalls()
    toast.mockClear()
    // After this edit one undo returns the document to the state where it shows 0.3. The box must
    // follow, although it has not accepted that pose since the refusal.
    await edit()
    await editor().act('undo')
    expect([await program().isComplete(), box.named.taught.get(title)!.pose[2]]).toEqual([
      true,
      0.3,
    ])
  },
)

/**
 * This and the next function are declarations because the table above already uses them when it is
 * evaluated; a constant would not be set by then.
 */
function teachAt(height: number) {
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, height)
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  return storeTaught(at(4).id, 'waypoint', taught)
}

async function deleteBehindAnother() {
  await editor().add(kindNamed('Waypoint')!)
  await editor().act('up')
  await teachAt(0.6)
  await editor().select(at(3).id)
  await editor().act('delete')
}

describe('what is still on its way', () => {
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, 0.3)
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  let release: () => void

  /** An undone pose, and after it an undone Loop. */
  beforeEach(async () => {
    await begin()
    await editor().add(kindNamed('Move')!)
    await storeTaught(at(4).id, 'waypoint', taught)
    await program().save({ name: 'taught', path: '/' })
    await editor().add(kindNamed('Loop')!)
    await storeTaught(at(4).id, 'waypoint', taught)
    // Held only now, as the teachings above await calls to the same path and would not end
    // otherwise. The first undo's pose waits here, with the removal of the Loop's counter behind
    // it.
    release = box.faults.hold('/api/program/waypoint/set')
    await editor().act('undo')
    await editor().act('undo')
  })

  test('makes no waypoint of the next program untaught', async () => {
    // The copy through JSON gives the next program the same waypoint name without sharing nodes,
    // so a late result for the old program could be taken for one of its own.
    const Nodes = JSON.parse(JSON.stringify(state.data.cacheNodes))
    const { VuroProgram } = newDocument()
    const file = { fileName: 'next', filePath: '/next.pro', relativePathFileName: 'next.pro' }
    programLoadStore({ VuroProgram: { ...VuroProgram, Nodes }, ...file })
    release()
    expect(await program().isComplete()).toBe(true)
  })

  test('goes to no other box', async () => {
    // The address is the same, but this begins another connection. The removal still waiting must
    // be dropped with the old one, so `Loop_1` stays in the box although the document has lost it.
    beginConnection({ ip: address } as ControllerInfo, 0)
    release()
    await editor().settled()
    expect(box.named.names('loop')).toEqual(['Loop_1'])
  })

  test('lets nothing be opened once the link was lost and that was told', async () => {
    // Opening has to wait its turn behind the held call, so the link is lost while it has not yet
    // happened.
    const opened = program().open({ name: 'taught.pro', path: '/' })
    await pause(50)
    dispatch('ipConnect/backendWsRes', false)
    dispatch('ipConnect/backendWsRes', true)
    const nodes = state.data.cacheNodes
    release()
    expect(await opened).toBe(false)
    await editor().settled()
    // The document that was open stays, with its unsaved changes, instead of being replaced by the
    // file.
    expect(state.data.cacheNodes.length).toBe(nodes.length)
    expect(program().isUnsaved).toBe(true)
  })
})

test('a program that an input chooses keeps its poses, while others are still on their way', async () => {
  // Both programs come from `begin` and the same steps, so their waypoints share a name and differ
  // in height alone. A pose written for the wrong program therefore shows.
  async function saveWaypointAt(height: number, name: string) {
    const { pose, position } = point('', 0.45, 0, height)
    const changeTcpOffset = [0, 0, 0, 0, 0, 0]
    const taught = { changePose: pose, changeJointPositions: position, changeTcpOffset }
    await begin()
    await editor().add(kindNamed('Move')!)
    await storeTaught(at(4).id, 'waypoint', taught)
    await program().save({ name, path: '/' })
  }
  await saveWaypointAt(0.4, 'high')
  await saveWaypointAt(0.2, 'low')
  const waypoint = at(4).title
  const release = box.faults.hold('/api/program/waypoint/set')
  await editor().act('undo')
  dispatch('data/isTempProgram', false) // else it would be kept

  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const reply = await fetch(...request)
    // The answer is kept back for 200 ms, while the held pose is released after 100 ms. It thus
    // becomes free when the box already has 'high' open and the page does not know it yet.
    if (String(request[0]).includes('io-switch')) await pause(200) // the box has opened it by then
    return reply
  })
  const isChosen = switchByIo('high')
  await pause(100)
  release()
  await isChosen
  vi.unstubAllGlobals()
  await editor().settled()
  // The box must hold 0.4 from 'high'; the undone teaching of 'low' may neither overwrite nor
  // remove it.
  expect([at(4).title, box.named.taught.get(waypoint)?.pose[2]]).toEqual([waypoint, 0.4])
})

test('the program that an input has chosen last is open, and is saved under no name that was meant for another', async () => {
  for (const name of ['other', 'first']) {
    await begin()
    await program().save({ name, path: '/' })
  }
  // Two choices at almost the same time: page and box must both end with the later one, not with
  // different programs.
  await Promise.all([switchByIo('other'), switchByIo('first')])
  expect([program().file.name, box.openProgram.file]).toEqual(['first', '/first.pro'])

  const isChosen = switchByIo('other')
  // The save falls into the switch, when it is open which program would be written. It is refused
  // and leaves no file.
  expect(await program().save({ name: 'copy', path: '/' })).toBe(false)
  await isChosen
  expect([program().file.name, box.files.exists('/copy.pro')]).toEqual(['other', false])
})

test('what the box lacks of a kept document does not reach the next program', async () => {
  await begin()
  await editor().add(kindNamed('Timer')!)
  await editor().add(kindNamed('Loop')!)
  // The box forgets its names while the page keeps the document, which makes the Timer and the
  // Loop things to be restored.
  box.named.clear()
  // The Timer's restoring hangs here, so the Loop's has not reached the box when the next program
  // is loaded.
  const release = box.faults.hold('/api/program/timer/update')
  // This resolves although the timer call is still held, so the restoring goes on behind it, and
  // its remainder must be dropped after the change of program.
  await editInTurn(restoreKept)
  const { VuroProgram } = newDocument()
  const file = { fileName: 'next', filePath: '/next.pro', relativePathFileName: 'next.pro' }
  programLoadStore({ VuroProgram, ...file })
  release()
  await editor().settled()
  expect(box.named.names('loop')).toEqual([])
})

test('what was cut comes back also on a box that has lost it', async () => {
  await begin()
  await editor().add(kindNamed('Loop')!)
  await editor().act('cut')
  await editor().settled()
  // The cut Loop stands neither in the document's nodes nor in the box now, so the undo has to
  // create its counter anew under the old name.
  box.named.clear()
  await editInTurn(restoreKept)
  await editor().act('undo')
  await editor().settled()
  expect([at(3).title, box.named.names('loop')]).toEqual(['Loop_1', ['Loop_1']])
})

test('a restarted or another box makes nothing complete: neither an untaught waypoint nor a condition on what was deleted', async () => {
  await begin()
  await editor().add(kindNamed('Move')!)
  const waypoint = at(4).id
  for (const type of ['Loop', 'If']) {
    await editor().select(editor().idAt(2)!)
    await editor().add(kindNamed(type)!)
  }
  const [condition, counter] = [at(3).id, at(5).id]
  const expression = [nameToken('Variable', 'Loop_1'), typedToken('> 1')]
  await editor().write(condition, { expression })
  // Saved before the Loop is deleted, so this file still contains `Loop_1` when the box loads it
  // below.
  await program().save({ name: 'before', path: '/' })
  await editor().select(counter)
  await editor().act('delete')
  await editor().settled()
  const areComplete = () => [condition, waypoint].map((id) => editor().node(id)!.isComplete)
  expect(areComplete()).toEqual([false, false])

  // This other program has a taught `Waypoint_1` and a Loop, so by name alone the box seems to
  // have what the kept document lacks.
  const others = programOf(main(times(2, move(point('Waypoint_1', 0.45, 0.2, 0.3)))))
  box.files.write('/others.pro', JSON.stringify(others))
  for (const file of ['/before.pro', '/others.pro']) {
    box.openProgram.load(file)
    await editInTurn(restoreKept)
    await editor().settled()
    // The restoring goes by the document: the names the box took from the file make neither node
    // complete, and the counter that was deleted is removed there too.
    expect([areComplete(), box.named.names('loop')]).toEqual([[false, false], []])
  }
})

test('a condition on a timer that was cut stays incomplete when the program is saved and opened', async () => {
  await begin()
  for (const type of ['Timer', 'If']) {
    await editor().select(editor().idAt(2)!)
    await editor().add(kindNamed(type)!)
  }
  const expression = [nameToken('Variable', 'Timer_1'), typedToken('> 1')]
  await editor().write(at(3).id, { expression })
  await editor().select(at(5).id)
  await editor().act('cut')
  await editor().settled()
  // While the Timer is in the cut buffer its name does not count as existing, so the condition
  // lacks its expression. Saving and opening must keep it that way.
  expect(at(3).missing).toEqual(['expression'])
  await program().save({ name: 'cut', path: '/' })
  await program().open({ name: 'cut.pro', path: '/' })
  await editor().settled()
  expect(at(3).missing).toEqual(['expression'])
})

test('undone poses count as the box has them in the end, also when Undo and Redo are tapped on a slow link', async () => {
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, 0.3)
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  await begin()
  await editor().add(kindNamed('Move')!)
  // The same pose is taught twice, so that one undo leaves the waypoint taught and two leave it
  // untaught.
  for (let time = 0; time < 2; time++) await storeTaught(at(4).id, 'waypoint', taught)
  box.faults.calls['/api/program/waypoint/set'] = { delay: 100 }
  // Counted in teachings, the rounds go from 2 to 0, back to 2, then over 0 to 1. The waypoint is
  // complete after the last two, and the box then holds exactly one pose.
  for (const [operations, isComplete] of [
    [['undo', 'undo'], false],
    [['redo', 'redo'], true],
    [['undo', 'undo', 'redo'], true],
  ] as const) {
    for (const operation of operations) await editor().act(operation)
    await editor().settled()
    expect([at(4).isComplete, box.named.taught.size]).toEqual([isComplete, Number(isComplete)])
  }
  box.faults.mendCalls()
})

test('a pose that is being taught when the link comes back is not followed by the one before', async () => {
  const teachAt = (height: number) => {
    const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, height)
    const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
    return storeTaught(at(4).id, 'waypoint', taught)
  }
  await begin()
  await editor().add(kindNamed('Move')!)
  await teachAt(0.2)
  const release = box.faults.hold('/api/program/waypoint/set')
  const isTaught = teachAt(0.4)
  await pause(100) // the pose is on its way
  // The restoring is asked for while 0.4 is still under way. If it sent the pose known before
  // that, 0.2 would reach the box last and the arm would go to the old place.
  const isRestored = editInTurn(restoreKept)
  await pause(100)
  release()
  await Promise.all([isTaught, isRestored])
  await editor().settled()
  expect(box.named.taught.get(at(4).title)?.pose[2]).toBe(0.4)
})

test('the box makes, deletes and restores the things of every kind', async () => {
  await begin()
  const main = editor().selected!
  for (const kind of kindsWithTiles('document', () => true)) {
    await editor().select(main)
    const before = state.data.cacheNodes
    await editor().add(kind)
    // An addition that changes nothing leaves the same array in the store. Without this line the
    // undo would take back the previous kind.
    if (state.data.cacheNodes === before) continue // not offered there
    await editor().act('undo')
    await editor().act('redo')
  }
  await editor().settled()
  const types = editor().rows.map(({ id }) => editor().node(id)!.kind!.type.document)
  expect(types).toEqual(
    expect.arrayContaining([
      'Waypoint',
      'Assignment',
      'Timer',
      'Loop',
      'Thread',
      'SubProgram',
      'Pallet',
    ]),
  )
  // A refusal by the box would have been told. The check relies on the earlier tests having
  // cleared the mock.
  expect(toast).not.toHaveBeenCalled()
})

test('Redo brings a copy its counter, also when another copy has had that name before', async () => {
  await begin()
  await editor().add(kindNamed('Loop')!)
  const undone = Array(3).fill('undo')
  const redone = Array(3).fill('redo')
  // The first paste makes `Loop_2`, which is deleted, and the second may take that name again.
  // Three undos and three redos go through both pastes and the deletion; copying is no step.
  for (const operation of ['copy', 'paste', 'delete', 'paste', ...undone, ...redone])
    await editor().act(operation)
  await editor().settled()
  expect(box.named.names('loop')).toEqual(['Loop_1', 'Loop_2'])
})

test('a new node gets no name of a thing that the box has lost and refuses to restore', async () => {
  await begin()
  await editor().add(kindNamed('Loop')!)
  await editor().act('undo')
  box.faults.calls['/api/program/loop/update'] = { refuse: 500 }
  // The redo puts the Loop back into the document, but the box refuses its counter. By the box's
  // own names `Loop_1` would now be free.
  await editor().act('redo')
  await editor().settled()
  toast.mockClear()
  // The refusal is still in force here. The new node must take `Loop_2` all the same, as the
  // document already uses `Loop_1`.
  await editor().add(kindNamed('Loop')!)
  await editor().settled()
  box.faults.mendCalls()
  expect([at(3).title, at(5).title, box.named.names('loop')]).toEqual([
    'Loop_1',
    'Loop_2',
    ['Loop_1', 'Loop_2'],
  ])
  expect(toast).not.toHaveBeenCalled()
})

test('a file that is loaded again into its own sub-program keeps its names and brings its poses back', async () => {
  const content = programOf(main(times(2, move(point('P', 0.45, 0, 0.2))), pallet({})))
  box.files.write('/part.pro', JSON.stringify(content))
  await begin()
  await editor().add(kindNamed('SubProgram')!)
  async function load() {
    // Not awaited yet, because loading waits for the file to be chosen in the next step.
    const loaded = actions().load(at(4).id, 'box')
    await chooseFile({ name: 'part.pro', path: '/' })
    leave()
    await loaded
    await editor().settled()
  }
  const now = () => [
    at(5).values.variable,
    at(7).title,
    at(8).title,
    box.named.names('loop', 'pallet', 'referencePoint'),
    box.named.waypoint('P')?.pose[2],
  ]
  const names = ['Loop_1', 'Pallet_1', 'PalletPoint_1']
  const withPointAt = (height: number) => ['Loop_1', 'P', 'Pallet_1', names, height]

  await load()
  const { pose: changePose, position: changeJointPositions } = point('', 0.45, 0, 0.5)
  const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
  // P is now at 0.5 in the program and at 0.2 in the file, so the height tells which version is in
  // force.
  await storeTaught(at(7).id, 'waypoint', taught)
  // Both the loading and the way back are cut off, so the box is without the waypoints until the
  // faults are mended.
  for (const path of ['/api/file/load', '/api/program/waypoint/update'])
    box.faults.calls[path] = { drop: true }
  toast.mockClear()
  const loaded = load()
  await expect.poll(() => toast.mock.calls.length).toBe(2) // the link is lost while the box lacks the waypoints
  box.faults.mendCalls()
  await loaded
  expect(now()).toEqual(withPointAt(0.5))

  // Loading replaces the content but keeps the names, without numbering them on to `Loop_2`. P has
  // the file's 0.2 until the undo brings 0.5 back.
  await load()
  expect(now()).toEqual(withPointAt(0.2))
  await editor().act('undo')
  await editor().settled()
  expect(now()).toEqual(withPointAt(0.5))

  // A deleted one may still be pasted: its name is free all the same.
  await editor().select(at(4).id)
  await editor().act('copy')
  await editor().act('delete')
  await editor().add(kindNamed('SubProgram')!)
  await load()
  await editor().select(at(4).id)
  await editor().act('paste')
  await editor().settled()
  // The newly loaded sub-program gets the name 'part' of the deleted one, and the pasted copy has
  // to take another.
  expect([at(4).title, box.named.names('subProgram')]).toEqual(['part', ['part', 'SubProg_1']])
})

test("a loaded file's pallet has its point, also where a node elsewhere still names a deleted one", async () => {
  box.files.write('/part.pro', JSON.stringify(programOf(main(pallet({})))))
  await begin()
  await editor().add(kindNamed('SubProgram')!)
  await editor().select(editor().idAt(2)!)
  await editor().add(kindNamed('Move')!)
  // The Move names a point that does not exist, so the document mentions `PalletPoint_1` without
  // any pallet owning it.
  await editor().write(at(3).id, { feature: 'PalletPoint_1' })
  const loaded = actions().load(editor().idAt(5)!, 'box')
  await chooseFile({ name: 'part.pro', path: '/' })
  leave()
  await loaded
  const points = [box.named.names('referencePoint')]
  // The point must go with each undo and come back under the same name with each redo, although
  // the Move mentions it all the time.
  for (const operation of ['undo', 'redo', 'undo', 'redo'] as const) {
    await editor().act(operation)
    await editor().settled()
    points.push(box.named.names('referencePoint'))
  }
  const [there, gone] = [['PalletPoint_1'], []]
  expect(points).toEqual([there, gone, there, gone, there])
})

describe('a pallet', () => {
  const REFUSAL = { refuse: { code: 500, message: 'No room', data: null } }
  let id: string

  async function teach(corner: string, y: number) {
    const { pose, position } = point('', 0.45, y, 0.2)
    const changeTcpOffset = [0, 0, 0, 0, 0, 0]
    const taught = { changePose: pose, changeJointPositions: position, changeTcpOffset }
    await storeTaught(id, corner, taught)
    await editor().settled()
  }
  async function act(operation: 'delete' | 'undo') {
    await editor().act(operation)
    await editor().settled()
  }
  // The y of the reference points in whole millimetres, so 0.1 reads as 100 and rounding errors do
  // not matter.
  const pointsAt = () => box.named.referencePoints.map(({ pose }) => Math.round(1000 * pose[1]))

  // One place, within a folder.
  beforeEach(async () => {
    await begin()
    await editor().add(kindNamed('Folder')!)
    await editor().select(at(4).id)
    await editor().add(kindNamed('Pallet')!)
    id = editor().selected!
    // With one row and one column corner A is the only one needed, so the pallet is complete after
    // the teaching below.
    await editor().write(id, { row: 1, column: 1 })
    await teach('cornerPointA', 0.1)
  })
  // Mends the faults even if a test ends early on a failed check, so that they do not reach the
  // next one.
  afterEach(() => box.faults.mendCalls())

  test("brings and takes along its counter's start value, also with its parent or as a copy", async () => {
    const left = () => [Object.keys(at(1).values), box.named.names('variable')]
    const before = left()
    expect(before[0]).toContain('Pallet_1_cnt')
    await editor().select(at(3).id)
    await act('delete')
    expect(left()).toEqual([['select_varname'], []])
    await act('undo')
    expect(left()).toEqual(before)

    await editor().select(id)
    await editor().act('copy')
    await editor().act('paste')
    await editor().settled()
    expect(left()[0]).toContain('Pallet_2_cnt')
  })

  test('has its reference point at corner 1 before a run, or wants that again', async () => {
    box.faults.calls['/api/program/pallet/update-reference-point'] = REFUSAL
    await teach('cornerPointA', 0.2)
    // The refused update leaves the point at 100 although the corner is taught at 0.2, so the
    // corner counts as missing.
    expect([pointsAt(), editor().node(id)!.missing]).toEqual([[100], ['cornerPointA']])
    box.faults.mendCalls()
    dispatch('ipConnect/backendWsRes', false)
    // Each change of the link gets a tick of its own; within one tick a watcher would see the same
    // value as before and not run.
    await nextTick()
    dispatch('ipConnect/backendWsRes', true)
    await nextTick()
    await editor().settled()
    expect(editor().node(id)!.missing).toEqual(['cornerPointA'])
    // The check before a run repeats the refused update, which now moves the point to 200 and
    // completes the corner.
    await program().isComplete()
    expect([pointsAt(), editor().node(id)!.missing]).toEqual([[200], []])
  })

  test('lacks a correction that neither the program nor the box has', async () => {
    for (const [offset_correction, missing] of [
      ['gone', ['offset_correction']],
      ['camera_offset', []],
    ] as const) {
      await editor().write(id, { offset_correction })
      await editor().settled()
      // Polled, because the verdict on the name can arrive after the edit has settled. 'gone' is
      // known nowhere, 'camera_offset' is.
      await expect.poll(() => editor().node(id)!.missing).toEqual(missing)
    }
  })

  test('that is kept for a box which knows nothing of it can be taught on', async () => {
    const things = () => box.named.names('waypoint', 'variable', 'pallet').sort()
    const before = things()
    box.named.clear()
    await editInTurn(restoreKept)
    await editor().settled()
    expect([things(), pointsAt()]).toEqual([before, [100]])

    // A second row makes corner B necessary. That it can be taught shows that the restored pallet
    // is usable and not just listed.
    await editor().write(id, { row: 2 })
    await teach('cornerPointB', 0.2)
    expect(editor().node(id)!.missing).toEqual([])
  })
})

test('an insertion whose waypoints are refused leaves the assembly as it was', async () => {
  await begin()
  await editor().add(kindNamed('Assembly')!)
  const before = state.data.cacheNodes
  expect(at(3).values.assembly_type).toBe('NONE')
  // Choosing a type other than NONE adds waypoints by this call, so dropping it makes the edit
  // fail halfway.
  box.faults.calls['/api/program/waypoint/add'] = { drop: true }
  await editor().write(at(3).id, { assembly_type: 'COMPLIANT_INSERTION' })
  box.faults.mendCalls()
  // `toBe` asks for the very same array: the failed edit must leave no trace, not merely nodes
  // that look alike.
  expect(state.data.cacheNodes).toBe(before)
})
