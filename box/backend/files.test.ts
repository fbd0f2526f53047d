/*
 * Tests `Files` and `Archives` on a real folder in the system's temporary place. Before each test
 * a new folder gets one file beside the root and a small tree inside it, and afterwards all of it
 * is removed, so no test sees what another wrote.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { unzipSync } from 'fflate'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { pause } from '@/shared/waiting/pause'
import { Archives } from './archives'
import { Files, join } from './files'

let outside: string
let files: Files

beforeEach(() => {
  outside = mkdtempSync(path.join(tmpdir(), 'files-'))
  // Lies beside the root, where a path that climbs one level too far would find it.
  writeFileSync(path.join(outside, 'secret'), 'hidden')
  files = new Files(path.join(outside, 'root'))
  files.makeFolder('/cell')
  // These are 30 bytes, which the listing test expects. The name has no leading slash, which
  // `referencesTo` must find as well.
  files.write('/cell/a.pro', '{"installation":"default.ins"}')
  files.write('/default.ins', '{}')
})
afterEach(() => rmSync(outside, { recursive: true }))

test('no path leads out of the root', () => {
  const ways = [
    '../secret',
    '/../secret',
    'cell/../../secret',
    '..\\secret',
    'cell\\..\\..\\secret',
  ]
  // Each way resolves to "/secret" inside the root. Nothing is there until the write, and the
  // delete restores that for the next way.
  for (const way of ways) {
    expect(files.exists(way), way).toBe(false)
    files.write(way, 'inside')
    expect(files.read('/secret').toString(), way).toBe('inside')
    files.delete('/secret')
  }
  expect(() => files.delete(join('/', '..'))).toThrow('top folder')
})

test('a folder lists its own kind, its place and the way up', () => {
  const { fileList, location, parentDir } = files.list('/', 'PROGRAM')
  // "/default.ins" is missing because its ending isn't that of a program, while folders stay in
  // any listing.
  expect(fileList.map(({ name, type }) => [name, type])).toEqual([['cell', 'Folder']])
  expect([location, parentDir]).toEqual(['/', null])
  expect(files.list('/cell/', 'ALL')).toMatchObject({
    location: '/cell/',
    parentDir: '/',
    fileList: [{ name: 'a.pro', path: '/cell/a.pro', size: '30 bytes' }],
  })
  expect(() => files.list('/gone', 'ALL')).toThrow(expect.objectContaining({ code: 6001 }))
})

test('what a program names is referenced; a taken name is refused, and one that is not there', () => {
  expect(files.referencesTo('/default.ins')).toEqual(['/cell/a.pro'])
  expect(() => files.move('/cell/a.pro', '/default.ins')).toThrow('already used')
  // The target is free here, so the refusal comes from the missing source.
  expect(() => files.move('/gone', '/here')).toThrow('/gone does not exist')
  expect(() => files.readRecord('/gone.pro')).toThrow('/gone.pro does not exist')
})

test('an archive is ready at 100 % and opens', async () => {
  const archives = new Archives()
  const name = archives.begin('files', { 'cell/a.pro': files.read('/cell/a.pro') })
  // Relies on less than 1500 ms having passed since `begin`; the loop below then waits out the
  // rest.
  expect(() => archives.take(name)).toThrow('not ready')
  while (archives.percent(name) < 100) await pause(50)
  const content = unzipSync(archives.take(name))
  expect(Buffer.from(content['cell/a.pro'])).toEqual(files.read('/cell/a.pro'))
  expect(archives.percent('other')).toBe(-1)
})
