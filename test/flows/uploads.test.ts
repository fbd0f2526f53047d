/*
 * Uploads programs and installations from this device into a box and checks what is opened and
 * what the box keeps. Files are made from the box's own, whole or damaged, and sent through the
 * session's upload; placeInBox is also tested alone with a made-up reply. Every test gets a new
 * box at one shared address, so files left by one test cannot affect the names in the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { installation } from '@/program/installation'
import { program } from '@/program/session'
import { placeInBox } from '@/program/upload'
import { dispatch } from '@/store'
import { answer, leave } from '@test/helpers/operator'
import { freeAddress } from '@test/helpers/address'

/**
 * Powering off succeeds here, so an upload is stopped only by its content or by the operator.
 */
const powerOffAndWait = vi.hoisted(() => vi.fn(async () => true))
vi.mock('@/link/power/power', () => ({ powerOffAndWait }))

const address = await freeAddress()
let box: Box

beforeEach(async () => {
  box = await startBox({ address })
  dispatch('ipConnect/backendIP', address)
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('data/robotStatusNow', 'PowerOff')
})
afterEach(() => {
  vi.unstubAllGlobals()
  leave()
  box.stop()
})

/** A file of this device, made from one of the box. */
const fileLike = (original: string, name: string, edit = (text: string) => text) =>
  new File([edit(String(box.files.read(original)))], name)

test.each(['1.42.0', '1.15.8'])(
  'a program of this device is opened under its own name by an interface of %s',
  async (version) => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    // Only the last ending is cut off: 'cell.v2.pro' is opened as 'cell.v2'.
    expect(await program().upload(fileLike('/ask-first.pro', 'cell.v2.pro'))).toBe(true)
    expect(program().file.name).toBe('cell.v2')
    expect(box.openProgram.file).toBe('/cell.v2.pro')

    // A refused file must leave the open program alone and leave nothing behind in the box.
    expect(await program().upload(new File(['nonsense'], 'broken.pro'))).toBe(false)
    expect(program().file.name).toBe('cell.v2')
    expect(box.files.exists('/broken.pro')).toBe(false)
  },
)

test.each([
  ['1.42.0', program, 'ask-first', '.pro'],
  ['1.15.8', program, 'ask-first', '.pro'],
  ['1.42.0', () => installation, 'default', '.ins'],
])(
  'on %s no file of this device replaces one of the box: %#',
  async (version, session, name, ending) => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    const own = name + ending
    const before = box.files.read(own)
    const otherKind = String(box.files.read(ending === '.pro' ? 'default.ins' : 'ask-first.pro'))
    // Valid JSON with only the beginnings of an installation or a program, so a check of the
    // outermost key alone would let them through.
    const halves = ['{"safety":{"jointLimits":{}}}', '{"VuroProgram":{"Nodes":[{}]}}']
    for (const damaged of ['', 'null', '[]', otherKind, ...halves])
      expect(await session().upload(new File([damaged], own)), damaged).toBe(false)

    // One added line break makes the content differ from the file of that name, so the upload is
    // stored beside it, for example as 'ask-first1'.
    expect(await session().upload(fileLike(own, own, (text) => `${text}\n`))).toBe(true)
    expect(session().file.name).toBe(`${name}1`)
    expect(box.files.read(own)).toEqual(before)
  },
)

// The first reply gives the name and its suffix apart, and 'a.pro' becomes 'a.pro.pro'. The second
// has no suffix, so the full path supplies both parts: 'a.pro.ins' in 'D:/cells/'.
test.each([
  ['PROGRAM', { fileSuffix: '.pro', relativePath: 'cells' }, { name: 'a.pro.pro', path: 'cells' }],
  ['INSTALLATION', { relativePath: '/' }, { name: 'a.pro.ins', path: 'D:/cells/' }],
] as const)(
  'a file of this device is opened where the box has put it: %s',
  async (type, more, place) => {
    const told = { fileName: 'a.pro', filePath: 'D:\\cells\\a.pro.ins', ...more }
    vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: told }))
    expect(await placeInBox(new File([], 'a'), type)).toEqual(place)
  },
)

test('an installation with other safety settings waits until the arm is off, and so do the unsaved marks', async () => {
  // Puts a further number at the front of the limits, which is enough to make the safety settings
  // differ from those of the box.
  const slower = (text: string) => text.replace('"normalMax": [', '"normalMax": [ 1e-9, ')
  const file = fileLike('/default.ins', 'cell.new.ins', slower)
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/installationDataIsChange', true)

  // Not awaited, since the upload waits for the answer. Cancelling must keep the unsaved mark, as
  // the old installation stays open.
  const kept = installation.upload(file)
  expect(await answer('cancel')).toContain('the robot will be powered off')
  expect(await kept).toBe(false)
  expect(installation.isUnsaved).toBe(true)
  expect(powerOffAndWait).not.toHaveBeenCalled()

  const opened = installation.upload(file)
  // The same file, now accepted: the power is cut, and the mark goes only with the installation it
  // belonged to.
  await answer('go')
  expect(await opened).toBe(true)
  expect(powerOffAndWait).toHaveBeenCalled()
  expect(installation).toMatchObject({ isUnsaved: false, file: { name: 'cell.new' } })
})
