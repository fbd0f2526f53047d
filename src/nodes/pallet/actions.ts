import { changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'
import { waypointsOfDocument, type WaypointActions } from '../common/waypoint-actions'
import { waypointsOfTree } from '../waypoint/actions'

// A corner is a place of the tool alone: external axes stay where they are.
export const actions = bySide<WaypointActions>({
  tree: {
    ...waypointsOfTree,
    store: ({ id, name }, { pose, picture }) =>
      changeByNodeFunction(
        'PalletNode',
        'setWaypoint',
        id,
        name,
        pose.changePose,
        pose.changeJointPositions,
        pose.changeTcpOffset,
        picture,
      ),
  },
  document: {
    ...waypointsOfDocument,
    store: (slot, { pose, picture }) =>
      waypointsOfDocument.store(slot, { pose: { ...pose, waypointMoveType: undefined }, picture }),
  },
})
