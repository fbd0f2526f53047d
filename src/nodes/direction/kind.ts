/*
 * Defines the Direction node, a straight motion over a set distance along an axis or an
 * expression. It lives in a Move and can share that Move's feature and speeds. followMove renews
 * what is shared after a change and after a paste, since a pasted node may have come under another
 * Move.
 */
import { bool, choice, float64, nameOf, text, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { ancestorsOf } from '@/program/model/outline'
import { isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import { textOf } from '@/shared/program/expression'
import { malformedIn } from '../common/conditions'
import { moveTypeOf, spotIn } from '../common/motion'
import { AXES, followMove, sharedValuesOf, vectorTokens } from './follow'

export default kind({
  type: { tree: 'DirectionNode', document: 'Direction' },
  icon: 'direction',
  tile: { tab: 'basic', order: 3, label: 'Direction' },
  fields: {
    useSharedFeature: bool(true),
    feature: nameOf('feature', { first: () => 'Base' }),
    moveFeature: text('', { isDropped: true, only: 'document' }), // for a tree's title, and no parameter of it
    directionType: choice(['AXIS', 'EXPRESSION']),
    directionAxis: choice([...AXES]),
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
    // Only linear motion can hold a Direction. A Move must be MOVE_L itself and have no MOVE_J
    // above it, while a Waypoint is judged by its parent.
    isOffered(at) {
      if (isOfKind(at, 'Move'))
        return (
          moveTypeOf(at) === 'MOVE_L' &&
          !ancestorsOf(at).some((above) => moveTypeOf(above) === 'MOVE_J')
        )
      if (isOfKind(at, 'Waypoint')) return moveTypeOf(at.parent) === 'MOVE_L'
      return isOfKind(at, 'Direction', 'CircleMove', 'Empty')
    },
    spot: (at) => spotIn(at, 'Move'),
  },
  // The values start from the parent's. Without one, sharedValuesOf gets an empty object and gives
  // Base, 0.1 and 1.2, so toolSpeed does not start at its field default of 0.25.
  firstValues: ({ parent }) => ({
    ...sharedValuesOf(parent ? valuesOf(parent.node) : {}),
    directionExpression: vectorTokens('X+'),
  }),
  title(v, { t, nameText }) {
    const direction =
      v.directionType === 'EXPRESSION' ? textOf(v.directionExpression) : v.directionAxis || 'X+'
    // moveFeature is filled only in a tree, and only when the Move's feature differs from the
    // node's own. Otherwise it is empty and the own feature shows.
    const feature = (v.useSharedFeature && v.moveFeature) || v.feature || 'Base'
    return `${t('Direction')}:${nameText(feature)}${direction}`
  },
  needs: (v) => [
    ...(v.useSharedFeature ? [] : (['feature'] as const)),
    ...(v.directionType === 'EXPRESSION' ? (['directionExpression'] as const) : []),
  ],
  // An expression left over from before is not checked while the type is AXIS.
  missing: (v, known) =>
    v.directionType === 'EXPRESSION' ? malformedIn(v, known, 'directionExpression') : [],
  afterChange(draft, { id }, { directionType, directionAxis }) {
    followMove(draft, id)
    if (draft.world.side !== 'document') return
    // A document has the axis also as a vector. Another type begins at X+.
    const axis = directionType ? 'X+' : directionAxis
    // A new type wins over an axis given in the same change. With only directionAxis set to Z-,
    // the vector stored next is {0.0,0.0,-1.0}.
    if (axis) draft.store(id, { directionAxis: axis })
    // On a switch to EXPRESSION the axis returns to X+, but the expression already there is kept.
    if (axis && directionType !== 'EXPRESSION')
      draft.store(id, { directionExpression: vectorTokens(axis) })
  },
  onPaste: (draft, { id }) => followMove(draft, id),
})
