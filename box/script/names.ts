import { KEYWORDS, nameToken, OPERATORS } from '@/shared/program/expression'
import { featuresOf } from '../backend/features'
import type { Box } from '../box'
import { RUNTIME_NAMES } from '../controller/lua/protocol'
import { callOf, literal, quote } from './quote'
import type { Naming } from './words'

/** A node can't be written as it is, and becomes a line that says so. */
export class Incomplete extends Error {}

export const CANNOT_RUN = 'The simulated box does not run this node'

const OF_LUA =
  `assert collectgarbage coroutine error getmetatable ipairs load math next os pairs pcall print rawequal
  rawget rawlen rawset select setmetatable string table tonumber tostring type utf8 warn xpcall`.split(
    /\s+/,
  )

/** How the scripts of this box reach what has a name. */
export function namingIn(box: Box): Naming {
  const { offered, others } = RUNTIME_NAMES
  const functions = Object.keys(box.program.functions)
  const taken = new Set([...KEYWORDS, ...OF_LUA, ...offered, ...others, ...functions])

  return ({ tagName, value: name }) => {
    if (tagName === 'Io') return String(callOf('getSignal', name))
    if (tagName === 'Feature') return String(callOf('getFeature', name))
    if (tagName === 'Waypoint') return `(${literal(taughtWaypoint(box, name).pose)})`
    // The script's own locals begin with "_".
    return /^[a-z]\w*$/i.test(name) && !taken.has(name) ? name : `var[${quote(name)}]`
  }
}

export function taughtWaypoint({ named }: Box, name: string) {
  const waypoint = named.taught.get(name)
  if (!waypoint) throw new Incomplete()
  return waypoint
}

/** All that an expression can name. Of two with one name the first counts. */
export function namesFor(box: Box) {
  const own = box.named.names('variable', 'loop', 'timer')
  const variables = [...own, ...box.program.shared.names()]
  return [
    ...variables.map((name) => nameToken('Variable', name)),
    ...box.signals.all.map(({ name }) => nameToken('Io', name)),
    ...featuresOf(box).map(({ name }) => nameToken('Feature', name)),
    ...[...box.named.taught.keys()].map((name) => nameToken('Waypoint', name)),
  ].filter(({ value }) => !OPERATORS.includes(value))
}
