/*
 * Checks that the page and the box agree on which program and installation are open after a lost
 * link, a lost answer, a choice by an input or a save from another tablet. The tests share one
 * box, and begin() rewrites both program files, connects and opens ONE before each of them. The
 * first group runs on three interface versions with nothing unsaved. The second teaches a new
 * position first, and then follows whose positions end up in the box and in the files.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { replaceInstallation } from '@test/helpers/installation'
import { startBox } from '../../box/box'
import { filesOf, main, move, point, programOf, wait } from '../../box/examples/build'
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
// The file chooser answers at once with part.pro, which the sub-program test writes.
vi.mock('@/files/open', () => ({ openFiles: ({ use }: Chosen) => use({ name: 'part.pro' }) }))

// Both programs have a waypoint of the same name.
const at = (height: number) => point('Waypoint_1', 0.45, 0, height)
const [ONE, TWO] = ['/cells/one.pro', '/two.pro']
/**
 * The waypoint is at 0.3 in ONE and at 0.4 in TWO, so a single height tells whose position was
 * sent or saved.
 */
const files = filesOf({ [ONE]: [main(move(at(0.3)))], [TWO]: [main(move(at(0.4)))] })

const address = await freeAddress()
const box = await startBox({ address })
afterAll(() => box.stop())

const offerOther = vi.fn()
// These listeners stay for the whole run, so offerOther keeps counting across tests until begin()
// clears it.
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
/**
 * What happens here falls between the two link changes, so the page has to find it out by itself
 * once the link is back. settled waits until it has.
 */
async function gap(happen: () => unknown) {
  link(false)
  await happen()
  link(true)
  await settled()
}

/** The box does it, but nobody hears of that. */
async function unheard(path: string, act: () => Promise<unknown>) {
  // The real fetch is kept first, because the stub calls it; by the global name it would call
  // itself.
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const reply = await fetch(...request)
    // Thrown only after the box has answered, so the work is done there. A TypeError is what fetch
    // itself gives when the network fails.
    if (String(request[0]).endsWith(path)) throw new TypeError('Cut')
    return reply
  })
  // The page must report failure, as it can not know better yet, and then find out what the box
  // has really done.
  expect(await act()).toBe(false)
  vi.unstubAllGlobals()
  await settled()
}

const shownFile = () => `/${state.data.relativePathProgramName}`
const heightIn = (file: string) =>
  JSON.parse(String(box.files.read(file))).waypoints.Waypoint_1?.pose[2]

/**
 * The link is down while the version, the files and the connection change, so the page meets the
 * new box as a whole. Both files are written again because earlier tests have saved over them.
 * offerOther is cleared last, so that only calls from the test itself count.
 */
async function begin(version: string) {
  link(false)
  dispatch('ipConnect/backendInterfaceVersion', version)
  beginConnection({ ip: address } as ControllerInfo, 0)
  for (const [file, content] of Object.entries(files)) box.files.writeWithFolders(file, content)
  // A copy of the default installation: the name is all that tells the two apart.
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
    // The program and the installation are changed in separate gaps, so that each must be noticed
    // without the other.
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
    // A new program has no file, so here the page has to learn that there is none, and not merely
    // another name.
    await unheard(make, () => program().create())
    expect([program().file.name, program().hasFile]).toEqual(['Untitled', false])
    await unheard('/api/file/load', () => installation.open({ name: 'other.ins', path: '/' }))
    expect(installation.file.name).toBe('other')
  })

  test('and saves nothing under the name of another', async () => {
    link(false)
    replaceInstallation(box, TWO)
    link(true)
    // Called right after the link is back, without settled: the save itself must notice that TWO
    // is open now. Otherwise the box would write the 0.4 of TWO under the name of ONE.
    expect(await program().save()).toBe(false)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.3, 0.4])
  })
})

