/*
 * Works the welding job through its module functions, with no component mounted, against a
 * simulated box in the same process. newSeam or editSeam opens a draft, the node functions change
 * it, and confirmSeam puts it into the job that `seams` shows, while cancelProgramming drops it.
 * Toasts, dialogs and the robot SDK are mocked; programs, crafts and seam names come from the box.
 * The tests share one box, one store and one running followCatalogue, so beforeEach has to bring
 * all of them back to a known state.
 */
import { effectScope, nextTick } from 'vue'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import '@test/helpers/kinds'
import { freeAddress } from '@test/helpers/address'
import { startBox } from '../../box/box'
import { WELDING_BOX } from '../../box/subjects/welding/edition'
import { $service } from '@/link/api/service'
import { catalogue } from '@/plugins/welding/crafts/catalogue'
import {
  currentNodeIndex,
  currentSeam,
  isProgramming,
  moveSeam,
  removeSeam,
  viewSeam,
} from '@/plugins/welding/job/current'
import { followCatalogue } from '@/plugins/welding/job/follow-catalogue'
import { isWelderOn, seams, selectSeams, switchWelder } from '@/plugins/welding/job/job'
import { addNode, beginJobWith, changeNodes, removeNode } from '@/plugins/welding/job/nodes'
import {
  cancelProgramming,
  confirmSeam,
  editSeam,
  newSeam,
  renameSeam,
} from '@/plugins/welding/job/programming'
import { program } from '@/program/session'
import { settled } from '@/program/turns'
import { weldingCraftApi, weldingMultiPassApi, weldingSeamNameApi } from '@/shared/paths/welding'
import { defaultCustomization } from '@/shared/robot/machine'
import { mayCommand } from '@/shell/run/may-run'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'

// The job with no screen shown, as the cell's buttons work it.

const place = { joints: [0, 0, 1, 0, 1, 0], pose: [0.4, 0, 0.3, 3, 0, 0], axes: [] }

/**
 * vi.mock factories are moved above the imports, so the spies they hand out must be hoisted too.
 * As plain constants they would not exist yet when a factory runs.
 */
const { toast, tell, getTcpOffset, stopProgram } = vi.hoisted(() => ({
  toast: vi.fn(),
  tell: vi.fn(),
  getTcpOffset: vi.fn(),
  stopProgram: vi.fn(async () => true),
}))
vi.mock('@/kit/toast', () => ({ toast }))
vi.mock('@/kit/ask', () => ({ tell }))
vi.mock('@/link/motion/stop-program', () => ({ stopProgram }))
vi.mock('@/link/motion/place', () => ({ askPlace: async () => place }))
vi.mock('@/shell/run/collision', () => ({}))
// The tool offset comes from this proxy. Tests let it fail once with mockRejectedValueOnce, after
// which the value set in beforeEach applies again.
vi.mock('@/link/sdk/sdk', () => ({
  isSdkClosed: () => false,
  getRobotProxy: () => ({ getRobotConfig: () => ({ getTcpOffset }) }),
}))

/**
 * The box must be listening before the store below names its address, hence the awaits at the top
 * level.
 */
const address = await freeAddress()
const box = await startBox({ address, ...WELDING_BOX })
/**
 * The installation data before any test has touched it; beforeEach puts it back.
 */
const fresh = box.installation.data

dispatch('ipConnect/backendIP', address)
dispatch('ipConnect/backendInterfaceVersion', box.options.interfaceVersion)
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/customizationData', { ...defaultCustomization, ...WELDING_BOX.customization })
dispatch('data/customizationSystemMode', 'skill')

/**
 * No component owns the effects that followCatalogue starts, so a scope collects them. Stopping it
 * before the box keeps them from asking a box that is gone.
 */
const scope = effectScope()
scope.run(followCatalogue)
afterAll(() => {
  scope.stop()
  box.stop()
})

const locksRetract = vi.fn()
on('welding_disableRollback', locksRetract)

const names = () => seams.value.map(({ name }) => name)
/**
 * The tick comes first so that watchers have reacted to a change before settled is asked. In the
 * other order it could resolve before their work has begun.
 */
const allSettled = () => nextTick().then(settled)
const readAgain = () => catalogue.reload().then(allSettled)

/**
 * Leaves one confirmed seam of two line nodes, the shortest that the tests confirm with lines. The
 * box gives the names, so repeated calls in an empty job yield Seam_1, Seam_2 and Seam_3.
 */
async function teachLine() {
  await newSeam()
  await addNode('line')
  await addNode('line')
  expect(await confirmSeam()).toBe(true)
}

