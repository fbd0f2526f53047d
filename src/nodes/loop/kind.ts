import { bool, choice, int32, named, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { textOf } from '@/shared/program/expression'
import { refusedExpression } from '../common/conditions'

export default kind({
  type: { tree: 'LoopNode', document: 'Loop' },
  icon: 'loop',
  tile: { tab: 'advanced', order: 4, label: 'Loop' },
  fields: {
    type: choice(['ALWAYS', 'COUNTER', 'EXPRESSION']),
    loopCount: int32(0),
    variable: named('loop', { isNewOnPaste: true }),
    expression: tokens(),
    evaluateContinously: bool(false),
  },
  place: { holds: 'steps' },
  title: (v, { t }) =>
    ({
      ALWAYS: v.variable,
      COUNTER: `${v.variable} ${t('%1 times', v.loopCount)}`,
      EXPRESSION: `${v.variable} ${textOf(v.expression)}`,
    })[v.type] ?? t('Loop'),
  needs: ({ type }) => (type === 'EXPRESSION' ? ['expression'] : []),
  missing(v, known) {
    if (v.type === 'EXPRESSION') return refusedExpression(v, known)
    return ['ALWAYS', 'COUNTER'].includes(v.type) ? [] : ['type']
  },
  afterChange(draft, { id }, { type }) {
    if (draft.world.side === 'document' && type && type !== 'EXPRESSION')
      draft.store(id, { evaluateContinously: false })
  },
})
