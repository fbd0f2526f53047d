import { bool, choice, float64, nameOf, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { ancestorsOf } from '@/program/model/outline'
import { is } from '@/program/model/placement'
import { textOf } from '@/shared/program/expression'
import { moveTypeOf, spotIn } from '../common/motion'

export default kind({
  type: { tree: 'DirectionNode', document: 'Direction' },
  icon: 'direction',
  tile: { tab: 'basic', order: 3, label: 'Direction' },
  fields: {
    useSharedFeature: bool(true),
    feature: nameOf('feature', { first: () => 'Base' }),
    directionType: choice(['AXIS', 'EXPRESSION']),
    directionAxis: choice(['X+', 'X-', 'Y+', 'Y-', 'Z+', 'Z-']),
    directionExpression: tokens({ isLate: true }),
    useSharedParameter: bool(true),
    toolSpeed: float64(0.25), // m/s
    toolAcceleration: float64(1.2), // m/s²
    max_distance: float64(0.1), // m
  },
  place: {
    holds: 'steps',
    children: ['Until'],
    within: ['Move'],
    isOffered(at) {
      if (is(at, 'Move'))
        return (
          moveTypeOf(at) === 'MOVE_L' &&
          !ancestorsOf(at).some((above) => moveTypeOf(above) === 'MOVE_J')
        )
      if (is(at, 'Waypoint')) return moveTypeOf(at.parent) === 'MOVE_L'
      return is(at, 'Direction', 'CircleMove', 'Empty')
    },
    spot: (at) => spotIn(at, 'Move'),
  },
  title(v, { t, nameText }) {
    const direction =
      v.directionType === 'EXPRESSION' ? textOf(v.directionExpression) : v.directionAxis || 'X+'
    return `${t('Direction')}:${nameText(v.feature || 'Base')}${direction}`
  },
  needs: (v) => [
    ...(v.useSharedFeature ? [] : (['feature'] as const)),
    ...(v.directionType === 'EXPRESSION' ? (['directionExpression'] as const) : []),
  ],
})
