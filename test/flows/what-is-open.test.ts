import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { replaceInstallation } from '@test/helpers/installation'
import { startBox } from '../../box/box'
import { filesOf, main, move, point, programOf } from '../../box/examples/build'
import { dialogs } from '@/kit/dialogs/open'
import { beginConnection } from '@/link/connection/connection'
import { readWaypoint } from '@/link/program/waypoints'
import { actions as callActions } from '@/nodes/call/actions'
import { storeTaught } from '@/program/document/things'
import { editor } from '@/program/editor'
import { installation } from '@/program/installation'
import { kindNamed } from '@/program/model/kinds'
import { program } from '@/program/session'
import { switchByIo } from '@/program/switch-by-io'
import { settled } from '@/program/turns'
import { serveOpenFiles } from '@/program/what-is-open'
import { stopsOf } from '@/robot3d/path-preview'
import { waypointsOf } from '@/screens/program/panel/waypoints'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { ControllerInfo } from '@/shared/robot/machine'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
type Chosen = { use(file: object): unknown }
vi.mock('@/files/open', () => ({ openFiles: ({ use }: Chosen) => use({ name: 'part.pro' }) }))

// Both programs have a waypoint of the same name.
const at = (height: number) => point('Waypoint_1', 0.45, 0, height)
const [ONE, TWO] = ['/cells/one.pro', '/two.pro']
const files = filesOf({ [ONE]: [main(move(at(0.3)))], [TWO]: [main(move(at(0.4)))] })

const address = await freeAddress()
const box = await startBox({ address })
afterAll(() => box.stop())

const offerOther = vi.fn()
beforeAll(() => {
  serveOpenFiles()
  on('otherProgramOpen', offerOther)
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/runStatusNow', 'Stopped')
})

const link = (isUp: boolean) => {
  dispatch('ipConnect/backendWsRes', isUp)
  dispatch('ipConnect/controlWsRes', isUp)
}
async function gap(happen: () => unknown) {
  link(false)
  await happen()
  link(true)
  await settled()
}

/** The box does it, but nobody hears of that. */
async function unheard(path: string, act: () => Promise<unknown>) {
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const reply = await fetch(...request)
    if (String(request[0]).endsWith(path)) throw new TypeError('Cut')
    return reply
  })
  expect(await act()).toBe(false)
  vi.unstubAllGlobals()
  await settled()
}

const shownFile = () => `/${state.data.relativePathProgramName}`
const heightIn = (file: string) =>
  JSON.parse(String(box.files.read(file))).waypoints.Waypoint_1?.pose[2]

async function begin(version: string) {
  link(false)
  dispatch('ipConnect/backendInterfaceVersion', version)
  beginConnection({ ip: address } as ControllerInfo, 0)
  for (const [file, content] of Object.entries(files)) box.files.writeWithFolders(file, content)
  box.files.write('/other.ins', box.files.read('/default.ins'))
  link(true)
  await installation.open({ name: 'default.ins', path: '/' })
  await program().open({ name: 'one.pro', path: '/cells/' })
  expect(shownFile()).toBe(ONE)
  offerOther.mockClear()
}

describe.each([
  {
    version: '1.42.0',
    load: '/api/program-v2/load',
    save: '/api/program-v2/save',
    make: '/new-program',
  },
  { version: '1.32.0', load: '/api/file/load', save: '/api/file/save', make: '/file/new' },
  { version: '1.10.0', load: '/api/file/load', save: '/api/file/save', make: '/file/new' },
])('the page shows what the box has open: $version', ({ version, load, save, make }) => {
  beforeEach(() => begin(version))

  test('after a gap', async () => {
    await gap(() => replaceInstallation(box, TWO))
    expect([shownFile(), box.openProgram.file]).toEqual([TWO, TWO])
    await gap(() => box.installation.load('/other.ins'))
    expect(installation.file.name).toBe('other')
  })

  test('after an Open and a Save As without an answer', async () => {
    await unheard(load, () => program().open({ name: 'two.pro', path: '/' }))
    expect(shownFile()).toBe(TWO)
    await unheard(save, () => program().save({ name: 'three', path: '/cells/' }))
    expect(shownFile()).toBe('/cells/three.pro')
    await unheard(make, () => program().create())
    expect([program().file.name, program().hasFile]).toEqual(['Untitled', false])
    await unheard('/api/file/load', () => installation.open({ name: 'other.ins', path: '/' }))
    expect(installation.file.name).toBe('other')
  })

  test('and saves nothing under the name of another', async () => {
    link(false)
    replaceInstallation(box, TWO)
    link(true)
    expect(await program().save()).toBe(false)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.3, 0.4])
  })
})

