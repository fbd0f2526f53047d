/*
 * Pins the rules for file endings, parent folders and column sorting with literal cases, so
 * neither a box nor a screen is needed.
 */
import { expect, test } from 'vitest'
import type { FileListEntry } from '@/shared/wire/files'
import { cutEnding, endingOf, folderAbove } from '@/shared/formats/file-names'
import { sortFiles, type Column } from './sort'

test('only the ending of its kind leaves a name', () => {
  // The ending given is compared whole and with its case, and is cut once at most, so the dot in
  // "cell.v2" survives.
  expect(cutEnding('cell.v2', '.pro')).toBe('cell.v2')
  expect(cutEnding('cell.v2.pro', '.pro')).toBe('cell.v2')
  expect(cutEnding('cell.pro.pro', '.pro')).toBe('cell.pro')
  expect(cutEnding('cell.PRO', '.pro')).toBe('cell.PRO')
  expect(cutEnding('notes.txt', '')).toBe('notes.txt')
  expect(endingOf('cell.v2.pro')).toBe('.pro')
  expect(endingOf('Makefile')).toBe('')
})

test('the folder above ends at the root', () => {
  expect(folderAbove('/a/b/c/')).toBe('/a/b/')
  expect(folderAbove('/a/')).toBe('/')
  expect(folderAbove('/')).toBe('/')
})

test('files are sorted by what a column means', () => {
  const file = (name: string, size: string, type = 'pro') =>
    ({ name, size, type, lastDate: '' }) as FileListEntry
  // Deliberately out of order under both columns tested.
  const files = [
    file('b', '1 TiB'),
    file('a', '2 KiB'),
    file('Z', '900 bytes'),
    file('folder', '4 KiB', 'Folder'),
    file('c', '1 GiB'),
    file('d', '1.5 MiB'),
  ]
  const sorted = (column: Column, isDescending = false) =>
    sortFiles(files, column, isDescending)
      .map(({ name }) => name)
      .join(' ')
  // The folder's own 4 KiB doesn't count, or it would land between "a" and "d".
  expect(sorted('size')).toBe('folder Z a d c b')
  expect(sorted('size', true)).toBe('b c d a Z folder')
  // Plain string comparison puts capitals before small letters, and by name a folder gets no
  // special place.
  expect(sorted('name')).toBe('Z a b c d folder')
})
