/*
 * Sorts a copy of the file list by one column, comparing sizes as numbers and the other columns as
 * plain strings.
 */
import type { FileListEntry } from '@/shared/wire/files'

export type Column = 'name' | 'size' | 'type' | 'lastDate'

const UNITS = ['bytes', 'KiB', 'MiB', 'GiB', 'TiB']

/** Folders come before the smallest file. */
function bytes({ type, size }: FileListEntry) {
  if (type === 'Folder') return -1
  const [number, unit] = size.split(' ')
  // "1.5 MiB" gives 1.5 * 1024 ** 2 = 1572864. An unknown unit counts as bytes, and a size without
  // a unit as 0.
  return unit ? Number(number) * 1024 ** Math.max(0, UNITS.indexOf(unit)) : 0
}

const isBefore = (column: Column, a: FileListEntry, b: FileListEntry) =>
  column === 'size' ? bytes(a) < bytes(b) : a[column] < b[column]

export function sortFiles(files: readonly FileListEntry[], column: Column, isDescending: boolean) {
  const order = isDescending ? -1 : 1
  const compare = (a: FileListEntry, b: FileListEntry) =>
    isBefore(column, a, b) ? -order : isBefore(column, b, a) ? order : 0
  return files.toSorted(compare)
}
