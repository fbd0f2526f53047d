/*
 * Describes the Until node: its stop condition, where it may be placed, its title and its checks.
 * `type` selects the condition, and `expressionOf` tells both `needs` and `missing` which
 * expression field counts for it, if any. After a change `fillDocument` completes a document's
 * values first, and then those of the unused sort of input are reset.
 */
import { bool, choice, float64, nameOf, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { after, firstIn, isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import { frameHolderOf } from '@/program/model/waypoints'
import { textOf } from '@/shared/program/expression'
import { length, show } from '@/shared/formats/units'
import { malformedIn, thresholdText } from '../common/conditions'
import { jointAcceleration } from '../common/motion'
import { fillDocument } from './rules'

const isLate = true // a document has them from its first edit
const oldKey = 'Float64_deceleration'

/** The field with the expression that the present condition asks for. */
function expressionOf({ type, useExpression }: { type: string; useExpression: boolean }) {
  if (type === 'EXPRESSION') return 'expression'
  return type === 'DISTANCE' && useExpression ? 'expressionDistance' : undefined
}

export default kind({
  type: { tree: 'UntilNode', document: 'Until' },
  icon: 'until',
  tile: { tab: 'basic', order: 5, label: 'Until' },
  fields: {
    type: choice(
      ['NONE', 'EXPRESSION', 'IO_INPUT', 'TOOL_CONTACT', 'DISTANCE', 'REACHED_WAYPOINT'],
      { isLate, inDocument: ['NONE', ''] },
    ),
    expression: tokens({ isLate }),
    useSharedDec: bool(true, { isLate }),
    deceleration: float64(1.2, { isLate, only: 'document' }), // the one of the next two that its Move uses
    cartesionDeceleration: float64(1.2, { isLate, oldKey }), // m/s²
    angularDeceleration: float64(jointAcceleration.start, { isLate, oldKey }), // rad/s²
    moveToContactPoint: bool(true, { isLate }),
    distance: float64(0.02, { isLate }), // m
    ioInputSelection: choice(['DIGITAL_INPUT', 'ANALOG_INPUT'], { isLate }),
    io: nameOf('input', { isLate, alsoNone: '<Output>' }),
    digitalValue: bool(false, { isLate }),
    compareOperator: choice(['LESS_THAN', 'GREATER_THAN'], { isLate }),
    analogValue: float64(0, { isLate }), // V or mA
    useExpression: bool(false, { isLate }),
    expressionDistance: tokens({ isLate }),
    useBlend: bool(false, { isLate }),
    blendRadius: float64(0.02, { isLate }), // m
  },
  place: {
    takesSteps: true,
    within: ['Direction', 'Waypoint'],
    // A waypoint is offered an Until only if it sits directly in a Move or CircleMove. Elsewhere
    // the place must be a Direction, an Until, or a direct child of a Direction.
    isOffered: (at) =>
      isOfKind(at, 'Waypoint')
        ? isOfKind(at.parent, 'Move', 'CircleMove')
        : isOfKind(at, 'Direction', 'Until') || isOfKind(at.parent, 'Direction'),
    // Inside a Direction or Waypoint the Until becomes the first child; from any other offered
    // place it goes right after that node.
    spot: (at) => (isOfKind(at, 'Direction', 'Waypoint') ? firstIn(at) : after(at)),
  },
  // A new Until starts from the accelerations of the Move it belongs to. With `||` a zero falls
  // back as well as a missing value: a `toolAcceleration` of 0 gives 1.2.
  firstValues({ parent }) {
    const move = parent && frameHolderOf(parent)
    const shared = move ? (valuesOf(move.node) as Record<string, number>) : {}
    return {
      cartesionDeceleration: shared.toolAcceleration || 1.2,
      angularDeceleration: shared.jointAcceleration || jointAcceleration.start,
    }
  },
  title(v, wording) {
    const { t, units } = wording
    const [distance, { unit }] = [show(v.distance, length, units), length(units)]
    // Serves the IO_INPUT title alone. A digital input that is awaited as false adds `=Low` to its
    // name, in the user's language.
    const level =
      v.ioInputSelection === 'ANALOG_INPUT'
        ? thresholdText(v.io, v.compareOperator, v.analogValue, wording)
        : `=${t(v.digitalValue ? 'High' : 'Low')}`
    // Every title is built before `type` picks one, so each entry must cope with the values of a
    // condition that isn't chosen. A type outside the table gets the plain title.
    return (
      {
        NONE: t('Until'),
        EXPRESSION: `${t('Until Expression')} ${textOf(v.expression)}`,
        TOOL_CONTACT: v.moveToContactPoint
          ? t('Until Contact:retract %1', distance) + unit
          : t('Until Contact'),
        IO_INPUT: v.io ? `${t('Until')} ${v.io}${level}` : t('Until IO'),
        DISTANCE: v.useExpression
          ? t('Until Expression Distance: %1 m', textOf(v.expressionDistance))
          : t('Until Fixed Distance: %1 %2', distance, unit),
        REACHED_WAYPOINT: t('Until Reached: '),
      }[v.type] ?? t('Until')
    )
  },
  needs(v) {
    const expression = expressionOf(v)
    if (expression) return [expression]
    return v.type === 'IO_INPUT' ? ['io'] : []
  },
  // Only the expression in use is checked, so a malformed `expression` left behind isn't reported
  // once the condition is IO_INPUT.
  missing(v, known) {
    const expression = expressionOf(v)
    if (expression) return malformedIn(v, known, expression)
    return v.type === 'NONE' ? ['type'] : []
  },
  afterChange(draft, { id, node }, changed) {
    fillDocument(draft, id)
    // `in` also notices an `io` that was changed to an empty value, which a test of its truth
    // would miss.
    if (draft.world.side !== 'document' || !('io' in changed || changed.ioInputSelection)) return
    // With a new input, what the other sort of input has begins afresh.
    const { io, ioInputSelection, digitalValue } = valuesOf(node)
    // With no input named this is false, even when the selection is DIGITAL_INPUT.
    const isDigital = !!io && ioInputSelection === 'DIGITAL_INPUT'
    // Choosing another analog input of the same sort skips this and keeps its threshold. `changed`
    // is spread last, so a threshold given in the same change wins over the reset.
    if (isDigital || changed.ioInputSelection)
      draft.store(id, { compareOperator: 'LESS_THAN', analogValue: 0, ...changed })
    if (!isDigital && digitalValue) draft.store(id, { digitalValue: false })
  },
})
