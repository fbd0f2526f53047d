import { linkInTree, teachInTree, waypointInfo } from '@box/backend/tree/teaching'
import { inBox } from '@box/kinds'
import { CANNOT_RUN, Incomplete, taughtWaypoint } from '@box/script/names'
import { ancestorsOf } from '@/program/model/outline'
import { is } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import move from '../move/kind'
import waypoint from './kind'

const FIELD_OF = {
  WAYPOINT_POSITION: 'waypoint',
  WAYPOINT_FROM: 'waypointFrom',
  WAYPOINT_TO: 'waypointTo',
}

export default inBox(waypoint, {
  joints: (v, { named }) =>
    v.type === 'POSITION' ? named.taught.get(v.waypoint)?.position : undefined,
  script(v, lua) {
    const holder = ancestorsOf(lua.at).find((at) => is(at, 'Move'))
    if (v.type !== 'POSITION' || !holder || lua.steps.length) throw new Incomplete(CANNOT_RUN)

    const shared = valuesOf(holder.node, move)
    const { position, pose } = taughtWaypoint(lua.box, v.waypoint)
    if (shared.type === 'MOVE_J') {
      const { jointAcceleration, jointSpeed } = v.motionType === 'JOINT' ? v : shared
      lua.call('moveJoint', position, jointAcceleration, jointSpeed)
    } else if (v.motionType === 'TOOL') {
      lua.call('moveLine', pose, v.cartesianAcceleration, v.cartesianSpeed)
    } else lua.call('moveLine', pose, shared.toolAcceleration, shared.toolSpeed)
  },
  functions: (box) => ({
    'WaypointNode.getWaypointById': (id, name) => waypointInfo(box, id, name),
    'WaypointNode.setWaypoint': (...taught) => teachInTree(box, ...taught),
    'WaypointNode.setWaypointLink': (id, name, isLinked, slot) =>
      linkInTree(box, id, FIELD_OF[slot], name, isLinked),
    'WaypointNode.renameWaypoint'(_id, from, to) {
      box.tree.edit((draft) => draft.rename({ sort: 'waypoint', from, to }))
      return true
    },
  }),
})
