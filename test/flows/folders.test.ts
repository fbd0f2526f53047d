/*
 * Walks through folders, renames and deletes files, and checks what this does to an open program
 * or installation. The folder view keeps a list and a history, and the helpers find their files in
 * that list, so they go to the folder before acting. The box can also be changed directly through
 * box.files, which the view learns of only when it asks again. The group in the middle runs its
 * tests for three kinds of open file.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { useFolders } from '@/files/folders'
import { makeFolder, remove, rename } from '@/files/operations'
import { currentInstallation } from '@/link/installation/current'
import { installation } from '@/program/installation'
import { program } from '@/program/session'
import { endingOf } from '@/shared/formats/file-names'
import { dispatch } from '@/store'
import { answer, answerDelete, enterName, isAsked, leave } from '@test/helpers/operator'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box
let folders: ReturnType<typeof useFolders>

beforeEach(async () => {
  box = await startBox({ address })
  // Parents come before the folders inside them.
  for (const folder of ['/a', '/a/b', '/a/b/c', '/d']) box.files.makeFolder(folder)
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
  folders = useFolders(() => 'PROGRAM')
  await folders.start()
})
afterEach(() => {
  leave()
  box.stop()
})
const location = () => folders.list.value.location
/**
 * Sees only the list that is shown, so go or refresh has to come first. The result is undefined
 * when the name isn't there, despite the assertion, and the last test relies on that.
 */
const entry = (name: string) => folders.list.value.fileList.find((file) => file.name === name)!

test('one goes into folders, up, back and on again', async () => {
  expect(folders.canGo.value).toEqual({ back: false, next: false, up: false })
  for (const name of ['a', 'b', 'c']) await folders.open(name)
  expect(location()).toBe('/a/b/c/')
  await folders.up()
  expect(location()).toBe('/a/b/')
  // Going up adds a step of its own, so the history is /, /a/, /a/b/, /a/b/c/, /a/b/ and four
  // steps back reach the start.
  for (let step = 0; step < 4; step++) await folders.back()
  expect(location()).toBe('/')
  expect(folders.canGo.value).toEqual({ back: false, next: true, up: false })
  // Opening d at the start replaces /a/, the step after it, and keeps the rest. The history is now
  // /, /d/, /a/b/, and so on, which is why next leads to /a/b/.
  await folders.open('d') // takes the place of the next step only
  await folders.next()
  expect(location()).toBe('/a/b/')
})

test('of two lists the one that was asked for last is shown', async () => {
  box.faults.calls['/api/file/file-list'] = { delay: 500 }
  const arrival = vi.spyOn(box.faults, 'waitOf')
  const slow = folders.open('a')
  // The delay may be removed only after the first request has met it; otherwise both lists would
  // come quickly and the order wouldn't be tested.
  await expect.poll(() => arrival).toHaveBeenCalled()
  delete box.faults.calls['/api/file/file-list']
  await folders.open('d')
  await slow
  expect(location()).toBe('/d/')
})

test('a folder that is gone leads to the start, once', async () => {
  await folders.open('d')
  // Deleted behind the view's back, so that the refresh is what finds the folder gone.
  box.files.delete('/d')
  await folders.refresh()
  expect(await answer('ok')).toBe('file does not exist')
  expect(location()).toBe('/')
  expect(folders.canGo.value.back).toBe(false)

  // Now the start itself is refused. One message is shown, and falling back to the start must not
  // bring up a second one.
  const refuse = { code: 6001, message: '' }
  box.faults.calls['/api/file/file-list'] = { refuse }
  await folders.refresh()
  await answer('ok')
  expect(isAsked()).toBe(false)
})

/**
 * The old name carries its ending, as the list shows it, while the new one is typed without.
 */
async function renameTo(name: string, folder: string, old: string) {
  await folders.go({ type: 'ALL', location: folder })
  const renamed = rename(entry(old), folder)
  await enterName(name)
  return renamed
}
async function deleteIn(folder: string, name: string) {
  await folders.go({ type: 'ALL', location: folder })
  const removed = remove([entry(name)], folder, true)
  await answerDelete()
  return removed
}

