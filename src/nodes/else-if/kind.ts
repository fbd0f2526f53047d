/*
 * Defines the ElseIf branch, a middle link of an If chain with a required expression that is also
 * checked for errors.
 */
import { bool, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { after, isOfKind } from '@/program/model/placement'
import { refusedExpression, withExpression } from '../common/conditions'

export default kind({
  type: { tree: 'ElseIfNode', document: 'ElseIf' },
  icon: 'elseif',
  tile: { tab: 'advanced', order: 7, label: 'ElseIf' },
  fields: { expression: tokens(), checkContinuously: bool(false) },
  place: {
    holds: 'steps',
    chain: 'middle',
    isOffered: (at) => isOfKind(at, 'If', 'ElseIf', 'Move'),
    // The new branch goes right after the selected one. A selected Move offers the tile too, but
    // gets no spot from here.
    spot: (at) => (isOfKind(at, 'If', 'ElseIf') ? after(at) : undefined),
  },
  title: (v, { t }) => withExpression(t('ElseIf'), v),
  needs: () => ['expression'],
  missing: refusedExpression,
})
