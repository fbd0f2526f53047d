import { bool, choice, float64, nameOf } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import {
  feature,
  frameNeeds,
  jointAcceleration,
  jointSpeed,
  toolAcceleration,
  toolSpeed,
} from '../common/motion'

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
    useActiveTCP: bool(true),
    useJoints: bool(false),
    feature,
    tcp: nameOf('tcp', { isDropped: true }),
  },
  place: { holds: 'steps' },
  firstChildren: (draft) => [draft.make('Waypoint')],
  title: ({ type }) => `Move${type.slice(-1)}`,
  needs: frameNeeds,
  missing: ({ type }, _, node) =>
    type === 'MOVE_S' && childrenOf(node).length < 3 ? ['children'] : [],
})
