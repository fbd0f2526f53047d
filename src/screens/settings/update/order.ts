/*
 * Orders version numbers and the rows of packages in a table. Both comparers cut a text at its
 * first dash, compare the numbers before it, and turn to the rest on a tie. `sortPackages` wraps
 * the row comparer for a table.
 */
import type { Sort } from '@/kit/controls/table'
import { compareVersion } from '@/shared/versions/versions'
import type { UpdatePackage } from '@/shared/wire/update'

/**
 * Later dashes stay in the second part, which is empty for a text without a dash.
 */
function splitAtDash(text: string) {
  const [before, ...rest] = text.split('-')
  return [before, rest.join('-')]
}

const STAGES = ['alpha', 'rc']

/** Of one core version alpha comes before rc, and the release last. */
export function compareVersions(a: string, b: string) {
  // A release, as "0.10.0", gets an empty stage and the number 0.
  const [left, right] = [a, b].map((version) => {
    const [core, preRelease] = splitAtDash(version)
    const [stage, number] = preRelease.split('.')
    return { core, stage, number: Number(number) || 0 }
  })
  const byCore = compareVersion(left.core, right.core)
  if (byCore) return byCore
  if (left.stage === right.stage) return left.number - right.number
  if (!left.stage || !right.stage) return left.stage ? -1 : 1
  // Two different stages count as equal if one isn't in `STAGES`.
  const [first, second] = [STAGES.indexOf(left.stage), STAGES.indexOf(right.stage)]
  return first < 0 || second < 0 ? 0 : first - second
}

/** What is no number decides nothing. */
const difference = (a = '', b = '') => parseInt(a, 10) - parseInt(b, 10) || 0
/**
 * "0.28-rc.2+b.run" gives "2".
 */
const beforePlus = (name: string) => /\.([^.]*)\+/.exec(name)?.[1] ?? ''

type Row = Pick<UpdatePackage, 'name' | 'fileType'>

export function sortByVersion(a: Row, b: Row) {
  const [[headA, tailA], [headB, tailB]] = [splitAtDash(a.name), splitAtDash(b.name)]
  const [left, right] = [headA.split('.'), headB.split('.')]
  // "0.28" meets "0.28.1" as "0.28.0".
  if (left.length !== right.length) (left.length < right.length ? left : right).push('0')
  const first = left.map((part, place) => difference(part, right[place])).find(Boolean)
  if (first || a.fileType === 'Firmware' || !tailA || !tailB) return first ?? 0
  // "rc.11+b.run" gives "11+b", read as 11, so it follows rc.2.
  return (
    difference(tailA.split('.')[1], tailB.split('.')[1]) ||
    beforePlus(a.name).localeCompare(beforePlus(b.name))
  )
}

/**
 * Sorts a copy, so the rows handed in keep their order.
 */
export const sortPackages: Sort<UpdatePackage> = (rows, _key, isDescending) =>
  isDescending ? [...rows].sort(sortByVersion).reverse() : [...rows].sort(sortByVersion)
