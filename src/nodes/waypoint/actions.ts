import { storeTaught } from '@/program/document/things'
import { changeByNodeFunction } from '@/program/tree/node-functions'
import type { WaypointMoveType } from '@/shared/robot/move-request'
import { bySide } from '../common/by-side'
import type { Taught } from '../common/teaching'

type Axes = [moveType?: WaypointMoveType, groupId?: string, positions?: number[]]

interface Actions {
  /** `name` is that of the waypoint in the node's `field`. */
  store(id: string, field: string, name: string, taught: Taught): Promise<unknown>
}

export const actions = bySide<Actions>({
  tree: {
    store(id, _, name, { pose, picture }) {
      const { changePose, changeJointPositions, changeTcpOffset, waypointMoveType } = pose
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
  },
  document: {
    store: (id, field, _, { pose, picture }) => storeTaught(id, field, pose, picture),
  },
})