describe('an unsaved document', () => {
  beforeEach(async () => {
    await begin('1.32.0')
    await editor().show()
    const { pose: changePose, position: changeJointPositions } = at(0.5)
    const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
    await storeTaught(editor().idAt(4)!, 'waypoint', taught)
  })
  const heightInBox = () => box.named.taught.get('Waypoint_1')?.pose[2]
  const told = () => JSON.stringify(dialogs.value.at(-1)?.props)
  afterEach(() => {
    vi.unstubAllGlobals()
    vi.restoreAllMocks()
    box.faults.mendCalls()
    for (const dialog of dialogs.value) dialog.answer()
  })

  test('gives the box its poses again after a gap', async () => {
    await gap(() => {})
    expect([heightInBox(), program().isUnsaved, shownFile()]).toEqual([0.5, true, ONE])
    expect(offerOther).not.toHaveBeenCalled()
  })

  test('outlasts an input that chooses its program again, as before each cycle, or another one', async () => {
    const choose = async (name: string) => {
      box.openProgram.load(`/${name}.pro`)
      await switchByIo(name)
      await settled()
      return [heightInBox(), shownFile(), state.data.otherProgram]
    }
    expect(await choose('cells/one')).toEqual([0.5, ONE, ''])
    for (let cycle = 0; cycle < 2; cycle++) expect(await choose('two')).toEqual([0.4, ONE, 'two'])
    expect(offerOther).toHaveBeenCalledOnce()
  })

  test('still has what was cut before it was saved', async () => {
    await editor().add(kindNamed('Move')!)
    await editor().act('cut')
    await program().save()
    await gap(() => {})
    await editor().act('undo')
    await editor().settled()
    expect(box.named.names('waypoint')).toEqual(['Waypoint_1', 'Waypoint_2'])
  })

  test('brings back what the box has lost with its file, though it could not be deleted', async () => {
    await editor().add(kindNamed('Move')!)
    box.faults.calls['/api/program/waypoint/Waypoint_2'] = { refuse: 500 }
    await editor().act('delete')
    await editor().settled()
    box.faults.mendCalls()
    expect(box.named.names('waypoint')).toEqual(['Waypoint_1', 'Waypoint_2'])
    await program().save()
    await gap(() => {})
    expect(box.named.names('waypoint')).toEqual(['Waypoint_1'])
    await editor().act('undo')
    await editor().settled()
    expect(box.named.names('waypoint')).toEqual(['Waypoint_1', 'Waypoint_2'])
  })

  const goesOn = { timeout: 3000 }
  const SAVE = '/api/file/save'
  /** Until the box has the poses of the document, and is at work on its file. */
  async function beginSave() {
    const release = box.faults.hold(SAVE)
    const saved = program().save()
    await expect.poll(heightInBox, goesOn).toBe(0.5)
    return { saved, release }
  }

  test('lends the box its poses for a save alone, and takes them back also if the box first refuses', async () => {
    await gap(() => replaceInstallation(box, TWO))
    await editor().add(kindNamed('Comment')!)
    await settled()
    expect([heightInBox(), editor().rows.length]).toEqual([0.4, 4])
    expect(offerOther).toHaveBeenCalledTimes(2)

    box.faults.calls[SAVE] = { refuse: 500 }
    for (const path of ['/api/file/io-switch-program', '/api/file/resume-program'])
      box.faults.calls[path] = { refuse: 500 }
    expect(await program().save()).toBe(false)
    expect(heightInBox()).toBe(0.5)
    box.faults.mendCalls()
    await expect.poll(heightInBox, goesOn).toBe(0.4)
    expect([heightIn(ONE), program().isUnsaved]).toEqual([0.3, true])
  })

  test.each<[string, () => unknown]>([
    ['may be started', () => dispatch('data/isLinkMode', true)],
    ['was chosen again', () => switchByIo('two')],
  ])('takes them back from a save at once when the other program %s', async (_, happen) => {
    await gap(() => replaceInstallation(box, TWO))
    const { saved, release } = await beginSave()
    void happen()
    await expect.poll(heightInBox, goesOn).toBe(0.4)
    expect([await saved, program().isUnsaved]).toEqual([false, true])
    await expect.poll(told).toContain('Save it again')
    release()
    await settled()
    expect(box.openProgram.file).toBe(TWO)
    dispatch('data/isLinkMode', false)
    expect(await program().save()).toBe(true)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.5, 0.4])
  })

  test('leaves the other program its own positions, also if the box takes one of the document late', async () => {
    await gap(() => replaceInstallation(box, TWO))
    const take = vi.spyOn(box.named, 'restoreWaypoints')
    const asked = vi.spyOn(globalThis, 'fetch')
    const release = box.faults.hold('/api/program/waypoint/update')
    const saved = program().save()
    await vi.waitFor(() => expect(String(asked.mock.lastCall![0])).toContain('/waypoint/update'))
    dispatch('data/isLinkMode', true)
    expect(await saved).toBe(false)
    await settled()
    release()
    const isTaken = () => take.mock.calls.some(([[one]]) => one?.pose?.[2] === 0.5)
    await expect.poll(isTaken, goesOn).toBe(true)
    await expect.poll(heightInBox, goesOn).toBe(0.4)
    dispatch('data/isLinkMode', false)
  })

  test('is saved without a position that the box refuses, once the operator has read which', async () => {
    await editor().add(kindNamed('Move')!)
    const { pose: changePose, position: changeJointPositions } = at(0.25)
    const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
    const [second, first] = [4, 6].map((line) => editor().idAt(line)!)
    await storeTaught(second, 'waypoint', taught)
    await gap(() => replaceInstallation(box, TWO))
    const { fetch } = globalThis
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) =>
      String(request[0]).endsWith('/waypoint/update') &&
      /"name":"Waypoint_1",[^}]*"pose":\[\d/.test(String(request[1]?.body))
        ? Response.json({ code: 500, success: false, message: 'Refused' })
        : fetch(...request),
    )
    const saved = program().save()
    await expect.poll(told).toContain('taught again: Waypoint_1.')
    expect(heightInBox()).toBe(0.4)
    dialogs.value.at(-1)!.answer('save')
    expect(await saved).toBe(true)
    await settled()
    const { Waypoint_1, Waypoint_2 } = JSON.parse(String(box.files.read(ONE))).waypoints
    expect([Waypoint_1?.pose?.length ?? 0, Waypoint_2.pose[2]]).toEqual([0, 0.25])
    const isComplete = (id: string) => editor().node(id)!.isComplete
    expect([isComplete(first), isComplete(second)]).toEqual([false, true])
  })

  test('keeps the places of its file also on a box that tells them one by one', async () => {
    await begin('1.10.0')
    await editor().show()
    await editor().add(kindNamed('Comment')!)
    await settled()
    await gap(() => replaceInstallation(box, TWO))
    expect(await program().save()).toBe(true)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.3, 0.4])
  })

  test('gets a sub-program with the poses of its file, also under a name that was deleted', async () => {
    const part = point('Waypoint_2', 0.45, 0, 0.2)
    box.files.write('/part.pro', JSON.stringify(programOf(main(move(part)))))
    await editor().add(kindNamed('Move')!)
    await editor().act('undo')
    await editor().add(kindNamed('Call')!)
    const call = editor().selected!
    await gap(() => replaceInstallation(box, TWO))
    await program().save()
    await callActions().openFromFile(call)
    await settled()
    expect([heightInBox(), box.named.taught.get('Waypoint_2')?.pose[2]]).toEqual([0.5, 0.2])
  })

  test('is drawn with its own waypoints', async () => {
    await editor().act('undo')
    await editor().add(kindNamed('Comment')!)
    await gap(() => replaceInstallation(box, TWO))
    const drawn = await stopsOf(waypointsOf(state.data.cacheNodes as ProgramNode[]), readWaypoint)
    expect(drawn.map(({ pose }) => pose[2])).toEqual([0.3])
  })

  test('is not replaced unasked, and is saved into its own file, as is the installation before another may come', async () => {
    dispatch('data/installationDataIsChange', true)
    const order = [vi.spyOn(box.installation, 'save'), vi.spyOn(box.openProgram, 'load')]
    await gap(() => replaceInstallation(box, TWO))
    expect([heightInBox(), shownFile(), state.data.otherProgram]).toEqual([0.4, ONE, 'two'])
    expect(offerOther).toHaveBeenCalledOnce()
    expect(await program().save()).toBe(true)
    expect([heightIn(ONE), heightIn(TWO), box.files.exists('/one.pro')]).toEqual([0.5, 0.4, false])
    expect([box.openProgram.file, state.data.otherProgram]).toEqual([ONE, ''])
    const [saved, opened] = order.map(({ mock }) => mock.invocationCallOrder.at(-1)!)
    expect(saved).toBeLessThan(opened)
  })
})
