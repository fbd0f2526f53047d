import { isSameFeature, type FrameChoice } from '@/shared/geometry/target'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { MadeThing } from '@/shared/wire/named'
import type { Waypoint } from '@/shared/wire/programs'
import type { Pose } from '@/shared/wire/robot'
import type { Draft } from './draft'
import { keyOfField } from './fields'
import { allKinds } from './kinds'
import { ancestorsOf, outlineOf, type Place } from './outline'
import { usesOf } from './references'
import { configOf, dataKeyOf, fieldEntries, fieldsOf, taughtIn, valuesOf } from './values'

// The waypoints in the fields of nodes: who shares one, and how a field comes by another.

/** The nearest node above that chooses the tool and the feature. */
export const frameHolderOf = (at: Place) =>
  ancestorsOf(at).find(({ node }) => 'useActiveTCP' in fieldsOf(node))

export function frameChoiceOf(at: Place): FrameChoice {
  const holder = frameHolderOf(at)
  return holder ? valuesOf(holder.node) : {}
}

/** The feature in which a node's waypoint is taught. */
export const featureAt = (at: Place) => frameChoiceOf(at).feature ?? ''

/** Where the feature was when a field was taught. Nothing: that waypoint stays where it is in the base. */
export const anchorOf = (node: ProgramNode, field: string) =>
  field === 'waypoint' ? (valuesOf(node).baseToFeature as Pose | undefined) : undefined

export const untaught = (name: string): Waypoint => ({
  name,
  hasDefined: false,
  pose: [],
  position: [],
  tcpOffset: [],
})

/** The nodes that hold a waypoint in a field of their own. With more than one it is linked. */
export const ownersOf = (nodes: readonly ProgramNode[], name: string) =>
  outlineOf(nodes).places.filter(({ node }) =>
    usesOf(node).some((use) => use.sort === 'waypoint' && use.isOwned && use.name === name),
  )

/** Of these the nodes that go to it themselves. Each has an anchor. */
export const goingTo = (nodes: readonly ProgramNode[], name: string) =>
  ownersOf(nodes, name).filter(({ node }) => valuesOf(node).waypoint === name)

/** A document keeps what was taught under the waypoint's name, beside the settings of its node. */
export const reservedWaypointNames = () => [
  '__VAR',
  '__proto__',
  ...allKinds()
    .map(({ fields }) => fieldEntries(fields))
    .filter((list) => list.some(({ field }) => field.owns?.dataKey?.('') === ''))
    .flatMap((list) => list.map(({ key }) => key)),
]

/** Takes the keys of these fields out of a node, and the copies of their waypoints. */
export function dropFields(draft: Draft, id: string, ...names: string[]) {
  const { node } = draft.at(id)
  const fields = fieldsOf(node)
  const kept = Object.keys(fields).flatMap((name) =>
    names.includes(name) ? [] : dataKeyOf(node, name),
  )
  const gone = names
    .flatMap((name) => [keyOfField(name, fields[name]), dataKeyOf(node, name)])
    .filter((key) => key && !kept.includes(key) && key in configOf(node))
  if (!gone.length) return
  const rest = Object.entries(configOf(node)).filter(([key]) => !gone.includes(key))
  draft.patch(id, { config: Object.fromEntries(rest) })
}

/** The copies that a document's nodes have of their waypoints, by name. */
export const waypointCopiesIn = (nodes: readonly ProgramNode[]) =>
  new Map(
    nodes.flatMap((node) =>
      usesOf(node).flatMap(({ name, field }) => {
        const copy = taughtIn(node, field)
        return copy?.pose?.length && copy.hasDefined !== false
          ? [[name, { ...copy, name }] as const]
          : []
      }),
    ),
  )

/**
 * Waypoints that have come into another feature (`isMoved`) stay where they were taught. In one feature all that come to
 * share a waypoint are one point, also if that has moved since; so are those that were away while it was taught again.
 * Without another one there the nodes that went to it then tell (`retaughtIn`), or else it is where it was taught.
 */
export function keepPlaces(
  draft: Draft,
  nodes: readonly ProgramNode[],
  isMoved: (at: Place) => boolean,
  retaughtIn: (name: string) => readonly Place[] | undefined = () => undefined,
) {
  const ids = new Set(nodes.map(({ id }) => id))
  for (const at of nodes.map(({ id }) => draft.at(id))) {
    const name = valuesOf(at.node).waypoint as string
    const then = retaughtIn(name)
    if (!name || !anchorOf(at.node, 'waypoint') || !(isMoved(at) || then)) continue
    const isTwin = (one: Place) => !ids.has(one.id) && isSameFeature(featureAt(one), featureAt(at))
    const twin = [...goingTo(draft.nodes, name), ...(then ?? [])].find(isTwin)
    const baseToFeature = twin
      ? anchorOf(twin.node, 'waypoint')
      : draft.world.featurePose(featureAt(at))
    if (baseToFeature) draft.store(at.id, { baseToFeature })
  }
}

/** The field shares a waypoint from now on. */
export function linkWaypoint(
  draft: Draft,
  { id, field }: { id: string; field: string },
  waypoint: Waypoint,
) {
  if (valuesOf(draft.at(id).node)[field] === waypoint.name) return
  dropFields(draft, id, field)
  draft.store(id, { [field]: waypoint.name })
  const { node } = draft.at(id)
  const key = draft.world.side === 'document' && dataKeyOf(node, field)
  if (key) draft.patch(id, { config: { ...configOf(node), [key]: waypoint } })
  if (anchorOf(node, field)) keepPlaces(draft, [node], () => true)
}

/** The field gets the waypoint that the box has `made`, with the pose of the `shared` one. */
export function unlinkWaypoint(
  draft: Draft,
  { id, field }: { id: string; field: string },
  shared: Waypoint,
  { name }: MadeThing,
) {
  dropFields(draft, id, field)
  draft.give({ id, field, sort: 'waypoint' }, { name })
  if (shared.hasDefined)
    draft.teach(id, field, { before: untaught(name), after: { ...shared, name } })
}