// Faults are mended first, because creating a program and reading the catalogue both need the box.
// The mocks are cleared last, so that calls made by this preparation do not count in a test;
// clearing keeps the tool offset that was set above.
beforeEach(async () => {
  box.faults.mendCalls()
  box.installation.set(fresh)
  getTcpOffset.mockResolvedValue([0, 0, 0.3, 0, 0, 0])
  dispatch('data/runStatusNow', 'Stopped')
  await program().create()
  await readAgain()
  vi.clearAllMocks()
})

test('a seam is in the job from Confirm on, and the job outlives its file', async () => {
  await newSeam()
  // Both are called in one tick, and the avoid is refused behind a single line. Being called
  // together is not the reason: in a later test, avoid nodes called that way are all added.
  expect(await Promise.all([addNode('line'), addNode('avoid')])).toEqual(['added', 'refused'])
  // One line node alone makes no seam. The draft stays open, so the second line below completes
  // it.
  expect([await confirmSeam(), names(), await program().isComplete()]).toEqual([false, [], false])
  expect(toast).toHaveBeenCalledWith(
    expect.stringMatching(/incomplete/),
    'error',
    expect.anything(),
  )

  await addNode('line')
  // Two confirms at once, as from a double press, must put the seam into the job only once; the
  // single Seam_1 after reopening shows it.
  await Promise.all([confirmSeam(), confirmSeam()])
  await switchWelder(true)
  await program().save({ name: 'mine', path: '/' })
  // A draft is left open on purpose: a new program must end the programming, empty the job and
  // switch the welder off.
  await newSeam()
  await program().create()
  expect([names(), isWelderOn.value, isProgramming.value]).toEqual([[], false, false])

  await program().open({ name: 'mine.pro', path: '/' })
  await allSettled()
  expect([names(), isWelderOn.value, await program().isComplete()]).toEqual([
    ['Seam_1'],
    true,
    true,
  ])
  // Opening must not mark the program as changed, though followCatalogue is at work on it.
  expect(state.data.isTempProgram).toBe(false)
  expect(seams.value[0].nodes[1]).toMatchObject({
    craft_param: { name: 'Fillet 4 mm' },
    tcp_offset: [0, 0, 0.3, 0, 0, 0],
  })
})

test.each(['basic-seams', 'multi-pass', 'line-laser'])(
  'the example %s opens unchanged',
  async (name) => {
    await program().open({ name: `${name}.pro`, path: '/welding' })
    await allSettled()
    expect([await program().isComplete(), state.data.isTempProgram]).toEqual([true, false])
    // Each seam is confirmed without an edit. Its name and the toasts stand in the compared list,
    // so that a failure tells which seam was refused and with what words.
    for (const seam of names()) {
      editSeam(seam)
      expect([seam, await confirmSeam(), toast.mock.calls]).toEqual([seam, true, []])
    }
  },
)

test('the seam that is looked at follows order, rename and delete', async () => {
  // Removing Seam_3 leaves Seam_1, Seam_2; moving Seam_1 by 1 gives Seam_2, Seam_1, and the view
  // stays with the seam that was moved.
  for (let count = 0; count < 3; count++) await teachLine()
  await removeSeam('Seam_3')
  await moveSeam('Seam_1', 1)
  expect([names(), currentSeam.value!.name]).toEqual([['Seam_2', 'Seam_1'], 'Seam_1'])

  editSeam('Seam_2')
  // Seam_1 is taken by the other seam, so Confirm refuses. The draft survives that, and under the
  // name Lid it takes the place of Seam_2, the first in the order.
  renameSeam('Seam_1')
  expect(await confirmSeam()).toBe(false)
  renameSeam('Lid')
  await confirmSeam()
  expect([names(), currentSeam.value!.name]).toEqual([['Lid', 'Seam_1'], 'Lid'])

  // newSeam turns the view to the draft. Cancel must return to the seam viewed before, not to the
  // first one, which is Lid.
  viewSeam('Seam_1')
  await newSeam()
  cancelProgramming()
  expect(currentSeam.value!.name).toBe('Seam_1')
  // With every seam deselected nothing is left to weld, so the program counts as incomplete.
  await selectSeams(names(), false)
  expect(await program().isComplete()).toBe(false)
})