describe('an unsaved document', () => {
  // Each test of this group starts with 0.5 taught in the page and in the box, while the file
  // still says 0.3.
  beforeEach(async () => {
    await begin('1.32.0')
    await editor().show()
    await teach(0.5)
  })
  async function teach(height: number) {
    const { pose: changePose, position: changeJointPositions } = at(height)
    const taught = { changePose, changeJointPositions, changeTcpOffset: NO_OFFSET }
    // Row 4 is the waypoint both in ONE and in a new program with a single Move.
    return storeTaught(editor().idAt(4)!, 'waypoint', taught)
  }
  // The position that the box works with now, as opposed to heightIn, which reads a file.
  const heightInBox = () => box.named.taught.get('Waypoint_1')?.pose[2]
  const told = () => JSON.stringify(dialogs.value.at(-1)?.props)
  afterEach(() => {
    vi.unstubAllGlobals()
    vi.restoreAllMocks()
    box.faults.mendCalls()
    // A save may still wait for its dialog when a test fails. Answering lets it end here and not
    // in the next test.
    for (const dialog of dialogs.value) dialog.answer()
  })

  test('gives the box its poses again after a gap', async () => {
    // Nothing happens in the gap, so ONE is still open on the box and no other program may be
    // offered.
    await gap(() => {})
    expect([heightInBox(), program().isUnsaved, shownFile()]).toEqual([0.5, true, ONE])
    expect(offerOther).not.toHaveBeenCalled()
  })

  test('is still that of its file after a save, where the box tells full paths, and none of what it has saved', async () => {
    const { fetch } = globalThis
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      const reply = await fetch(...request)
      // Only the answers to a save and to the question of what is open are altered. The save tells
      // just the file name, and the other puts /root before the path, so /cells/ becomes
      // /root/cells/. Other calls pass unchanged.
      const [, service] = /file\/(save|resume-program)$/.exec(String(request[0])) ?? []
      if (!service) return reply
      const { data, ...rest } = await reply.json()
      const { fileName, filePath } = data
      const told = service === 'save' ? { fileName } : { ...data, filePath: `/root${filePath}` }
      return Response.json({ ...rest, data: told })
    })
    dispatch('data/programFolder', '/root/cells/')
    expect(await program().save()).toBe(true)
    // The save has left nothing unsaved, so a new edit is needed for the gap to put at risk.
    await editor().add(kindNamed('Comment')!)
    await gap(() => {})
    // /root/cells/ must be understood as the folder of ONE; taken literally, it would look like
    // another program.
    expect([shownFile(), state.data.otherProgram]).toEqual([ONE, ''])
    expect(offerOther).not.toHaveBeenCalled()
  })

  test('outlasts an input that chooses its program again, as before each cycle, or another one', async () => {
    const choose = async (name: string) => {
      // As with a real input, the box has loaded the file before the page hears the name, which
      // comes without folder slash and ending.
      box.openProgram.load(`/${name}.pro`)
      await switchByIo(name)
      await settled()
      return [heightInBox(), shownFile(), state.data.otherProgram]
    }
    // The file just loaded says 0.3, so 0.5 shows that the page has given its own position again.
    expect(await choose('cells/one')).toEqual([0.5, ONE, ''])
    // In the second cycle the same program is chosen again, and the operator must not be asked a
    // second time.
    for (let cycle = 0; cycle < 2; cycle++) expect(await choose('two')).toEqual([0.4, ONE, 'two'])
    expect(offerOther).toHaveBeenCalledOnce()
  })

  test('still has what was cut before it was saved', async () => {
    // The new Move brings Waypoint_2. It is cut before the save, so the file lacks it, and after
    // the gap the page alone can bring it back.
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
    // The box keeps Waypoint_2 although the document has lost it. After the save and the gap the
    // box has lost it too, so undo must create it again and not rely on the deletion that failed.
    box.faults.calls['/api/program/waypoint/delete'] = { refuse: 500 }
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

  test('goes on once it is saved, also over what another tablet has saved', async () => {
    await gap(() => {
      // The other tablet's version differs in height and has a Wait besides, so the row count
      // below tells which document was kept.
      box.files.write(ONE, JSON.stringify(programOf(main(move(at(0.4)), wait(7)))))
      box.openProgram.load(ONE)
    })
    // Not awaited: the save stands still until its dialog is answered below.
    const saved = program().save()
    await expect.poll(told).toContain('changed elsewhere')
    dialogs.value.at(-1)!.answer('ok')
    expect(await saved).toBe(true)
    await gap(() => {})
    expect([heightIn(ONE), heightInBox(), editor().rows.length]).toEqual([0.5, 0.5, 4])
  })

  test('is saved only while nobody can start the other program, and is asked about then', async () => {
    await gap(() => replaceInstallation(box, TWO))
    // In this mode somebody else could start TWO, so the save must not take its place on the box.
    // It stays open with its 0.4, and the question to the operator comes when the mode ends.
    dispatch('data/isLinkMode', true)
    expect(await program().save()).toBe(false)
    expect([box.openProgram.file, heightInBox(), heightIn(ONE)]).toEqual([TWO, 0.4, 0.3])
    offerOther.mockClear()
    dispatch('data/isLinkMode', false)
    await expect.poll(() => offerOther.mock.calls.length).toBe(1)
  })

  test('is not saved while the box refuses a position: the operator reads which, and teaches it', async () => {
    await gap(() => replaceInstallation(box, TWO))
    // To save, the page must first give the box its positions in place of those of TWO. One is
    // refused, so nothing may be written: the file would get 0.4. The node counts as incomplete
    // until it is taught again.
    box.faults.calls['/api/program/waypoint/update'] = { refuse: 500 }
    expect(await program().save()).toBe(false)
    await expect.poll(told).toContain('again: Waypoint_1.')
    box.faults.mendCalls()
    expect([heightIn(ONE), editor().node(editor().idAt(4)!)!.isComplete]).toEqual([0.3, false])
    await teach(0.25)
    expect(await program().save()).toBe(true)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.25, 0.4])
  })

  // Without a target the document goes into its own file, otherwise into /copy.pro.
  test.each([undefined, { name: 'copy', path: '/' }])(
    'nor after an undo that it refuses, as %o',
    async (as) => {
      // Undo must go back from 0.6 to 0.5, but the box refuses and stays at 0.6. A save now would
      // write the wrong height, so it has to fail. Once the box accepts, the next save brings 0.5
      // to it first.
      await teach(0.6)
      for (const path of ['set', 'update'])
        box.faults.calls[`/api/program/waypoint/${path}`] = { refuse: 500 }
      await editor().act('undo')
      expect(await program().save(as)).toBe(false)
      await expect.poll(told).toContain('again: Waypoint_1.')
      box.faults.mendCalls()
      expect([await program().save(as), heightIn(as ? '/copy.pro' : ONE)]).toEqual([true, 0.5])
    },
  )

  test('is saved with its own positions if the box has refused them only once', async () => {
    // One round finds TWO open after the gap, the other still ONE.
    for (const happen of [() => replaceInstallation(box, TWO), () => {}]) {
      await teach(0.25)
      // Refused during the gap, so the page can not give 0.25 back when the link returns and has
      // to make up for it at the save.
      box.faults.calls['/api/program/waypoint/update'] = { refuse: 500 }
      await gap(happen)
      // Only the round with TWO tries a save while the box still refuses.
      if (state.data.otherProgram) expect(await program().save()).toBe(false)
      box.faults.mendCalls()
      expect([await program().save(), heightIn(ONE)]).toEqual([true, 0.25])
      // Saves another height, so that the 0.25 of the next round can not come from the file of
      // this one.
      await teach(0.5)
      await program().save()
    }
  })

  test('gets no positions of a program that an input chooses during a save over what another tablet has saved', async () => {
    await gap(() => {
      box.files.write(ONE, JSON.stringify(programOf(main(move(at(0.35)), wait(7)))))
      box.openProgram.load(ONE)
    })
    const { fetch } = globalThis
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      // Loads TWO at the last moment, after the checks of the page and just before the box saves.
      // The height in ONE must stay 0.35 and not become the 0.4 of TWO.
      if (String(request[0]).endsWith('/file/save')) box.openProgram.load(TWO)
      return fetch(...request)
    })
    const saved = program().save()
    await expect.poll(told).toContain('changed elsewhere')
    dialogs.value.at(-1)!.answer('ok')
    expect([await saved, heightIn(ONE)]).toEqual([false, 0.35])
    vi.unstubAllGlobals()
    // A save while TWO is open can leave a one.pro in the folder of TWO. The last test expects
    // none there, and the files outlive a test.
    box.files.delete('/one.pro')
  })

  test('replaces what another tablet has saved only when asked, also after a "Save As" that failed', async () => {
    await gap(() => {
      box.files.write(ONE, JSON.stringify(programOf(main(move(at(0.4)), wait(7)))))
      box.openProgram.load(ONE)
    })
    // Makes the "Save As" fail. That must not make the page forget that ONE was changed elsewhere,
    // so the plain save afterwards still has to ask.
    box.faults.calls['/api/program/waypoint/update'] = { refuse: 500 }
    expect(await program().save({ name: 'three', path: '/cells/' })).toBe(false)
    box.faults.mendCalls()
    const saved = program().save()
    await expect.poll(told).toContain('changed elsewhere')
    dialogs.value.at(-1)!.answer('cancel')
    expect([await saved, heightIn(ONE)]).toEqual([false, 0.4])
  })

  test('is saved also if its file was deleted meanwhile, and a new one that has none yet', async () => {
    await gap(() => {
      box.files.delete(ONE)
      replaceInstallation(box, TWO)
    })
    expect(await program().save()).toBe(true)
    expect([box.openProgram.file, heightIn(ONE)]).toEqual([ONE, 0.5])

    // This document never had a file, so it is saved under the name of ONE while TWO is open, and
    // must still bring its own 0.25.
    await program().create()
    await editor().add(kindNamed('Move')!)
    await teach(0.25)
    await gap(() => replaceInstallation(box, TWO))
    expect(await program().save({ name: 'one', path: '/cells/' })).toBe(true)
    expect([box.openProgram.file, heightIn(ONE), heightIn(TWO)]).toEqual([ONE, 0.25, 0.4])
  })

  test('stays unsaved when an input has chosen another program right before the save', async () => {
    // No gap here: the link stays up and the page is not told, so it learns of TWO only through
    // the save. The first save fails for that reason and writes nothing; the second opens ONE
    // again and succeeds.
    box.openProgram.load(TWO)
    expect(await program().save()).toBe(false)
    expect([program().isUnsaved, heightIn(ONE)]).toEqual([true, 0.3])
    expect(await program().save()).toBe(true)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.5, 0.4])
    box.files.delete('/one.pro')
  })

  test('keeps the places of its file also if the box told none when it was opened, or not that it has a new one', async () => {
    const asked = { bulk: '/api/program/waypoint/bulk', one: '/api/program/waypoint/Waypoint_1' }
    // A reply with code 200 but no data: the call succeeds and tells no positions.
    box.faults.calls[asked.bulk] = { refuse: { code: 200, message: '', data: null } }
    await begin('1.32.0')
    await editor().show()
    await settled()
    box.faults.mendCalls()
    await editor().add(kindNamed('Comment')!)
    await gap(() => {})
    // The page was told nothing at the opening, yet after the gap the box must have the 0.3 of the
    // file.
    expect(heightInBox()).toBe(0.3)

    // Now both ways of reading a position fail, and the answer to the teaching is lost as well.
    // The box did take 0.5, and the page must not put the old 0.3 over it.
    for (const path of Object.values(asked)) box.faults.calls[path] = { refuse: 500 }
    await begin('1.32.0')
    await editor().show()
    await unheard('waypoint/set', () => teach(0.5))
    expect(heightInBox()).toBe(0.5)
    box.faults.mendCalls()
  })

  test('keeps the places of its file also on a box that tells them one by one', async () => {
    await begin('1.10.0')
    await editor().show()
    // Makes the document unsaved without touching a position, so the 0.3 saved below can only be
    // the one read at the opening.
    await editor().add(kindNamed('Comment')!)
    await settled()
    await gap(() => replaceInstallation(box, TWO))
    expect(await program().save()).toBe(true)
    expect([heightIn(ONE), heightIn(TWO)]).toEqual([0.3, 0.4])
  })

  test('gets a sub-program with the poses of its file, also under a name that was deleted', async () => {
    const part = point('Waypoint_2', 0.45, 0, 0.2)
    box.files.write('/part.pro', JSON.stringify(programOf(main(move(part)))))
    // Adding the Move creates Waypoint_2 and undo removes it, so the page may still remember a
    // position under that name. The sub-program must bring its own 0.2 instead.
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
    // Undo takes back the 0.5, and the Comment keeps the document unsaved. The box has the 0.4 of
    // TWO under the same name, so the drawing must not simply ask the box.
    await editor().act('undo')
    await editor().add(kindNamed('Comment')!)
    await gap(() => replaceInstallation(box, TWO))
    const drawn = await stopsOf(waypointsOf(state.data.cacheNodes as ProgramNode[]), readWaypoint)
    expect(drawn.map(({ pose }) => pose[2])).toEqual([0.3])
  })

  test('is not replaced unasked, and is saved into its own file, as is the installation before another may come', async () => {
    dispatch('data/installationDataIsChange', true)
    // The spies call through, so the box works as usual and only the order is recorded.
    const order = [vi.spyOn(box.installation, 'save'), vi.spyOn(box.openProgram, 'load')]
    await gap(() => replaceInstallation(box, TWO))
    expect([heightInBox(), shownFile(), state.data.otherProgram]).toEqual([0.4, ONE, 'two'])
    expect(offerOther).toHaveBeenCalledOnce()
    expect(await program().save()).toBe(true)
    // ONE belongs in /cells/. A one.pro in the root would mean that it was saved into the folder
    // of TWO.
    expect([heightIn(ONE), heightIn(TWO), box.files.exists('/one.pro')]).toEqual([0.5, 0.4, false])
    expect([box.openProgram.file, state.data.otherProgram]).toEqual([ONE, ''])
    // The call order is counted across all mocks, so the two numbers can be compared. The last
    // calls are taken, because opening TWO may have loaded a program before the save did.
    const [saved, opened] = order.map(({ mock }) => mock.invocationCallOrder.at(-1)!)
    expect(saved).toBeLessThan(opened)
  })
})
