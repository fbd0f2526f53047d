import type { ProgramNode } from '@/shared/program/vuro-program'
import { kindOf, placementOf } from './kinds'
import { titleOf } from './looks'
import { ancestorsOf, outlineOf, withNode, type Place } from './outline'
import { valuesOf, withValues } from './values'
import type { Wording } from './world'

export const START_AUTO = 'Auto'
export const START_IGNORE = '#IGNORE'

export const mainOf = (nodes: readonly ProgramNode[]) =>
  nodes.find((node) => placementOf(node).role === 'main')

/** "Auto", "#IGNORE", or a node as `startText` names it. */
export function startWishOf(nodes: readonly ProgramNode[]) {
  const main = mainOf(nodes)
  return (main && (valuesOf(main).startWaypoint as string)) || START_AUTO
}

/** The nodes at which a run can be made to start. */
export const startPoints = (nodes: readonly ProgramNode[]) =>
  outlineOf(nodes).places.filter(({ node }) => kindOf(node)?.isStartPoint)

/** "7:Waypoint_1" */
export const startText = ({ line, node }: Place, wording: Wording) =>
  `${line}:${titleOf(node, wording)}`

/** The node that the program has chosen to start at. A file may have its line stale, or its title in another language. */
function chosenStart(nodes: readonly ProgramNode[], wording: Wording) {
  const [, line, title] = /^(\d+):(.*)$/s.exec(startWishOf(nodes)) ?? []
  if (!line) return
  const hasTitle = ({ node }: Place) => node.title === title || titleOf(node, wording) === title
  const points = startPoints(nodes)
  const atLine = points.find((point) => point.line === Number(line))
  return atLine && hasTitle(atLine) ? atLine : (points.find(hasTitle) ?? atLine)
}

/** The chosen start, unless suppressed: the arm isn't sent to a point that the run leaves out. */
export function unsuppressedStart(nodes: readonly ProgramNode[], wording: Wording) {
  const chosen = chosenStart(nodes, wording)
  if (chosen && ![chosen, ...ancestorsOf(chosen)].some(({ node }) => node.disabled)) return chosen
}

/** After an edit the choice names the same node, wherever that is now; or none, when it is gone. */
export function withStartFollowed(
  nodes: ProgramNode[],
  before: readonly ProgramNode[],
  wording: Wording,
) {
  const chosen = startWishOf(nodes) === startWishOf(before) && chosenStart(before, wording)
  if (!chosen) return nodes
  const { byId } = outlineOf(nodes)
  const [now, main] = [byId.get(chosen.id), byId.get(mainOf(nodes)!.id)!]
  const next = withValues(main.node, { startWaypoint: now ? startText(now, wording) : START_AUTO })
  return next === main.node ? nodes : withNode(main, next)
}
