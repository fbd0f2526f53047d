/*
 * Writes file sizes as text and sorts packages by size or by the version in their name.
 */
import type { Sort } from '@/kit/controls/table'
import { compareVersion } from '@/shared/versions/versions'
import { readPackageName, type AppStorePackage } from '@/shared/wire/app-store'

const UNITS = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']

export function sizeText(bytes: number) {
  // Below one byte no unit fits and the search gives -1, which becomes 0: "0 Bytes". 1536 gives
  // power 1, thus "1.5 KB".
  const power = Math.max(
    0,
    UNITS.findLastIndex((_, power) => 1024 ** power <= bytes),
  )
  return `${Number((bytes / 1024 ** power).toFixed(2))} ${UNITS[power]}`
}

type Order = (a: AppStorePackage, b: AppStorePackage) => number
const bySize: Order = (a, b) => a.fileSize - b.fileSize
const byVersion: Order = (a, b) => {
  const [first, second] = [a, b].map(({ appName }) => readPackageName(appName)?.version)
  // A name without a version ties with any other.
  return first && second ? compareVersion(first, second) : 0
}

/** The names are ordered by the versions in them. */
export const sortPackages: Sort<AppStorePackage> = (rows, key, isDescending) => {
  const order = key === 'fileSize' ? bySize : byVersion
  // Swapping the arguments, unlike reversing the result, leaves ties in their given order.
  return rows.toSorted((a, b) => (isDescending ? order(b, a) : order(a, b)))
}