test('Cancel leaves the job alone, and only an edit locks the retract', async () => {
  await teachLine()
  // Kept to compare by identity below: Cancel must leave the very same object in the job, not an
  // equal copy.
  const before = seams.value[0]
  editSeam('Seam_1')
  await addNode('avoid')
  // The avoid was added behind both lines, at index 2. When the first node goes, the index drops
  // to 1, so that the same node stays current.
  removeNode(currentSeam.value!.nodes[0].id)
  expect(currentNodeIndex.value).toBe(1)
  cancelProgramming()
  expect(seams.value[0]).toBe(before)

  // Counting starts here, whatever teaching the seam has set off.
  locksRetract.mockClear()
  editSeam('Seam_1')
  await confirmSeam()
  expect(locksRetract).not.toHaveBeenCalled()
  editSeam('Seam_1')
  changeNodes(currentSeam.value!.nodes, { q: [1, 0, 1, 0, 1, 0] })
  await confirmSeam()
  expect(locksRetract).toHaveBeenCalledOnce()
  editSeam('Seam_1')
  renameSeam('Lid') // the box would not find its stop, and weld the job from its beginning
  await confirmSeam()
  // Counted since the mockClear above: one lock for the changed joints, one for the new name.
  expect(locksRetract).toHaveBeenCalledTimes(2)
})

test('the program is unsaved for as long as a seam has edits, whatever is saved meanwhile', async () => {
  await newSeam()
  // A draft without nodes has no edits yet, so it does not make the program unsaved.
  expect(program().isUnsaved).toBe(false)
  await addNode('avoid')
  // The save writes the job, which does not hold the draft. The program is therefore still unsaved
  // afterwards, and becomes saved by Cancel alone.
  await program().save({ name: 'meanwhile', path: '/' })
  expect(program().isUnsaved).toBe(true)
  cancelProgramming()
  expect(program().isUnsaved).toBe(false)
})

