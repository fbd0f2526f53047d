/*
 * Describes the Wait node, whose `type` picks no wait, a time or one of three conditions.
 * CONDITIONS links each condition to the field it can't do without, which drives both `needs` and
 * the rule for the time-out. The start values of the details are gathered in FRESH, from which
 * `afterChange` clears leftovers in a document.
 */
import { bool, choice, float32, float64, nameOf, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { configOf, valuesOf } from '@/program/model/values'
import { textOf } from '@/shared/program/expression'
import { refusedExpression, thresholdText } from '../common/conditions'

const CONDITIONS = {
  DIGITAL_INPUT: 'digitalInput',
  ANALOG_INPUT_VOLTAGE: 'analogInput',
  EXPRESSION_INPUT: 'expression',
} as const
/**
 * Narrows the string so that it can index CONDITIONS; TIME, NO_WAIT and NO_TYPE give false.
 */
export const isCondition = (type: string): type is keyof typeof CONDITIONS => type in CONDITIONS

const input = nameOf('input', { alsoNone: '<Input>' })

/** What belongs to one of the choices. */
const details = {
  digitalInput: input,
  analogInput: input,
  waitTime: float64(0.01), // s
  di_value: bool(false),
  compareOperator: choice(['LESS_THAN', 'GREATER_THAN']),
  floatValue: float32(4), // V or mA
  expression: tokens(),
}
/**
 * Built from the definitions, so a detail added there is reset too.
 */
const FRESH = Object.fromEntries(Object.entries(details).map(([name, { start }]) => [name, start]))

export default kind({
  type: { tree: 'WaitNode', document: 'Wait' },
  icon: 'wait',
  tile: { tab: 'basic', order: 12, label: 'Wait' },
  fields: {
    type: choice([
      'NO_TYPE',
      'NO_WAIT',
      'TIME',
      'DIGITAL_INPUT',
      'ANALOG_INPUT_VOLTAGE',
      'EXPRESSION_INPUT',
    ]),
    ...details,
    timeout: float64(0, { isLate: true }), // s; 0: none
  },
  // Undefined marks a wait that isn't settled: a digital wait without an input is titled plain
  // `Wait`, while a time of 0.5 gives `Wait: 0.5s`.
  title(v, wording) {
    const { t } = wording
    const awaited = {
      NO_TYPE: undefined,
      NO_WAIT: '0',
      TIME: `${v.waitTime}s`,
      DIGITAL_INPUT: v.digitalInput
        ? `${v.digitalInput}==${t(v.di_value ? 'High' : 'Low')}`
        : undefined,
      ANALOG_INPUT_VOLTAGE: v.analogInput
        ? v.analogInput + thresholdText(v.analogInput, v.compareOperator, v.floatValue, wording)
        : undefined,
      EXPRESSION_INPUT: textOf(v.expression),
    }[v.type]
    return awaited === undefined ? t('Wait') : `${t('Wait')}: ${awaited}`
  },
  needs: ({ type }) => (isCondition(type) ? [CONDITIONS[type]] : []),
  missing(v, known) {
    if (v.type === 'NO_TYPE') return ['type']
    return v.type === 'EXPRESSION_INPUT' ? refusedExpression(v, known) : []
  },

  // In a document each choice begins afresh, and only a condition has a time-out.
  afterChange(draft, { id, node }, changed) {
    if (draft.world.side !== 'document') return
    if (changed.type) {
      draft.store(id, { ...FRESH, ...changed })
      // Read after the store above, so the config patched back has the fresh values. The time-out
      // is taken out and returns only for a condition, as 0 unless the change gave one: going from
      // DIGITAL_INPUT to TIME drops the key.
      const { Float64_timeout: _, ...config } = configOf(draft.at(id).node)
      const timeout = isCondition(changed.type) && { Float64_timeout: changed.timeout ?? 0 }
      draft.patch(id, { config: { ...config, ...timeout } })
    } else if ('digitalInput' in changed || 'analogInput' in changed) {
      const { di_value, compareOperator, floatValue } = valuesOf(node)
      // A new digital input keeps `di_value` and sends the threshold back to its start of 4. A
      // digital input changed to empty takes the other branch, which keeps the comparison and
      // threshold instead.
      const kept = changed.digitalInput ? { di_value } : { compareOperator, floatValue }
      draft.store(id, { ...FRESH, ...kept, ...changed })
    }
  },
})
