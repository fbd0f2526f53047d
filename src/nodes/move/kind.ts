import { bool, choice, float64, nameOf, newlyOn } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf, everyNode } from '@/program/model/outline'
import {
  beyondLimits,
  feature,
  frameNeeds,
  jointAcceleration,
  jointSpeed,
  toolAcceleration,
  toolSpeed,
} from '../common/motion'
import { followMove } from '../direction/follow'
import { fillDocument } from '../until/rules'
import { followMoveType } from '../waypoint/follow'

export const BLEND_RANGE = { min: 0.001, max: 1 } // m

/** The types that the form offers. Others come only from files. */
const NAMES = { MOVE_J: 'MoveJ', MOVE_L: 'MoveL', MOVE_S: 'MoveS' } as const

export default kind({
  type: { tree: 'MoveNode', document: 'Move' },
  icon: 'move',
  tile: { tab: 'basic', order: 1, label: 'Move' },
  fields: {
    type: choice(['MOVE_J', 'MOVE_L', 'MOVE_S', 'MOVE_P', 'MOVE_T']),
    jointSpeed,
    jointAcceleration,
    toolSpeed,
    toolAcceleration,
    blendRadius: float64(0.025), // m
    useActiveTCP: newlyOn(),
    useJoints: bool(false),
    feature,
    tcp: nameOf('tcp', { isDropped: true }),
  },
  place: { holds: 'steps' },
  firstChildren: (draft) => [draft.make('Waypoint')],
  title: ({ type }, { t }) =>
    type in NAMES ? t(NAMES[type as keyof typeof NAMES]) : `Move${type.slice(-1)}`,
  needs: frameNeeds,
  missing(v, known, node) {
    if (v.type === 'MOVE_L') {
      const isBlendWrong = v.blendRadius < BLEND_RANGE.min || v.blendRadius > BLEND_RANGE.max
      const speeds = beyondLimits(v, known, 'toolSpeed', 'toolAcceleration')
      return isBlendWrong ? [...speeds, 'blendRadius'] : speeds
    }
    if (v.type !== 'MOVE_J' && v.type !== 'MOVE_S') return []
    const speeds = beyondLimits(v, known, 'jointSpeed', 'jointAcceleration')
    return v.type === 'MOVE_S' && childrenOf(node).length < 3 ? [...speeds, 'children'] : speeds
  },
  afterChange(draft, { node }, { type }) {
    for (const { id, labelName } of everyNode(childrenOf(node))) {
      if (labelName === 'Direction') followMove(draft, id)
      if (type && labelName === 'Waypoint') followMoveType(draft, id)
      if (type && labelName === 'Until') fillDocument(draft, id)
    }
  },
})
