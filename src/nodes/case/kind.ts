import { int32 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import { is } from '@/program/model/placement'

export default kind({
  type: { tree: 'CaseNode', document: 'Case' },
  icon: 'case',
  tile: { tab: 'advanced', order: 10, label: 'Case' },
  fields: { caseNumber: int32(0) },
  place: {
    holds: 'steps',
    takesSteps: true,
    within: ['Switch'],
    isOffered: (at) => is(at, 'Switch') || is(at.parent, 'Switch'),
    // Last, but before the default.
    spot(at) {
      const parent = is(at, 'Switch') ? at : at.parent
      if (!parent) return
      if (is(at, 'Empty', 'DefaultCase')) return { parent, index: at.index }
      const cases = childrenOf(parent.node)
      const isBeforeLast = ['DefaultCase', 'Empty'].includes(cases.at(-1)?.labelName ?? '')
      return { parent, index: cases.length - Number(isBeforeLast) }
    },
  },
  firstValues: ({ index }) => ({ caseNumber: index }),
  title: (v, { t }) => `${t('Case')} ${v.caseNumber}`,
})
