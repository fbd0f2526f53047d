import { bool, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { refusedExpression, withExpression } from '../common/conditions'

export default kind({
  type: { tree: 'IfNode', document: 'If' },
  icon: 'if',
  tile: { tab: 'advanced', order: 6, label: 'If' },
  fields: { expression: tokens(), checkContinuously: bool(false) },
  place: { holds: 'steps', chain: 'first' },
  title: (v, { t }) => withExpression(t('If'), v),
  needs: () => ['expression'],
  missing: refusedExpression,
})
