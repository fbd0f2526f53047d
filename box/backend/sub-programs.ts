import { copiesOf, stepsOf, subProgramsOf, unfitness } from '@/nodes/sub-program/body'
import subProgram from '@/nodes/sub-program/kind'
import { Draft } from '@/program/model/draft'
import { isSame } from '@/program/model/fields'
import { keyOf, NAMED, type NamedSort, type Reference } from '@/program/model/named'
import { childrenOf, everyNode } from '@/program/model/outline'
import { keysUsedBy, renamed, thingsOf, usesOf } from '@/program/model/references'
import { areSameNodes } from '@/program/model/same-nodes'
import { mainOf } from '@/program/model/start-point'
import { valuesOf } from '@/program/model/values'
import { nextFreeName } from '@/shared/formats/names'
import { newDocument, type ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'
import { join } from './files'
import type { ProgramContent } from './open-program'

// Steps on their way between a program file and a sub-program.

interface Steps {
  nodes: readonly ProgramNode[]
  waypoints: Record<string, Waypoint>
}

/** Two of one name would send the arm to the wrong place. Variables and timers are shared: they pass values. */
const NEVER_SHARED: NamedSort[] = ['waypoint', 'loop', 'pallet', 'referencePoint']

/** The steps with free names for those that are taken, and with the waypoints that they use. */
function keptApart({ nodes, waypoints }: Steps, isTaken: (thing: Reference<NamedSort>) => boolean) {
  const all = new Map(Object.entries(waypoints))
  const taught = () =>
    everyNode(nodes)
      .flatMap(usesOf)
      .filter(({ sort, name }) => sort === 'waypoint' && all.has(name))
      .map(({ name }) => ({ sort: 'waypoint' as const, name }))
  const things = [
    ...new Map([...thingsOf(nodes), ...taught()].map((one) => [keyOf(one), one])).values(),
  ]
  const names = [...things.map(({ name }) => name), ...all.keys()]
  for (const { sort, name: from } of things) {
    if (!NEVER_SHARED.includes(sort) || !isTaken({ sort, name: from })) continue
    do names.push(nextFreeName(names, from.replace(/_\d+$/, '') || NAMED[sort].stem))
    while (isTaken({ sort, name: names.at(-1)! }))
    const to = names.at(-1)!
    nodes = renamed(nodes, { sort, from, to })
    if (sort === 'waypoint' && all.has(from)) all.set(to, { ...all.get(from)!, name: to })
  }
  return {
    nodes,
    waypoints: Object.fromEntries(taught().map(({ name }) => [name, all.get(name)!])),
  }
}

const stepsIn = ({ VuroProgram, waypoints }: ProgramContent): Steps => ({
  nodes: stepsOf(VuroProgram.Nodes),
  waypoints,
})

const withNodes = (content: ProgramContent, Nodes: ProgramNode[]) => ({
  ...content,
  VuroProgram: { ...content.VuroProgram, Nodes },
})

const withSteps = (
  nodes: readonly ProgramNode[],
  parent: ProgramNode,
  children: readonly ProgramNode[],
) => nodes.map((node) => (node.id === parent.id ? { ...node, children: [...children] } : node))

/**
 * The open program gets what a file's steps name. Gives the file with the names that they have there. `freed`: what
 * only the steps name whose place they take. They may have that, and its waypoints are still to be taught anew.
 */
export function takeIn(
  { named }: Box,
  content: ProgramContent,
  freed: ReadonlySet<string> = new Set(),
): ProgramContent {
  const { Nodes } = content.VuroProgram
  const { nodes, waypoints } = keptApart(
    stepsIn(content),
    ({ sort, name }) => named.has(sort, name) && !freed.has(keyOf({ sort, name })),
  )
  named.takeFrom(nodes, waypoints)
  const used = keysUsedBy(nodes)
  for (const { sort, name } of [...thingsOf(Nodes), ...content.variables]) {
    if (used.has(keyOf({ sort, name }))) named.restore(sort, name)
  }
  return withNodes(content, withSteps(Nodes, mainOf(Nodes)!, nodes))
}

/** A program that does nothing but these steps. */
export function programOfSteps({ tree }: Box, steps: readonly ProgramNode[]) {
  const draft = new Draft([], '', tree.world)
  const Nodes = [draft.make('InitVariables'), draft.make('Program', {}, copiesOf(steps))]
  return { VuroProgram: { ...newDocument().VuroProgram, Nodes } }
}

/** The sub-programs with "Keep Sync", each with its file. */
const keptInSync = (nodes: readonly ProgramNode[], mainFile: string) =>
  subProgramsOf(nodes).flatMap((node) => {
    const { keepUpdate, filePath } = valuesOf(node, subProgram)
    const file = join(filePath)
    return keepUpdate && filePath && file !== mainFile ? [{ node, file }] : []
  })

/** Nothing when it is gone or damaged. */
function readWhole({ openProgram }: Box, file: string) {
  try {
    return openProgram.read(file)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
  }
}

/** Nothing also when it has become a program that can't be a sub-program. */
function readFit(box: Box, file: string) {
  const content = readWhole(box, file)
  if (content && !unfitness(content.VuroProgram.Nodes)) return content
  box.log.add('WARNING', 'Not kept in sync: {}', [file])
}

const ownedKeys = (nodes: readonly ProgramNode[]) => new Set(thingsOf(nodes).map(keyOf))

const isSamePoint = (name: string, one: ProgramContent, other: ProgramContent) =>
  Object.hasOwn(one.waypoints, name) && isSame(one.waypoints[name], other.waypoints[name])

/** Since the program was last loaded or saved. */
function isUnchanged(node: ProgramNode, saved: ProgramContent, before: ProgramContent) {
  const old = before.VuroProgram.Nodes.filter(({ id }) => id === node.id)
  const points = everyNode([node])
    .flatMap(usesOf)
    .filter(({ sort }) => sort === 'waypoint')
  return (
    areSameNodes([node], old) &&
    points.every(({ name }) => isSame(before.waypoints[name], saved.waypoints[name]))
  )
}

/** A program as it is opened: its sub-programs follow their files. */
export function withSyncedSubPrograms(box: Box, file: string, content: ProgramContent) {
  for (const { node, file: own } of keptInSync(content.VuroProgram.Nodes, file)) {
    const source = readFit(box, own)
    if (!source) continue
    const { Nodes } = content.VuroProgram
    const rest = withSteps(Nodes, node, [])
    const taken = keysUsedBy(rest)
    const [ofRest, ofSteps] = [rest, childrenOf(node)].map(ownedKeys)
    // What the rest only reads, or shares at the same pose, keeps its name: else it would lose sight of it.
    const staysLinked = ({ sort, name }: Reference) =>
      (ofSteps.has(keyOf({ sort, name })) && !ofRest.has(keyOf({ sort, name }))) ||
      (sort === 'waypoint' && isSamePoint(name, content, source))
    const { nodes, waypoints } = keptApart(
      stepsIn(source),
      (thing) => taken.has(keyOf(thing)) && !staysLinked(thing),
    )
    const used = keysUsedBy(nodes)
    const others = Object.entries(content.waypoints).filter(([name]) =>
      taken.has(keyOf({ sort: 'waypoint', name })),
    )
    content = {
      ...withNodes(content, withSteps(Nodes, node, copiesOf(nodes))),
      waypoints: { ...Object.fromEntries(others), ...waypoints },
      variables: [
        ...content.variables,
        ...source.variables.filter((thing) => used.has(keyOf(thing))),
      ],
    }
  }
  return content
}

/** The files that follow the sub-programs of a saved program. What else they hold stays, and so does one with nothing to follow: it may be newer. */
export function syncedFiles(box: Box, file: string, saved: ProgramContent, isDocument: boolean) {
  const synced = keptInSync(saved.VuroProgram.Nodes, file)
  // While a page held the document, the box may have opened a newer version of it, or another program.
  const replaced = isDocument && synced.length ? readWhole(box, file) : undefined
  const before = [box.openProgram.content, replaced]
  return synced.flatMap(({ node, file: own }) => {
    const isThere = box.files.exists(own)
    if (isThere && before.some((one) => one && isUnchanged(node, saved, one))) return []
    const old = isThere
      ? readFit(box, own)
      : { ...programOfSteps(box, []), waypoints: {}, variables: [] }
    if (!old) return []
    const { Nodes } = old.VuroProgram
    const main = mainOf(Nodes)!
    const taken = keysUsedBy(withSteps(Nodes, main, []))
    const { nodes, waypoints } = keptApart(
      { nodes: childrenOf(node), waypoints: saved.waypoints },
      ({ sort, name }) =>
        taken.has(keyOf({ sort, name })) &&
        !(sort === 'waypoint' && isSame(old.waypoints[name], saved.waypoints[name])),
    )
    const used = keysUsedBy(nodes)
    const content: ProgramContent = {
      ...withNodes(old, withSteps(Nodes, main, copiesOf(nodes))),
      waypoints: { ...old.waypoints, ...waypoints },
      variables: [
        ...old.variables.filter((thing) => !used.has(keyOf(thing))),
        ...saved.variables.filter((thing) => used.has(keyOf(thing))),
      ],
    }
    return [{ file: own, content }]
  })
}
