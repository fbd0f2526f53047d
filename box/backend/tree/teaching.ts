/*
 * Reads, links and teaches the waypoints that nodes of the open program own. Waypoints live by
 * name in the box's named things, while the tree holds the nodes that refer to them, so requests
 * come with a node id and a name or field. Both writers check everything before `tree.edit`, so a
 * refused request leaves no undo step.
 */
import { kindOf } from '@/program/model/kinds'
import type { Place } from '@/program/model/outline'
import { usesOf } from '@/program/model/references'
import {
  anchorOf,
  featureAt,
  frameChoiceOf,
  linkWaypoint,
  ownersOf,
  unlinkWaypoint,
} from '@/program/model/waypoints'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { moveFrameOf, targetOf } from '@/shared/geometry/target'
import type { WaypointInfo } from '@/shared/wire/node-functions'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { axisGroupOf } from '../axis-group'
import { featuresOf } from '../features'

// For the node functions of the kinds that hold waypoints.

const noSuch = (name: string) => new Refusal(400, `There is no waypoint ${name}`, `${name} 不存在`)

/**
 * Gives nothing when the node merely refers to the waypoint without owning it.
 */
const fieldWith = ({ node }: Place, name: string) =>
  usesOf(node).find((use) => use.sort === 'waypoint' && use.isOwned && use.name === name)?.field

/** Where a node's fixed waypoint is now; its joints are empty if out of reach. Nothing: untaught, or its frame is lost. */
export function targetAt(box: Box, at: Place, name: string) {
  const { named, installation, arm } = box
  const taught = named.taught.get(name)
  const frame = moveFrameOf(frameChoiceOf(at), { ...installation.data, features: featuresOf(box) })
  if (!taught || !frame) return
  // Of the solutions that the arm finds, only the first counts; with none, this gives undefined.
  const solve = (near: number[], flange: number[]) => arm.solve(near, flange, NO_OFFSET)[0]
  return { ...targetOf(taught, anchorOf(at.node, 'waypoint'), frame, solve), frame }
}

export function waypointInfo(box: Box, id: string, name: string): WaypointInfo {
  const waypoint = box.named.waypoint(name)
  if (!waypoint) throw noSuch(name)
  const at = box.tree.at(id)
  // With no owned field of that name, the empty string stands in for it.
  const isAnchored = anchorOf(at.node, fieldWith(at, name) ?? '')
  // An anchored waypoint moves with its frame, so its taught joints may no longer fit and are
  // solved anew. For others the taught position holds.
  return {
    ...waypoint,
    hasLinked: ownersOf(box.tree.nodes, name).length > 1,
    realJointPosition: isAnchored ? (targetAt(box, at, name)?.joints ?? []) : waypoint.position,
  }
}

/** Shares the waypoint of that name, or gives the field a copy of it. */
export function linkInTree(box: Box, id: string, field: string, name: string, isLinked: boolean) {
  const { tree, named } = box
  const at = tree.at(id)
  const waypoint = named.waypoint(name)
  // The field comes from the request, so the node's kind must say that it owns a waypoint.
  if (!waypoint || !kindOf(at.node)?.fields[field]?.owns) throw noSuch(name)
  tree.edit((draft) => {
    draft.selected = id
    // Linked, the field shares the existing name, and teaching it later changes it for the other
    // owners too. Otherwise a newly made name is handed over for the copy.
    if (isLinked) linkWaypoint(draft, { id, field }, waypoint)
    else unlinkWaypoint(draft, { id, field }, waypoint, named.make('waypoint'))
  })
  return true
}

/** Teaches a waypoint in one undo step, which also gives the pose before back. */
export function teachInTree(
  box: Box,
  ...[id, name, pose, position, tcpOffset, imgSrc, moveType, groupId, extAxisPose]: Parameters<
    NodeFunctions['WaypointNode.setWaypoint']
  >
) {
  const { tree, named, installation } = box
  const at = tree.at(id)
  const field = fieldWith(at, name)
  const before = named.waypoint(name)
  // Teaching changes an existing waypoint that this node owns; it doesn't create one.
  if (!field || !before) throw noSuch(name)

  const extAxisGroup = axisGroupOf(installation, groupId)
  // A complete record, not a patch: nothing of `before` is carried over.
  const after = {
    name,
    hasDefined: true,
    pose,
    position,
    tcpOffset,
    imgSrc,
    moveType,
    extAxisGroup,
    extAxisPose,
  }
  tree.edit((draft) => {
    draft.selected = id
    // The draft only records the change. `Tree.edit` passes `after` to the named things once this
    // callback has returned.
    draft.teach(id, field, { before, after }, draft.world.featurePose(featureAt(at)))
  })
  return true
}