// The session is given as a function in each row, so that the tests can call session() alike for
// programs and for the installation.
describe.each([
  ['a tree', '1.42.0', program, 'pick-and-place.pro'],
  ['a document', '1.15.8', program, 'pick-and-place.pro'],
  ['an installation', '1.42.0', () => installation, 'default.ins'],
])('%s that is open', (_what, version, session, original) => {
  const ending = endingOf(original)
  // Adds the ending itself, so folders have to be asked for through box.files.exists.
  const exists = (path: string) => box.files.exists(path + ending)
  const copyTo = (path: string) => box.files.writeWithFolders(path, box.files.read(`/${original}`))
  beforeEach(async () => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    // Two files of the same name in different folders: the one in /a/b/ gets opened, the one in
    // /d/ is the namesake.
    for (const folder of ['/a/b', '/d']) copyTo(`${folder}/cell${ending}`)
    await session().open({ name: `cell${ending}`, path: '/a/b/' })
  })

  test('follows its own file and the folders around it, and no namesake', async () => {
    await renameTo('other', '/d/', `cell${ending}`)
    expect(session().file.name).toBe('cell')

    await renameTo('cell.v2', '/a/b/', `cell${ending}`)
    // Renaming the folder a at the top moves the open file to /line/b/cell.v2.
    await renameTo('line', '/', 'a')
    expect(session().file.name).toBe('cell.v2')
    // The file gets other content first, so a changed content proves that the save went to the new
    // path. The last check shows that it left nothing at the top and didn't bring /a back.
    box.files.write(`/line/b/cell.v2${ending}`, 'old')
    expect(await session().save()).toBe(true)
    expect(String(box.files.read(`/line/b/cell.v2${ending}`))).not.toBe('old')
    expect([exists('/cell.v2'), box.files.exists('/a')]).toEqual([false, false])
  })

  test('is unsaved once its file is deleted, and its name stays its own', async () => {
    await deleteIn('/d/', `cell${ending}`)
    expect(session().isUnsaved).toBe(false)
    await deleteIn('/a/b/', `cell${ending}`)
    expect(session().isUnsaved).toBe(true)

    // The file cell is deleted but still open, so its name stays taken: giving it to another file
    // is refused with code 5105.
    copyTo(`/a/b/third${ending}`)
    await expect(renameTo('cell', '/a/b/', `third${ending}`)).rejects.toMatchObject({
      reply: { code: 5105 },
    })
    await answer('ok')

    expect(await session().save()).toBe(true)
    // Deleting a folder further up counts like deleting the file, and the next save makes the
    // folders again.
    await deleteIn('/', 'a')
    expect(session().isUnsaved).toBe(true)
    expect([await session().save(), exists('/a/b/cell')]).toEqual([true, true])
  })
})

test('the installation keeps its name when a program of another one is opened', async () => {
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
  await installation.save({ name: 'cell', path: '/d/' })
  await program().open({ name: 'ask-first.pro', path: '/' })
  expect(installation.file.name).toBe('cell')

  // The page now holds the name 'default' while the installation was saved as 'cell', and a save
  // under these conditions is refused.
  dispatch('data/cacheinstallationName', 'default') // a page that is mistaken replaces nothing
  expect(await installation.save()).toBe(false)
})

test('the installation stays the same one when its file gets another name', async () => {
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  const before = currentInstallation.value
  await installation.save({ name: 'cell', path: '/d/' })
  await renameTo('line', '/d/', 'cell.ins')
  expect([installation.file.name, currentInstallation.value]).toEqual(['line', before])
  // Without this check, two undefined values would pass as the same installation.
  expect(before).toBeDefined()
  // The store outlives the test, so the connection mark is taken back.
  dispatch('ipConnect/backendWsRes', false)
})

test.each([
  ['already used', 'd'],
  ['not allowed', 'a/new'],
  ['not allowed', '..'],
  ['too long', 'x'.repeat(300)],
])('the name of a new folder is refused as %s', async (reason, name) => {
  // Not awaited, because a refused name keeps the question open and makeFolder doesn't end here.
  void makeFolder('/')
  await expect(enterName(name)).rejects.toThrow(reason)
  await answer('ok') // the refusal was told
  expect(isAsked()).toBe(true) // another name can be typed
})

test('a file that another one needs stays', async () => {
  // The need is found in the content: main.pro names the path of part.pro.
  box.files.write('/part.pro', '{}')
  box.files.write('/main.pro', '{"file":"/part.pro"}')
  await folders.refresh()
  expect(await remove([entry('part.pro')], '/', false)).toBe(false)
  expect(await answer('ok')).toContain('referenced in the main.pro.')

  const removed = remove([entry('main.pro')], '/', false)
  expect(await answerDelete()).toContain('delete this file   main.pro?')
  expect(await removed).toBe(true)
  await folders.refresh()
  // Deleting the file that refers to another must leave that other one in place.
  expect(entry('part.pro')).toBeDefined()
  expect(entry('main.pro')).toBeUndefined()
})
