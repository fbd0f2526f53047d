/*
 * Describes the Waypoint node to the program model: its fields and their defaults, where it may
 * stand, its title, what it still lacks, and what else is updated when it is changed, named,
 * taught or pasted. `type` decides which fields count: POSITION uses the node's own waypoint,
 * VARIABLE a variable, and RELATIVE either the way between two taught waypoints or a reference
 * with offsets. `title`, `needs` and `missing` each branch on it by themselves, so a new type has
 * to be handled in all three. The hooks change nodes through the draft they are given.
 */
import {
  bool,
  choice,
  float64,
  isSame,
  named,
  nameOf,
  numbers,
  tokens,
} from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { isBelow, isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import { referencePointsOf } from '@/program/model/references'
import { featureAt, ownersOf } from '@/program/model/waypoints'
import { isSameFeature } from '@/shared/geometry/target'
import { typedToken } from '@/shared/program/expression'
import { malformedIn } from '../common/conditions'
import {
  jointAcceleration,
  jointSpeed,
  moveTypeOf,
  spotIn,
  toolAcceleration,
  toolSpeed,
} from '../common/motion'
import { followMoveType, followWay, OFFSETS } from './follow'

/**
 * The motion values that a node must carry itself, by its `motionType`. SHARED and TIME have no
 * entry, so `missing` asks for none of them there.
 */
const OWN_SPEEDS: Record<
  string,
  ('jointSpeed' | 'jointAcceleration' | 'cartesianSpeed' | 'cartesianAcceleration')[]
> = {
  JOINT: ['jointSpeed', 'jointAcceleration'],
  TOOL: ['cartesianSpeed', 'cartesianAcceleration'],
}

/** An empty one is 0. */
const typedOffsets = (v: Record<(typeof OFFSETS)[number], unknown[]> & { offset_type: string }) =>
  v.offset_type === 'VARIABLE' ? [] : OFFSETS.filter((name) => v[name].length)

const NO_NAME = '__VAR' // scripts have it for themselves

/**
 * A waypoint's name serves unchanged as its data key, both for the node's own waypoint and for the
 * two ends of a taught offset.
 */
const dataKey = (name: string) => name
const end = (key: string) => named('waypoint', { key, dataKey, isDropped: true, isMadeLater: true })
const poseOrJoints = choice(['', 'VARIABLE_POSE', 'VARIABLE_JOINT'], { isDropped: true })
const offset = tokens({ isLate: true }, [typedToken('0')])

export default kind({
  type: { tree: 'WaypointNode', document: 'Waypoint' },
  icon: 'waypoint',
  tile: { tab: 'basic', order: 2, label: 'Waypoint' },
  fields: {
    blendRadius: float64(0.02), // m
    blendType: choice(['NO_BLEND', 'SHARED_BLEND', 'WAYPOINT_BLEND']),
    cartesianAcceleration: toolAcceleration,
    cartesianSpeed: toolSpeed,
    jointAcceleration,
    jointSpeed,
    motionTime: float64(0), // s
    type: choice(['POSITION', 'VARIABLE', 'RELATIVE']),
    motionType: choice(['SHARED', 'TIME', 'JOINT', 'TOOL']),
    baseToFeature: numbers([0, 0, 0, 0, 0, 0], { staysAbsent: true }), // where its Move's feature was when it was taught
    waypoint: named('waypoint', { dataKey }),

    variable: nameOf('variable', { isDropped: true }),
    variableType: poseOrJoints,

    relative_type: choice(['TEACHING', 'INPUT'], { isLate: true }),
    waypointFrom: end('Waypoint_waypoint_from'),
    waypointTo: end('Waypoint_waypoint_to'),
    relative_last_waypoint: bool(false, { isDropped: true }),
    relative_waypoint: nameOf('waypoint', { isDropped: true }),
    relative_variable: nameOf('variable', { isDropped: true }),
    relative_variable_type: poseOrJoints,
    offset_feature: nameOf('feature', { isDropped: true }),
    offset_tool_flange: bool(false, { isDropped: true }),
    offset_type: choice(['CUSTOM', 'VARIABLE'], { isLate: true }),
    offset_variable: nameOf('variable', { isDropped: true }),
    offset_x: offset,
    offset_y: offset,
    offset_z: offset,
    offset_rx: offset,
    offset_ry: offset,
    offset_rz: offset,
  },
  place: {
    children: ['Until'],
    isPastedInto: ['Move', 'MoveDirection'],
    isOffered: (at) => isOfKind(at, 'Move', 'MoveDirection', 'Until') || isBelow(at, 'Move'),
    // A MoveDirection gets an empty list, which offers nothing. Under a parent that no case
    // matches there is no list at all, which is a different answer.
    offersOnly({ parent }) {
      if (isOfKind(parent, 'CircleMove')) return ['Until']
      if (isOfKind(parent, 'MoveDirection')) return []
      if (moveTypeOf(parent) === 'MOVE_S') return ['Waypoint', 'CircleMove']
    },
    spot: (at) => spotIn(at, 'Move', 'MoveDirection'),
  },
  isStartPoint: true,
  title(v, { t, nameText }) {
    if (v.type === 'VARIABLE') return v.variable || t('< Variables >')
    if (v.type !== 'RELATIVE') return v.waypoint
    if (v.relative_type === 'TEACHING') return `${v.waypointFrom} ${v.waypointTo}`
    if (v.relative_last_waypoint) return t('Relative to ') + t('Previous waypoint')
    return (
      t('Relative to ') +
      (nameText(v.relative_waypoint || v.relative_variable) || t('<Variable> or <Waypoint>'))
    )
  },
  // VARIABLE needs nothing here; its variable is looked at in `missing`. For typed offsets the
  // waypoint is asked for only if neither the previous waypoint nor a variable is the reference:
  // with one offset filled in, a node without a reference needs `relative_waypoint` and that
  // offset, one with `relative_variable` the offset alone.
  needs(v) {
    if (v.type === 'POSITION') return ['waypoint']
    if (v.type !== 'RELATIVE') return []
    if (v.relative_type === 'TEACHING') return ['waypointFrom', 'waypointTo']
    const hasReference = v.relative_last_waypoint || v.relative_variable
    return [...(hasReference ? [] : (['relative_waypoint'] as const)), ...typedOffsets(v)]
  },
  missing(v, known) {
    const isTyped = v.type === 'RELATIVE' && v.relative_type === 'INPUT'
    // Where a variable is asked for, a feature will do. Both are asked about, so that both lists get read.
    function isLost(name: string) {
      // An empty name is lost. Otherwise both lists must answer a plain false: an answer that is
      // merely not true doesn't report the name.
      if (!name) return true
      const isVariable = known.has('variable', name)
      return !isVariable && known.has('feature', name) === false && isVariable === false
    }
    const isTaught = v.type === 'RELATIVE' && !isTyped
    // Each entry is tied to the mode that uses its field, so what is left over from another mode
    // isn't reported. An empty `variable` or `offset_variable` counts as lost, while an empty
    // `offset_feature` or `relative_variable` is allowed.
    const lost = {
      waypoint: v.type === 'POSITION' && v.waypoint === NO_NAME,
      waypointFrom: isTaught && v.waypointFrom === NO_NAME,
      waypointTo: isTaught && v.waypointTo === NO_NAME,
      variable: v.type === 'VARIABLE' && (v.variable === NO_NAME || isLost(v.variable)),
      offset_feature:
        isTyped &&
        !v.offset_tool_flange &&
        !!v.offset_feature &&
        known.has('feature', v.offset_feature) === false,
      relative_variable: isTyped && !!v.relative_variable && isLost(v.relative_variable),
      offset_variable: isTyped && v.offset_type === 'VARIABLE' && isLost(v.offset_variable),
    }
    const names = Object.keys(lost) as (keyof typeof lost)[]
    // Lost names come first, then malformed offsets, then motion values. A value of 0 counts as
    // lacking too: a JOINT node with `jointSpeed` 0 lists `jointSpeed`.
    return [
      ...names.filter((name) => lost[name]),
      ...(isTyped ? malformedIn(v, known, ...typedOffsets(v)) : []),
      ...(OWN_SPEEDS[v.motionType] ?? []).filter((name) => !v[name]),
    ]
  },
  afterChange: (draft, { id }) => followWay(draft, id),
  afterNaming(draft, { id }, { to }) {
    if (to) draft.store(id, { waypointTo: to.name })
  },
  // Only the `waypoint` field has an anchor, so teaching either end of a taught offset changes
  // nothing here.
  afterTeaching(draft, at, field, baseToFeature) {
    if (field !== 'waypoint' || !baseToFeature) return
    // `before` has to be the anchor from ahead of this teaching, because copies are recognised
    // below by still having the same one.
    const { waypoint: name, baseToFeature: before } = valuesOf(at.node)
    const feature = featureAt(at)
    // The latest teaching under this name decides. It is also a first one if the draft has no
    // record for the name.
    const isFirst = !draft.delta.taught.findLast(({ after }) => after.name === name)?.before
      .hasDefined
    const pallets = referencePointsOf(draft.nodes).map((point) => point.name)
    for (const owner of ownersOf(draft.nodes, name as string)) {
      const v = valuesOf(owner.node)
      // A node that has the name in another field, such as `waypointFrom`, keeps its anchor.
      if (v.waypoint !== name) continue
      const other = featureAt(owner)
      // Nodes that share the waypoint stay at one point. A copied pallet has it beside its own corner, a linked one not.
      const isCopy =
        [other, feature].every((one) => pallets.includes(one)) &&
        (isFirst || isSame(v.baseToFeature, before))
      const isAlike = isSameFeature(other, feature) || isCopy
      // Nodes in the same feature, and copies, take the new anchor. A node in another feature gets
      // that feature's own pose, but only at the first teaching; later `anchor` is false and its
      // stored one stays.
      const anchor = isAlike ? baseToFeature : isFirst && draft.world.featurePose(other)
      if (anchor) draft.store(owner.id, { baseToFeature: anchor })
    }
  },
  onPaste: (draft, { id }) => followMoveType(draft, id),
})
