/*
 * Runs the page's program session against a test box and checks which copy of a program survives
 * when the link drops while the document has unsaved edits. The tests share one box, one store and
 * one editor, and a hook brings the link up and opens a fresh one.pro before each. Many of them go
 * through keepOver, which edits, cuts the link, lets something happen on the box and reconnects;
 * then they save and count the questions. Taught points, files and store flags outlive a test, and
 * the last test needs the service that the one before it starts.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { startBox } from '../../box/box'
import { main, move, point, programOf, wait } from '../../box/examples/build'
import { pallet } from '../../box/examples/handling'
import { ask } from '@/kit/ask'
import { beginConnection } from '@/link/connection/connection'
import { editor } from '@/program/editor'
import { kindNamed } from '@/program/model/kinds'
import { serveKeptFile } from '@/program/own-file'
import { program } from '@/program/session'
import { settled } from '@/program/turns'
import { serveOpenFiles } from '@/program/what-is-open'
import { serveOperatingMode } from '@/shell/services/operating-mode'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.mock('@/kit/ask', () => ({ ask: vi.fn(), tell: vi.fn() })) // the operator wants nothing replaced
vi.mock('@/shell/mode/switch-mode', () => ({ leaveScreens: vi.fn(), setMode: vi.fn() }))

// A document with unsaved changes is kept for a new connection.

const address = await freeAddress()
const box = await startBox({ address })
afterAll(() => box.stop())

const ONE = '/cells/one.pro'
/**
 * Two programs that differ only in the seconds of their single wait, 1 and 77, so the text of a
 * file tells whose content it holds.
 */
const [own, theirs] = [1, 77].map((seconds) => programOf(main(wait(seconds))))
const put = (file: string, content: object) =>
  box.files.writeWithFolders(file, JSON.stringify(content))
const has77 = (file: string) => String(box.files.read(file)).includes('77')

/**
 * Sets only the store's two flags. The box itself keeps running, so a test can go on changing its
 * files and its open program during the gap.
 */
const link = (isUp: boolean) => {
  dispatch('ipConnect/backendWsRes', isUp)
  dispatch('ipConnect/controlWsRes', isUp)
}
async function edit() {
  await editor().show()
  await editor().add(kindNamed('Wait')!)
  await settled()
}
/**
 * The edit has to be settled before the link goes down, or there would be no unsaved change to
 * keep. What meanwhile returns is not awaited, so its work on the box must be done when it
 * returns; otherwise the link would come up first.
 */
async function keepOver(meanwhile: () => unknown) {
  await edit()
  link(false)
  beginConnection({ ip: address } as ControllerInfo, 0)
  meanwhile()
  link(true)
  emit('documentKept')
  await settled()
}
async function changeModeByIo() {
  dispatch('data/ioOperationalMode', { value: true, ioNum: 1 })
  dispatch('data/finishOperaMode', true)
  // Gives callbacks that the first two dispatches have queued a turn before the mode itself
  // changes.
  await Promise.resolve()
  dispatch('data/isAuto', true)
}

// Both services run for the whole file, so they are started once, before the first hook brings the
// link up.
serveOpenFiles()
serveKeptFile()
dispatch('ipConnect/backendIP', address)
dispatch('ipConnect/backendInterfaceVersion', '1.32.0')
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/runStatusNow', 'Stopped')

beforeEach(async () => {
  link(true)
  // Written before the open, which would otherwise read what the previous test left in the file.
  put(ONE, own)
  await program().open({ name: 'one.pro', path: '/cells/' })
  vi.mocked(ask).mockClear()
})

test('what somebody else saves in a gap is shown, and replaced only after a question', async () => {
  async function savedElsewhere(content: object) {
    link(false)
    put(ONE, content)
    box.openProgram.load(ONE)
    link(true)
    await settled()
  }
  await editor().show()
  await savedElsewhere(theirs)
  // The page had no edits of its own in this gap, so it takes over the box's copy, and row 3 is
  // now the wait of 77 seconds.
  expect(editor().node(editor().idAt(3)!)!.title).toContain('77')
  // From here on there is an unsaved edit, so the next foreign save conflicts with it: one
  // question, no consent, and the file stays as the others wrote it.
  await editor().add(kindNamed('Wait')!)
  await savedElsewhere(own)
  expect([await program().save(), vi.mocked(ask).mock.calls.length]).toEqual([false, 1])
  expect(String(box.files.read(ONE))).toBe(JSON.stringify(own))
})

test('a save whose answer was lost is not taken for the work of somebody else', async () => {
  await editor().show()
  await editor().add(kindNamed('Wait')!)
  // Taken before the stub is set, so that the stub calls the real fetch and not itself.
  const { fetch } = globalThis
  // The request still reaches the box and is carried out there. Only its reply is turned into an
  // error, so the box has the new file while the page sees a failed save.
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const reply = await fetch(...request)
    if (String(request[0]).endsWith('/file/save')) throw new TypeError('Cut')
    return reply
  })
  expect(await program().save()).toBe(false)
  // The real fetch has to be back before the last save, which would be cut as well.
  vi.unstubAllGlobals()
  await keepOver(() => {})
  expect([await program().save(), vi.mocked(ask).mock.calls.length]).toEqual([true, 0])
})

