/*
 * Translates a waypoint into the two halves of a movement order: targetIn says where to go and
 * motionTo says how. A target is a taught position, a variable or feature, the difference between
 * two taught positions, or an offset from a reference. Where a value isn't set on the waypoint
 * itself, it comes from the Move that holds it.
 */
import { featuresOf } from '@box/backend/features'
import { toolAt, valueIn } from '@box/script/moves'
import { taughtWaypoint } from '@box/script/names'
import type { ScriptWriter } from '@box/script/writer'
import type { Order, Six, Target } from '@box/subjects/ways/order'
import type { Place } from '@/program/model/outline'
import { thingsOf } from '@/program/model/references'
import { valuesOf } from '@/program/model/values'
import { anchorOf, frameChoiceOf, frameHolderOf, ownersOf } from '@/program/model/waypoints'
import { typedToken } from '@/shared/program/expression'
import { WaypointMoveType } from '@/shared/robot/move-request'
import move from '../../move/kind'
import { OFFSETS } from '../../waypoint/follow'
import waypoint from '../../waypoint/kind'

// What a waypoint says in a script, for itself or for the Circle or the direction that it is a point of.

export const isLinear = (moveType?: string) => moveType === 'MOVE_L' || moveType === 'MOVE_P'

/** Where a variable is asked for, a feature will do. `isRather`: of two with one name, the feature is meant. */
function sixNamed(lua: ScriptWriter, name: string, isRather = false): Six {
  const { box, nodes } = lua
  // Shared variables and those of the program itself both count.
  const isVariable = () =>
    box.program.shared.names().includes(name) ||
    thingsOf(nodes).some((thing) => thing.sort === 'variable' && thing.name === name)
  // When a variable and a feature are both named Table, the variable wins unless isRather is set.
  const isFeature =
    featuresOf(box).some((feature) => feature.name === name) && (isRather || !isVariable())
  return isFeature ? { feature: name } : { value: lua.variable(name) }
}

function variableAt(
  lua: ScriptWriter,
  at: Place,
  name: string,
  type: string,
  isRather?: boolean,
): Target {
  const of = sixNamed(lua, name, isRather)
  // A feature is a pose and never joints, so it takes the second form even where the type asks for
  // joints.
  return type === 'VARIABLE_JOINT' && 'value' in of
    ? { kind: 'joints', of }
    : { kind: 'pose', of, within: frameChoiceOf(at).feature }
}

/** `owner`: the node in whose feature it was taught. */
function taughtAt({ box }: ScriptWriter, name: string, owner?: Place): Target {
  const { pose, position, tcpOffset } = taughtWaypoint(box, name)
  const { type, useJoints, feature } = owner ? frameChoiceOf(owner) : {}
  const anchor = owner && anchorOf(owner.node, 'waypoint')
  // Only the joint kinds of move can go by the taught joints; undefined leaves the flag out of the
  // others.
  const usesJoints = (useJoints && (type === 'MOVE_J' || type === 'MOVE_S')) || undefined
  return { kind: 'taught', pose, position, tcpOffset, anchor, feature, usesJoints }
}

function referenceAt(lua: ScriptWriter, at: Place): Target {
  const v = valuesOf(at.node, waypoint)
  const { relative_variable: variable, relative_variable_type: type } = v
  // A reference without a type is taken as a feature first, hence `!type` as isRather.
  if (variable) return variableAt(lua, at, variable, type, !type)
  // Neither a variable nor a waypoint chosen means the offset counts from where the arm was
  // before.
  if (!v.relative_waypoint) return { kind: 'previous' }
  const name = v.relative_waypoint
  // The owner is the node that has this waypoint as its own, since the feature it was taught in
  // belongs to that node and not to the one that refers to it.
  const owner = ownersOf(lua.nodes, name).find(({ node }) => valuesOf(node).waypoint === name)
  return taughtAt(lua, name, owner)
}

export function targetIn(lua: ScriptWriter, at: Place): Target {
  const v = valuesOf(at.node, waypoint)
  if (v.type === 'POSITION') return taughtAt(lua, v.waypoint, at)
  if (v.type === 'VARIABLE') return variableAt(lua, at, v.variable, v.variableType)
  if (v.relative_type === 'TEACHING') {
    // Only the two poses matter here, so the feature and joints of these waypoints are left out.
    const [from, to] = [v.waypointFrom, v.waypointTo].map((name) => taughtWaypoint(lua.box, name))
    return { kind: 'difference', from: from.pose, to: to.pose }
  }
  const isTyped = v.offset_type !== 'VARIABLE'
  // An empty field counts as 0, so an offset typed only in part still gives a value for each
  // field.
  const typed = () =>
    OFFSETS.map((field) => valueIn(lua, v[field].length ? v[field] : [typedToken('0')]))
  return {
    kind: 'offset',
    from: referenceAt(lua, at),
    by: isTyped ? { value: typed() } : sixNamed(lua, v.offset_variable),
    isTyped,
    axes: v.offset_tool_flange ? undefined : v.offset_feature || 'Base',
  }
}

/** How the arm goes to a waypoint: as its Move says, unless it says otherwise itself. */
export function motionTo(lua: ScriptWriter, at: Place): Omit<Order, 'path'> {
  const v = valuesOf(at.node, waypoint)
  const holder = frameHolderOf(at)
  const shared = holder && valuesOf(holder.node, move)
  // Without a Move around it, the type is undefined and the motion is in joints.
  const inJoints = !isLinear(shared?.type)
  // The waypoint's own speeds hold only if they fit the kind of move: TOOL under a joint Move
  // falls back to the Move's speeds, as does TIME.
  const isOwn = v.motionType === (inJoints ? 'JOINT' : 'TOOL')
  const own = { ...v, toolSpeed: v.cartesianSpeed, toolAcceleration: v.cartesianAcceleration }
  const speeds = shared && !isOwn ? shared : own
  // A radius of 0 becomes undefined below, so NO_BLEND and a zero radius come out alike.
  const radius = { NO_BLEND: 0, SHARED_BLEND: shared?.blendRadius, WAYPOINT_BLEND: v.blendRadius }

  return {
    tool: toolAt(at),
    speed: inJoints ? speeds.jointSpeed : speeds.toolSpeed,
    acceleration: inJoints ? speeds.jointAcceleration : speeds.toolAcceleration,
    inJoints,
    time: v.motionType === 'TIME' ? v.motionTime : undefined,
    blend: radius[v.blendType] || undefined,
    axes: v.type === 'POSITION' ? axesOf(lua, v.waypoint) : undefined,
  }
}

function axesOf({ box }: ScriptWriter, name: string) {
  const { moveType, extAxisGroup, extAxisPose: positions } = taughtWaypoint(box, name)
  // No external axes are moved for a waypoint taught with the robot alone or without axis
  // positions.
  if (!moveType || moveType === WaypointMoveType.RobotOnly || !positions?.length) return
  // The group is found by id, so one that was renamed since the teaching goes by its present name;
  // a group no longer installed keeps the taught one.
  const now = box.installation.data.axisGroups.find(({ groupId }) => groupId === extAxisGroup?.id)
  return { group: now?.groupName ?? extAxisGroup?.name ?? '', positions }
}
