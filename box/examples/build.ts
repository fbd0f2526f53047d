/*
 * Turns short nested plans into complete program files. The helpers return plain `Plan` data, and
 * nothing is made until `programOf` walks it: that creates the nodes in a draft, gathers the
 * waypoints they carry, names what is still unnamed, then judges the nodes and adds the view
 * fields. `filesOf` does this for a table of paths and writes each result as JSON. Nodes refer to
 * waypoints by name, so a plan must also carry the points it teaches.
 */
import { basename, dirname } from 'node:path/posix'
import { Draft } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { judged } from '@/program/model/judge'
import { kindNamed } from '@/program/model/kinds'
import { withViewFields } from '@/program/model/looks'
import { NAMED } from '@/program/model/named'
import { thingsOf } from '@/program/model/references'
import { START_IGNORE } from '@/program/model/start-point'
import { fieldOf } from '@/program/model/values'
import type { World } from '@/program/model/world'
import { nextFreeName } from '@/shared/formats/names'
import { inverseKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { nameToken, tokensOf } from '@/shared/program/expression'
import { newDocument, type ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import type { ProgramContent } from '../backend/open-program'
import { withFreshCopies } from '../backend/tree/snapshot'
import { wordingOf } from '../backend/wording'
import { armConfiguration } from '../controller/arm-configuration'

/** A node that is yet to be made from the record of its kind. */
export interface Plan {
  type: string
  values: Values
  children?: Plan[]
  /** `disabled`, `isBreakPoint` */
  flags?: Partial<ProgramNode>
  /** What it was taught. */
  waypoints?: Waypoint[]
}

/** `type` is the document's word; values have the tree's names. */
export const node = (type: string, values: Values = {}, ...children: Plan[]): Plan => ({
  type,
  values,
  children: children.length ? children : undefined,
})

/** "$parts > 0 and @DI00": a variable and a signal. */
export const expr = (text: string) =>
  text.split(/([$@]\w+)/).flatMap((part, place) => {
    // Splitting by a captured group puts the names at odd places: "$parts > 0" gives "", "$parts",
    // " > 0". The even pieces are tokenized as plain text, and the odd ones lose their sign and
    // become name tokens.
    if (place % 2 === 0) return tokensOf(part)
    return nameToken(part.startsWith('$') ? 'Variable' : 'Io', part.slice(1))
  })

/** The tool points straight down. Lengths in m. */
export function point(
  name: string,
  x: number,
  y: number,
  z: number,
  tcpOffset = NO_OFFSET,
): Waypoint {
  const pose = [x, y, z, Math.PI, 0, 0]
  // The home joints are the reference, and the first solution is kept. The offset has to be the
  // one of the tool that the pose is meant for, since the joints are worked out with it.
  const [position] = inverseKinematics(armConfiguration.Geometry.q_home, pose, tcpOffset)
  return { name, position, pose, tcpOffset, hasDefined: true }
}

export const main = (...steps: Plan[]) => node('Program', { startWaypoint: START_IGNORE }, ...steps)
/**
 * Refers to the point by name and carries it along, so that `programOf` can store it. `values`
 * come last and may override the name.
 */
export const to = (waypoint: Waypoint, values?: Values, ...untils: Plan[]): Plan => ({
  ...node('Waypoint', { waypoint: waypoint.name, ...values }, ...untils),
  waypoints: [waypoint],
})
/**
 * The values go to the Move node, not to its waypoint. For a value on the waypoint itself, nest
 * `to` in a Move.
 */
export const move = (waypoint: Waypoint, values?: Values) => node('Move', values, to(waypoint))
/** From the waypoint before, by typed offsets: `by({ offset_z: expr('50') })`. */
export const by = (values: Values) =>
  node('Waypoint', {
    type: 'RELATIVE',
    relative_type: 'INPUT',
    relative_last_waypoint: true,
    waypoint: '',
    ...values,
  })
export const wait = (waitTime: number) => node('Wait', { type: 'TIME', waitTime })
export const waitFor = (digitalInput: string, di_value = true, timeout = 0) =>
  node('Wait', { type: 'DIGITAL_INPUT', digitalInput, di_value, timeout })
export const setOutput = (io: string, boolValue: boolean) =>
  node('Set', { type: 'DIGITAL_OUTPUT', io, boolValue })
/**
 * The text goes through `expr`, so variables in it need their "$", but the assigned `variable` is
 * a bare name.
 */
export const assign = (variable: string, text: string) =>
  node('Assignment', { variable, expression: expr(text) })
export const times = (loopCount: number, ...steps: Plan[]) =>
  node('Loop', { type: 'COUNTER', loopCount }, ...steps)

/** The content of a program file with these nodes at its top level. The start values come first by themselves. */
export function programOf(...plans: Plan[]): ProgramContent {
  // Stands in for a box while the program is made: whatever is asked about counts as known, taught
  // and valid, and no feature has a pose.
  const world: World = {
    ...wordingOf({ lang: 'en', unit: 'metric', angleUnit: 'angle' }),
    side: 'document',
    featurePose: () => undefined,
    robot: armConfiguration,
    known: { has: () => true, isTaught: () => true, isValid: () => true },
  }
  const draft = new Draft([], '', world)
  // Keyed by name: a point used in several steps is stored once, and a different point under the
  // same name would replace the earlier one.
  const taught = new Map<string, Waypoint>()
  // The Program node gets a flag for the type of each top-level plan. A main program with a thread
  // gives `addProgramSequence` and `addThreadSequence`; two subprograms share one flag. An
  // `InitVariables` that is added below gets none, as it isn't among the plans.
  const sequences = plans.map(({ type }) => [`add${type}Sequence`, true] as const)

  function make({ type, values, children, flags, waypoints = [] }: Plan): ProgramNode {
    // A field name that the kind doesn't have stops the build here with an error, so a misspelt
    // one can't slip into a file.
    const unknown = Object.keys(values).find((name) => !fieldOf(kindNamed(type), name))
    if (unknown) throw new Error(`${type} has no field ${unknown}`)
    for (const waypoint of waypoints) taught.set(waypoint.name, waypoint)
    const all = type === 'Program' ? { ...Object.fromEntries(sequences), ...values } : values
    // Children are made before their parent. The flags are laid over the finished node, so they
    // win over what the draft has set.
    return { ...draft.make(type, all, children?.map(make)), ...flags }
  }

  // Just the first plan is looked at, so a plan's own `InitVariables` must lead the list or a
  // second one is added. At least one plan is needed.
  const start = plans[0].type === 'InitVariables' ? [] : [node('InitVariables')]
  draft.nodes = [...start, ...plans].map(make)
  // Names already in use are collected first. Each new name joins them before the next is chosen,
  // so two unnamed loops can't get the same one. The loop ends when the draft wants nothing more.
  const names = thingsOf(draft.nodes).map(({ name }) => name)
  for (let want; (want = draft.nextWant());) {
    names.push(nextFreeName(names, NAMED[want.sort].stem))
    draft.give(want, { name: names.at(-1)! })
  }

  // Judging comes after the naming, since a node that still lacks its name would be judged as
  // unfinished.
  const nodes = judged(withFreshCopies({ nodes: draft.nodes, taught }), world.known, world.side)
  return {
    VuroProgram: {
      ...newDocument().VuroProgram,
      directory: '/',
      Nodes: withViewFields(nodes, world),
    },
    waypoints: Object.fromEntries(taught),
    variables: [],
  }
}

/** The files of these programs, by their paths. */
export function filesOf(programs: Record<string, Plan[]>): Record<string, string> {
  const files = Object.entries(programs).map(([file, plans]) => {
    const content = programOf(...plans)
    // Replaces the "/" that `programOf` sets: "/force/wipe.pro" gives the name "wipe" and the
    // directory "/force".
    Object.assign(content.VuroProgram, { name: basename(file, '.pro'), directory: dirname(file) })
    return [file, JSON.stringify(content, null, 2)]
  })
  return Object.fromEntries(files)
}
