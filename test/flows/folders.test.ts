import { afterEach, beforeEach, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { useFolders } from '@/files/folders'
import { remove, rename } from '@/files/operations'
import { program } from '@/program/session'
import { pause } from '@/shared/waiting/pause'
import { dispatch } from '@/store'
import { answer, isAsked, leave } from '@test/helpers/operator'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box
let folders: ReturnType<typeof useFolders>

beforeEach(async () => {
  box = await startBox({ address })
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
const entry = (name: string) => folders.list.value.fileList.find((file) => file.name === name)!

test('one goes into folders, up, back and on again', async () => {
  expect(folders.canGo.value).toEqual({ back: false, next: false, up: false })
  for (const name of ['a', 'b', 'c']) await folders.open(name)
  expect(location()).toBe('/a/b/c/')
  await folders.up()
  expect(location()).toBe('/a/b/')
  for (let step = 0; step < 4; step++) await folders.back()
  expect(location()).toBe('/')
  expect(folders.canGo.value).toEqual({ back: false, next: true, up: false })
  await folders.open('d') // takes the place of the next step only
  await folders.next()
  expect(location()).toBe('/a/b/')
})

test('of two lists the one that was asked for last is shown', async () => {
  box.faults.calls['/api/file/file-list'] = { delay: 500 }
  const slow = folders.open('a')
  await pause(200) // it has reached the box
  delete box.faults.calls['/api/file/file-list']
  await folders.open('d')
  await slow
  expect(location()).toBe('/d/')
})

test('a folder that is gone leads to the start, once', async () => {
  await folders.open('d')
  box.files.delete('/d')
  await folders.refresh()
  expect(await answer('ok')).toBe('file does not exist')
  expect(location()).toBe('/')
  expect(folders.canGo.value.back).toBe(false)

  const refuse = { code: 6001, message: '' }
  box.faults.calls['/api/file/file-list'] = { refuse }
  await folders.refresh()
  await answer('ok')
  expect(isAsked()).toBe(false)
})

test('the open program keeps its name when its file gets another one', async () => {
  await program().open({ name: 'pick-and-place.pro', path: '/' })
  const renamed = rename(entry('pick-and-place.pro'), '/')
  await answer('cell.v2')
  expect(await renamed).toBe(true)
  expect(box.files.exists('/cell.v2.pro')).toBe(true)
  expect(program().file.name).toBe('cell.v2')
})

test('a file that another one needs stays', async () => {
  box.files.write('/part.pro', '{}')
  box.files.write('/main.pro', '{"file":"/part.pro"}')
  await folders.refresh()
  expect(await remove([entry('part.pro')], '/', false)).toBe(false)
  expect(await answer('ok')).toContain('referenced in the main.pro.')

  const removed = remove([entry('main.pro')], '/', false)
  expect(await answer('ok')).toContain('delete this file   main.pro?')
  expect(await removed).toBe(true)
  await folders.refresh()
  expect(entry('part.pro')).toBeDefined()
  expect(entry('main.pro')).toBeUndefined()
})
