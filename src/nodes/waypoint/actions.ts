/*
 * Offers one set of waypoint operations for a tree and for a document. The tree's half is built
 * here from 'WaypointNode' functions addressed by node id, and the document's half comes from the
 * common code.
 */
import { programTree } from '@/program/open-tree'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import type { WaypointMoveType } from '@/shared/robot/move-request'
import type { LinkKind } from '@/shared/wire/node-functions'
import { bySide } from '../common/by-side'
import { waypointsOfDocument, type WaypointActions } from '../common/waypoint-actions'

type Axes = [moveType?: WaypointMoveType, groupId?: string, positions?: number[]]

/**
 * The reverse of FIELD_OF in box.ts, so a slot added to one needs its partner in the other.
 */
const LINK_OF: Record<string, LinkKind> = {
  waypoint: 'WAYPOINT_POSITION',
  waypointFrom: 'WAYPOINT_FROM',
  waypointTo: 'WAYPOINT_TO',
}

export const waypointsOfTree: WaypointActions = {
  revision: () => programTree.value?.version,
  read: ({ id, name }) => callNodeFunction('WaypointNode', 'getWaypointById', id, name),
  store({ id, name }, { pose, picture }) {
    const { changePose, changeJointPositions, changeTcpOffset, waypointMoveType } = pose
    // Without a move type the call ends at `picture`. With one, the axis group and positions
    // follow in this fixed order.
    const axes: Axes = waypointMoveType
      ? [waypointMoveType, pose.externalAxisGroupId, pose.changeExternalAxisPositions]
      : []
    return changeByNodeFunction(
      'WaypointNode',
      'setWaypoint',
      id,
      name,
      changePose,
      changeJointPositions,
      changeTcpOffset,
      picture,
      ...axes,
    )
  },
  link: ({ id, field }, to) =>
    changeByNodeFunction('WaypointNode', 'setWaypointLink', id, to, true, LINK_OF[field]),
  // Unlinking passes the present waypoint's name with false, where linking passes the new one's
  // with true.
  unlink: ({ id, field, name }) =>
    changeByNodeFunction('WaypointNode', 'setWaypointLink', id, name, false, LINK_OF[field]),
  rename: ({ id, name }, to) =>
    changeByNodeFunction('WaypointNode', 'renameWaypoint', id, name, to),
}

export const actions = bySide({ tree: waypointsOfTree, document: waypointsOfDocument })
