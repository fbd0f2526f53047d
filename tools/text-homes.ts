import { ROOMS } from './room-rules.ts'
import type { RowFiles } from './text-columns.ts'
import { COMMON_FILE } from './text-packs.ts'

/** A row that stands where not all of its users may take it, or in more than one file. */
export interface Misplaced {
  key: string
  why: string
  /** The files that hold it. */
  from: string[]
  to: string
}

const placeOf = (file: string) => ROOMS.indexOf(file.split('/')[2])
const ownerOf = (file: string) => /^\/src\/((?:screens|plugins)\/[^/]+|[^/]+)/.exec(file)![1]

/** A room may use its own rows and those of the rooms before it; a screen's rows are that screen's alone. */
const mayUse = (user: string, home: string) =>
  ownerOf(user) === ownerOf(home) || (placeOf(home) < placeOf(user) && !home.includes('/screens/'))

/** Keys written in a call of `t`, or as the caption of an entry in a table. */
function keysIn(source: string) {
  const calls = source.matchAll(
    /(?:\bt\(\s*(?:[^'"()]*\?\s*)?|\b(?:label|title|caption): )(?:'((?:[^'\\\n]|\\.)*)'|"([^"\n]*)")(?:\s*: '([^'\n]*)')?/g,
  )
  return [...calls].flatMap(([, ...keys]) =>
    keys.filter(Boolean).map((key) => key.replaceAll("\\'", "'")),
  )
}

export function misplaced(files: RowFiles, sources: Record<string, string>): Misplaced[] {
  const users = new Map<string, string[]>()
  const homes = new Map<string, string[]>()
  const note = (map: typeof users, key: string, file: string) =>
    map.set(key, [...(map.get(key) ?? []), file])
  for (const file in sources) for (const key of keysIn(sources[file])) note(users, key, file)
  for (const file in files) for (const key in files[file]) note(homes, key, file)

  return [...homes].flatMap(([key, from]) => {
    from.sort((a, b) => placeOf(a) - placeOf(b) || +(a === COMMON_FILE) - +(b === COMMON_FILE))
    const [first, ...others] = from
    const stranger = [...others, ...(users.get(key) ?? [])].find((user) => !mayUse(user, first))
    if (!stranger && !others.length) return []
    const why = others.length
      ? `stands in ${from.join(' and ')}`
      : `stands in ${first}, but ${stranger} uses it too`
    return [{ key, why, from, to: stranger ? COMMON_FILE : first }]
  })
}
