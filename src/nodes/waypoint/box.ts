import { teachInTree, waypointInfo } from '@box/backend/tree/teaching'
import { inBox } from '@box/kinds'
import waypoint from './kind'

export default inBox(waypoint, {
  functions: (box) => ({
    'WaypointNode.getWaypointById': (_id, name) => waypointInfo(box, name),
    'WaypointNode.setWaypoint': (...taught) => teachInTree(box, ...taught),
  }),
})
