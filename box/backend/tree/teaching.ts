import { BASE_NAMES } from '@/program/model/judge'
import { kindOf } from '@/program/model/kinds'
import { usersOf, usesOf } from '@/program/model/references'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { WaypointInfo } from '@/shared/wire/node-functions'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { axisGroupOf } from '../axis-group'

// For the node functions of the kinds that hold waypoints.

const noSuch = (name: string) => new Refusal(400, `There is no waypoint ${name}`, `${name} 不存在`)

export function waypointInfo({ named, tree }: Box, name: string): WaypointInfo {
  const waypoint = named.waypoint(name)
  if (!waypoint) throw noSuch(name)
  const owners = usersOf(tree.nodes, { sort: 'waypoint', name }).filter((node) =>
    usesOf(node).some((use) => use.isOwned && use.name === name),
  )
  return { ...waypoint, hasLinked: owners.length > 1, realJointPosition: waypoint.position }
}

/** One undo step, which also gives the pose before back. */
export function teachInTree(
  { tree, named, installation }: Box,
  ...[id, name, pose, position, tcpOffset, imgSrc, moveType, groupId, extAxisPose]: Parameters<
    NodeFunctions['WaypointNode.setWaypoint']
  >
) {
  const at = tree.at(id)
  const use = usesOf(at.node).find(
    (one) => one.sort === 'waypoint' && one.isOwned && one.name === name,
  )
  const before = named.waypoint(name)
  if (!use || !before) throw noSuch(name)

  const extAxisGroup = axisGroupOf(installation, groupId)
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
  const feature = kindOf(at.node)?.featureOf?.(at) ?? ''
  const featurePose = BASE_NAMES.includes(feature)
    ? NO_OFFSET
    : installation.data.features.find((one) => one.name === feature)?.pose
  tree.edit((draft) => {
    draft.selected = id
    draft.teach(id, use.field, { before, after }, featurePose)
  })
  return true
}