test('a new one does not replace what somebody else has saved under its name', async () => {
  await program().create()
  await keepOver(() => {
    put('/Untitled.pro', theirs)
    box.openProgram.load('/Untitled.pro')
  })
  expect(await program().save()).toBe(false)
  expect([has77('/Untitled.pro'), vi.mocked(ask).mock.calls.length]).toEqual([true, 1])
})

test('nothing is asked about an older file that nobody has changed', async () => {
  const { Nodes } = own.VuroProgram
  // Without these nodes the file differs from what programOf writes. Nobody touches it on the box
  // after the open, so this difference alone must not lead to a question.
  const older = Nodes.filter(({ labelName }) => labelName !== 'InitVariables')
  put(ONE, { ...own, VuroProgram: { ...own.VuroProgram, Nodes: older } })
  await program().open({ name: 'one.pro', path: '/cells/' })
  await keepOver(() => {})
  expect([await program().save(), vi.mocked(ask).mock.calls.length]).toEqual([true, 0])
})

test('it stays in its folder when the box has no program open', async () => {
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const reply = await fetch(...request)
    if (!String(request[0]).endsWith('/resume-program')) return reply
    // Passes on the box's reply with its data emptied, so the folder can come only from the page's
    // own document. A file at /one.pro would show that the folder was lost.
    return Response.json({ ...(await reply.json()), data: null })
  })
  await keepOver(() => box.openProgram.create())
  vi.unstubAllGlobals()
  expect(await program().save()).toBe(true)
  expect([box.openProgram.file, box.files.exists('/one.pro')]).toEqual([ONE, false])
})

test('its untaught waypoint takes no pose of a namesake, also after a reload of the page', async () => {
  await program().create()
  await editor().show()
  await editor().add(kindNamed('Move')!)
  await keepOver(() => {
    // This program has a taught point with the name of the untaught waypoint, so a search by name
    // alone would find a pose and make the waypoint complete.
    put('/others.pro', programOf(main(move(point('Waypoint_1', 0.45, 0, 0.3)))))
    box.openProgram.load('/others.pro')
    // The round trip through JSON gives plain copies, as after a reload, so nothing can be
    // recognised by object identity any more.
    const { documentThings, cacheNodes } = JSON.parse(JSON.stringify(state.data))
    dispatch('data/documentThings', documentThings)
    dispatch('data/cacheNodes', cacheNodes)
  })
  const isComplete = () => editor().node(editor().idAt(4)!)!.isComplete
  expect([isComplete(), box.named.taught.size]).toEqual([false, 1])
  await program().save()
  // The save leaves the box with the points of the document only. Its waypoint is untaught, so the
  // count falls from 1 to 0.
  expect([isComplete(), box.named.taught.size]).toEqual([false, 0])
})

test('the box gets the point of a pallet back that came with a file', async () => {
  put('/pallet.pro', programOf(main(pallet({}))))
  await program().open({ name: 'pallet.pro', path: '/' })
  // The box goes on to a program without a pallet, so the reference point has to come with the
  // page's save.
  await keepOver(() => box.openProgram.load(ONE))
  await program().save()
  expect(box.named.referencePoints).toMatchObject([
    { name: 'PalletPoint_1', pose: box.named.taught.get('Corner_1')!.pose },
  ])
})

test('an input that changes the operating mode saves it only after the same question', async () => {
  // Started only now, so the tests above run without it. It stays on for the next test, which
  // relies on it.
  serveOperatingMode()
  await keepOver(() => put(ONE, theirs))
  await changeModeByIo()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2)) // and whether to try again
  expect(has77(ONE)).toBe(true)
})

test('nor does that save another position than is taught', async () => {
  // The test before left this at true, and changeModeByIo has to change it again to have an
  // effect.
  dispatch('data/isAuto', false)
  const at = (height: number) => programOf(main(move(point('Waypoint_1', 0.45, 0, height))))
  put(ONE, at(0.3))
  await program().open({ name: 'one.pro', path: '/cells/' })
  // The box refuses to teach the document's height of 0.3 while its own program has 0.4. Saving
  // now would put a file beside a taught pose that doesn't match it, so the file must stay as it
  // is.
  box.faults.calls['/api/program/waypoint/update'] = { refuse: 500 }
  await keepOver(() => {
    put(ONE, at(0.4))
    box.openProgram.load(ONE)
  })
  const before = String(box.files.read(ONE))
  await changeModeByIo()
  await vi.waitFor(() => expect(ask).toHaveBeenCalled())
  expect(String(box.files.read(ONE))).toBe(before)
  box.faults.mendCalls()
})
