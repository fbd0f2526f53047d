/*
 * Turns a waypoint into a motion and answers the tree's calls to read, teach, link and rename it.
 * `order` works out the target and path and joins them with the Untils among the steps, while
 * `script` leaves the writing to `writeMove`. Both pass over a waypoint directly in a CircleMove
 * or MoveDirection, which is a point of its parent and no motion of its own.
 */
import { linkInTree, targetAt, teachInTree, waypointInfo } from '@box/backend/tree/teaching'
import { inBox } from '@box/kinds'
import { taughtWaypoint } from '@box/script/names'
import type { ScriptWriter } from '@box/script/writer'
import type { Path, Target } from '@box/subjects/ways/order'
import { orNothing } from '@box/subjects/ways/paths'
import type { Place } from '@/program/model/outline'
import { isOfKind } from '@/program/model/placement'
import { frameChoiceOf } from '@/program/model/waypoints'
import { WaypointMoveType } from '@/shared/robot/move-request'
import { withUntils, writeMove } from '../common/box/untils'
import { isLinear, motionTo, targetIn } from '../common/box/waypoints'
import waypoint from './kind'

const FIELD_OF = {
  WAYPOINT_POSITION: 'waypoint',
  WAYPOINT_FROM: 'waypointFrom',
  WAYPOINT_TO: 'waypointTo',
}

const isPointOfParent = (at: Place) => isOfKind(at.parent, 'CircleMove', 'MoveDirection')

/** A curve goes on only to a waypoint that follows at once. */
function nextTarget(lua: ScriptWriter) {
  const next = lua.next?.hasDefined ? lua.placeOf(lua.next) : undefined
  return next && isOfKind(next, 'Waypoint') ? orNothing(() => targetIn(lua, next)) : undefined
}

export default inBox(waypoint, {
  joints(v, box, at) {
    // A waypoint that isn't a POSITION, or has no taught position, yields no joints at all;
    // unknown present joints become an empty list.
    const taught = v.type === 'POSITION' && box.named.taught.get(v.waypoint)?.position
    return taught ? { taught, now: targetAt(box, at, v.waypoint)?.joints ?? [] } : undefined
  },
  order(v, lua) {
    const { at } = lua
    if (isPointOfParent(at)) return
    const { type = 'MOVE_J' } = frameChoiceOf(at)
    const taught = v.type === 'POSITION' ? taughtWaypoint(lua.box, v.waypoint) : undefined
    // A waypoint taught for external axes only takes the previous target in place of its own.
    const to: Target =
      taught?.moveType === WaypointMoveType.ExternalAxisOnly
        ? { kind: 'previous' }
        : targetIn(lua, at)
    // A curve looks ahead only if its waypoint has no steps; with an Until beneath it, `next`
    // stays undefined.
    const path: Path =
      type === 'MOVE_S'
        ? { kind: 'curve', to, next: lua.steps.length ? undefined : nextTarget(lua) }
        : { kind: isLinear(type) ? 'line' : 'joint', to }
    return withUntils(lua, lua.steps, { ...motionTo(lua, at), path })
  },
  script(_, lua) {
    if (!isPointOfParent(lua.at)) writeMove(lua, lua.steps)
  },
  functions: (box) => ({
    'WaypointNode.getWaypointById': (id, name) => waypointInfo(box, id, name),
    'WaypointNode.setWaypoint': (...taught) => teachInTree(box, ...taught),
    'WaypointNode.setWaypointLink': (id, name, isLinked, slot) =>
      linkInTree(box, id, FIELD_OF[slot], name, isLinked),
    'WaypointNode.renameWaypoint'(_id, from, to) {
      // The rename goes by the waypoint's name, so the node id plays no part.
      box.tree.edit((draft) => draft.rename({ sort: 'waypoint', from, to }))
      return true
    },
  }),
})
