import { float64, nameOf, newlyOn } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import { beyondLimits, feature, frameNeeds } from '../common/motion'

export default kind({
  type: { tree: 'MoveDirectionNode', document: 'MoveDirection' },
  icon: 'moveDirection',
  fields: {
    toolSpeed: float64(0.25), // m/s
    toolAcceleration: float64(1.2), // m/s²
    useActiveTCP: newlyOn(),
    tcp: nameOf('tcp', { isDropped: true }),
    feature,
  },
  place: {
    children: ['Waypoint'],
    within: ['Assembly'],
    offersOnly: ({ node }) => (childrenOf(node).length < 2 ? ['Waypoint'] : []),
  },
  firstChildren: (draft) => [draft.make('Waypoint'), draft.make('Waypoint')],
  title: (_, { t }) => t('force.Direction'),
  needs: frameNeeds,
  missing(v, known, node) {
    const speeds = beyondLimits(v, known, 'toolSpeed', 'toolAcceleration')
    return childrenOf(node).length < 2 ? [...speeds, 'children'] : speeds
  },
})
