/*
 * Declares a circle move, which holds a via point and an end point and stands within a Move. Most
 * of its fields only matter for a full circle with counted turns.
 */
import { bool, float32, int32 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { after, firstIn, isBelow, isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import { moveTypeOf } from '../common/motion'

export default kind({
  type: { tree: 'CircleNode', document: 'CircleMove' },
  icon: 'circleMove',
  tile: { tab: 'basic', order: 4, label: 'Circle' },
  fields: {
    circle_path_mode: int32(0), // 0: unconstrained, 1: fixed, 2: by the via point
    full_circle: bool(false),
    number_of_turns_selection: bool(false, { isLate: true }),
    number_of_turns: int32(1, { isLate: true }),
    decimal_of_turns: float32(0, { isLate: true }),
  },
  place: {
    children: ['Waypoint'],
    locksChildren: true,
    within: ['Move'],
    // Not offered on a MOVE_S, nor among the points of another circle or the children of a
    // Direction, where no circle can stand.
    isOffered: (at) =>
      (isOfKind(at, 'Move') && moveTypeOf(at) !== 'MOVE_S') ||
      (isBelow(at, 'Move') && !isOfKind(at.parent, 'CircleMove', 'Direction')),
    spot(at) {
      if (isOfKind(at, 'Move')) return firstIn(at)
      if (isOfKind(at.parent, 'Move')) return after(at)
    },
  },
  firstChildren: (draft) => [draft.make('Waypoint'), draft.make('Waypoint')], // the via point and the end
  title: (_, { t }) => t('Circle'),
  afterChange(draft, { id, node }, changed) {
    if (draft.world.side !== 'document') return
    // Turns belong to a full circle, so giving that up also gives up their selection.
    if (changed.full_circle === false) draft.store(id, { number_of_turns_selection: false })
    // Once turns are asked for, a document has both parts of them.
    const { number_of_turns_selection, number_of_turns, decimal_of_turns } = valuesOf(node)
    // Stores the values as read, so a default that was never written, such as 1 turn, gets into
    // the document too.
    if (number_of_turns_selection) draft.store(id, { number_of_turns, decimal_of_turns })
  },
})