test('no run begins while a seam has edits: it would still take the old way', async () => {
  // mayCommand also looks at the connection and the robot. The first `true` below proves that
  // these values satisfy it, so the later `false` can come only from the edit.
  dispatch('ipConnect/cacheConnect', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('data/finishOperaMode', true)
  dispatch('data/robotStatusNow', 'Running')
  await teachLine()
  editSeam('Seam_1')
  expect(mayCommand()).toBe(true)
  changeNodes(currentSeam.value!.nodes, { q: [1, 0, 1, 0, 1, 0] })
  expect(mayCommand()).toBe(false)
  expect(tell).toHaveBeenCalledWith(expect.stringContaining('not confirmed'), expect.anything())

  // Kept so that the welding customization can be put back. The draft stays open meanwhile and
  // must not block a machine without a welding job.
  const { customizationData } = state.data
  dispatch('data/customizationData', defaultCustomization) // another box, which holds its program
  expect(mayCommand()).toBe(true)
  dispatch('data/customizationData', customizationData)
  await confirmSeam()
  expect(mayCommand()).toBe(true)
})

test('a node that waits for the tool offset goes into no other seam', async () => {
  await teachLine()
  await newSeam()
  // Not awaited: the tool offset is still on its way while its seam is cancelled and another one
  // opened. The late node must notice that and leave Seam_1 with its two nodes.
  const added = addNode('avoid')
  cancelProgramming()
  editSeam('Seam_1')
  expect([await added, currentSeam.value!.nodes.length]).toEqual(['refused', 2])
})

test('a node goes behind the one that was current when it was taught, whatever is looked at meanwhile', async () => {
  const ids = () => currentSeam.value!.nodes.map(({ id }) => id)
  await newSeam()
  for (let node = 0; node < 3; node++) await addNode('avoid')
  const [first, second, third] = ids()
  // Two nodes are asked for behind the third, then one behind the first, before any has arrived.
  // With the third removed the order is first, new, second, new, new: 3 + 3 - 1 = 5 nodes, with
  // the second one at index 2. The node asked for last is current, at index 1.
  const added = [addNode('avoid'), addNode('avoid')]
  currentNodeIndex.value = 0
  added.push(addNode('avoid'))
  removeNode(third) // they take its place
  expect(await Promise.all(added)).toEqual(['added', 'added', 'added'])
  expect([ids()[0], ids()[2], ids().length]).toEqual([first, second, 5])
  expect(currentNodeIndex.value).toBe(1)
})

test('while the crafts are unknown, no node is taught that needs one', async () => {
  // A refused read leaves the crafts unknown. line and mpStart then give 'failed' rather than
  // 'refused', while an avoid needs no craft and is added.
  box.faults.calls[weldingCraftApi.getCraftParams] = { refuse: 500 }
  await readAgain()
  await newSeam()
  const results = [await addNode('line'), await addNode('mpStart'), await addNode('avoid')]
  expect(results).toEqual(['failed', 'failed', 'added'])

  box.faults.mendCalls()
  await readAgain()
  await addNode('line')
  expect(currentSeam.value!.nodes[1].weldParam!.name).toBe('Fillet 4 mm')
})

test('a node that would begin a new job and lacks something leaves the old one as it was', async () => {
  await teachLine()
  // The offset fails for one call only, so the next attempt gets past it and fails for want of the
  // crafts instead.
  getTcpOffset.mockRejectedValueOnce(new Error('No answer'))
  expect(await beginJobWith('line', place, () => true)).toBe(false)
  box.faults.calls[weldingCraftApi.getCraftParams] = { refuse: 500 }
  await readAgain()
  expect(await beginJobWith('line', place, () => true)).toBe(false)
  expect(toast).toHaveBeenCalledWith(expect.stringMatching(/Failed: .*Skill/), 'error')
  expect(await beginJobWith('avoid', place, () => false)).toBe(false) // too late
  expect([names(), isProgramming.value]).toEqual([['Seam_1'], false])
  // The crafts are still refused here, but an avoid can do without. Only now is the old job
  // replaced, which frees the name Seam_1 for the new draft.
  expect(await beginJobWith('avoid', place, () => true)).toBe(true)
  expect([names(), currentSeam.value!.name]).toEqual([[], 'Seam_1'])
  expect(currentSeam.value!.nodes).toHaveLength(1)
})

test('failures lose nothing: no name, no tool offset, a refused edit', async () => {
  // Without an answer the draft opens all the same, but has no name. Confirm refuses it until one
  // is typed.
  box.faults.calls[weldingSeamNameApi.getNewSeamName] = { refuse: 500 }
  await newSeam()
  getTcpOffset.mockRejectedValueOnce(new Error('No answer'))
  expect([await addNode('avoid'), await addNode('avoid')]).toEqual(['failed', 'added'])
  expect(await confirmSeam()).toBe(false)
  renameSeam('Typed')

  // While the program runs and editing is disabled, the job can not take the seam. The draft must
  // stay open, so that the same Confirm succeeds once the run has stopped.
  dispatch('data/runProgramEditType', 'disable')
  dispatch('data/runStatusNow', 'Running')
  expect([await confirmSeam(), isProgramming.value]).toEqual([false, true])
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('data/runProgramEditType', 'stop')
  expect([await confirmSeam(), names()]).toEqual([true, ['Typed']])
})

test('a deleted craft marks the stored and the programmed seam, and stops no run', async () => {
  await teachLine()
  editSeam('Seam_1')
  dispatch('data/runStatusNow', 'Running')
  // New lines take Fillet 4 mm, so another craft is named here before that one is removed.
  await $service(weldingCraftApi.getDefaultName, 'post', { name: 'Stitch 2 mm' })
  await $service(weldingCraftApi.removeWeldingParameter, 'post', { name: 'Fillet 4 mm' })
  // Only begun, not awaited. One tick is too short for an answer from the box, so isComplete below
  // has to give the state after the read.
  void catalogue.reload()
  await nextTick()

  expect(await program().isComplete()).toBe(false)
  expect(currentSeam.value!.nodes[1].weldParam!.deleted).toBe(true)
  expect(stopProgram).not.toHaveBeenCalled()
})

test('a failed read changes nothing, and a seam confirmed during a read is kept', async () => {
  await teachLine()
  // Compared by identity: a failed read must not even rewrite the nodes with equal values.
  const before = state.data.cacheNodes
  box.faults.calls[weldingCraftApi.getCraftParams] = { refuse: 500 }
  await readAgain()
  expect(state.data.cacheNodes).toBe(before)

  box.faults.mendCalls()
  await readAgain()
  await newSeam()
  await addNode('avoid')
  // Written straight to the box, so the page still has the old distance until it reads again.
  const motion = { ...catalogue.value.motion!, offset_distance: 0.05 }
  await $service(weldingCraftApi.setMotionParam, 'post', motion)
  // Holds back one answer that the reading needs, so the read is surely unfinished when the seam
  // is confirmed. Its result must then go onto the job as it is at that time: onto the list from
  // its beginning, the second seam would be lost.
  const release = box.faults.hold(weldingMultiPassApi.multiPassChannelParameter)
  const read = readAgain()
  await confirmSeam()
  release()
  await read
  expect(seams.value.map((seam) => seam.shared_parameters!.offset_distance)).toEqual([0.05, 0.05])
})
