/*
 * Finds the box's subjects by walking a folder, then joins what they contribute into single
 * tables: the installation, the factory files and the services behind the doors. The subjects are
 * loaded first, and the other functions work on that list. Nearly all joining goes through merge,
 * which refuses a key given twice, so no subject can silently replace another's share.
 */
import { existsSync, readdirSync } from 'node:fs'
import type { RobotProxy } from '@/shared/wire/robot'
import type { Box, LastingBox } from './box'
import type { RouteTable } from './doors/http'
import type {
  InstallationData,
  PortTable,
  SdkCalls,
  Subject,
  Switches,
  TopicSources,
} from './subject'

const FOLDER = new URL('./subjects/', import.meta.url)

/** Each file is a subject, and each folder with an `index.ts`. Other folders hold several. */
const subjectFiles = (path: string): string[] =>
  readdirSync(new URL(path, FOLDER), { withFileTypes: true }).flatMap((entry) => {
    const name = path + entry.name
    // Skips tests: `a.ts` counts, `a.test.ts` does not.
    if (!entry.isDirectory()) return /(?<!\.test)\.ts$/.test(name) ? [name] : []
    const index = `${name}/index.ts`
    // An index stands for its whole folder, so the files beside it are not loaded as subjects
    // themselves.
    return existsSync(new URL(index, FOLDER)) ? [index] : subjectFiles(`${name}/`)
  })

/** No list names them. */
export async function findSubjects() {
  const subjects: Subject[] = []
  // Sorted, so that the order of the subjects doesn't depend on how the file system lists them.
  for (const name of subjectFiles('').sort()) {
    const file: { default?: Subject } = await import(new URL(name, FOLDER).href)
    if (!file.default) throw new Error(`subjects/${name} exports no subject`)
    subjects.push(file.default)
  }
  return subjects
}

/** Makes one record of the shares. In the error about a key given twice, `what` is its kind. */
export function merge<Whole>(what: string, shares: (Partial<Whole> | undefined)[]) {
  const whole: Record<string, unknown> = {}
  for (const [key, value] of shares.flatMap((share) => Object.entries(share ?? {}))) {
    // Looks at own keys only, so a key such as `toString` isn't taken as already given.
    if (Object.hasOwn(whole, key)) throw new Error(`The ${what} "${key}" is given twice`)
    whole[key] = value
  }
  return whole as Whole
}

export function factoryInstallation(subjects: Subject[]) {
  // Joined on its own first, since several subjects may each give some safety settings. The result
  // then enters the installation as one part, under a key that no subject's installation may also
  // use.
  const safety = merge<InstallationData['safety']>(
    'safety setting',
    subjects.map((one) => one.safety),
  )
  return merge<InstallationData>('part of the installation', [
    ...subjects.map((one) => one.installation),
    { safety },
  ])
}

/** The files of a fresh box, by their paths. */
export const factoryFiles = ({ subjects, factory, options }: LastingBox) =>
  merge<Record<string, string | Uint8Array>>('file', [
    ...subjects.map((one) => one.files?.(options)),
    { [factory.settings.installation]: JSON.stringify(factory.installation, null, 2) },
  ])

export function addFactoryFiles(box: LastingBox) {
  for (const [file, content] of Object.entries(factoryFiles(box)))
    box.files.writeWithFolders(file, content)
}

/** What the doors offer. What these tables lack can't be called. */
export interface Services {
  routes: RouteTable
  ports: PortTable
  sdk: RobotProxy
  topics: TopicSources
  switches: Switches
}

export const gatherServices = (subjects: Subject[], box: Box): Services => ({
  routes: merge<RouteTable>(
    'route',
    subjects.map((one) => trimmed(one.routes?.(box))),
  ),
  ports: merge<PortTable>(
    'port',
    subjects.map((one) => one.ports?.(box)),
  ),
  sdk: mergeSdk(subjects.map((one) => one.sdk?.(box))),
  topics: merge<TopicSources>(
    'topic',
    subjects.map((one) => one.topics?.(box)),
  ),
  switches: merge<Switches>(
    'switch',
    subjects.map((one) => one.switches?.(box)),
  ),
})

/** Addresses lose the blank at the end of one path. */
const trimmed = (routes: object = {}): RouteTable =>
  Object.fromEntries(Object.entries(routes).map(([name, route]) => [name.trim(), route]))

/**
 * A share's function is a complete call, which one subject alone may give. Any other value is a
 * part of an answer, and several subjects may add to it: `{ getA: { x } }` and `{ getA: { y } }`
 * become one getA that returns both x and y.
 */
function mergeSdk(shares: (SdkCalls | undefined)[]) {
  const entries = shares.flatMap((share) => Object.entries<object>(share ?? {}))
  const calls = entries.filter(([, value]) => typeof value === 'function')
  const parts = entries.filter(([, value]) => typeof value !== 'function')
  // The set leaves one getter for each name; a second would make the last merge throw.
  const getters = [...new Set(parts.map(([name]) => name))].map((getter) => {
    const own = parts.filter(([name]) => name === getter).map(([, part]) => part)
    const whole = merge<object>(`call of ${getter}`, own)
    return { [getter]: () => whole }
  })
  // Also throws when one subject gives a function and another a part under the same name.
  return merge<RobotProxy>('SDK call', [
    ...calls.map(([name, call]) => ({ [name]: call })),
    ...getters,
  ])
}
