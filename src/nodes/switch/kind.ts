/*
 * Declares the switch node and keeps a flag and a child in step. `hasDefaultCase` is derived from
 * the children, and changing it adds or removes the DefaultCase.
 */
import { bool, newlyOn, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { refusedExpression, withExpression } from '../common/conditions'

const isDefault = ({ labelName }: ProgramNode) => labelName === 'DefaultCase'

export default kind({
  type: { tree: 'SwitchNode', document: 'Switch' },
  icon: 'switch',
  tile: { tab: 'advanced', order: 9, label: 'node.Switch' },
  fields: {
    expression: tokens(),
    syncProgramPointer: newlyOn(),
    hasDefaultCase: bool(false, { derive: (node) => childrenOf(node).some(isDefault) }),
  },
  place: { holds: 'steps', children: ['Case', 'DefaultCase'] },
  title: (v, { t }) => withExpression(t('node.Switch'), v),
  needs: () => ['expression'],
  missing: refusedExpression,
  afterChange(draft, at, { hasDefaultCase }) {
    const cases = childrenOf(at.node)
    // The index is the count of children, so the default is appended: after three cases it goes in
    // at index 3.
    if (hasDefaultCase) draft.put({ parent: at, index: cases.length }, draft.make('DefaultCase'))
    // Compared with false because undefined means that this change left the flag alone, and then
    // the default must stay.
    if (hasDefaultCase === false) draft.remove(...cases.filter(isDefault).map(({ id }) => id))
  },
})
