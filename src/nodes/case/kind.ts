/*
 * Declares a case of a Switch, where it may stand and which number it gets. New and pasted cases
 * both go through freeNumber, so neither repeats a number of their siblings.
 */
import { int32 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf, type Place } from '@/program/model/outline'
import { isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'

/** The next free number from `wanted`: of two cases with one number the later would never run. */
function freeNumber(wanted: number, parent?: Place, ownId?: string) {
  const others = parent ? childrenOf(parent.node).filter(({ id }) => id !== ownId) : []
  const taken = others.map((node) => valuesOf(node).caseNumber)
  // With 0, 1 and 3 taken, a wanted 1 becomes 2.
  while (taken.includes(wanted)) wanted++
  return wanted
}

export default kind({
  type: { tree: 'CaseNode', document: 'Case' },
  icon: 'case',
  tile: { tab: 'advanced', order: 10, label: 'Case' },
  fields: { caseNumber: int32(0) },
  place: {
    holds: 'steps',
    takesSteps: true,
    within: ['Switch'],
    isOffered: (at) => isOfKind(at, 'Switch') || isOfKind(at.parent, 'Switch'),
    // Last, but before the default.
    spot(at) {
      const parent = isOfKind(at, 'Switch') ? at : at.parent
      if (!parent) return
      // The new case takes the place of the selected default or empty node, which moves behind it.
      if (isOfKind(at, 'Empty', 'DefaultCase')) return { parent, index: at.index }
      const cases = childrenOf(parent.node)
      const isBeforeLast = ['DefaultCase', 'Empty'].includes(cases.at(-1)?.labelName ?? '')
      // Of two cases and a default, the length 3 less 1 gives index 2, just before the default.
      return { parent, index: cases.length - Number(isBeforeLast) }
    },
  },
  firstValues: ({ parent, index }) => ({ caseNumber: freeNumber(index, parent) }),
  title: (v, { t }) => `${t('Case')} ${v.caseNumber}`,
  onPaste(draft, { id, node, parent }) {
    if (!draft.pasted.includes(id)) return // pasted with its Switch
    // Its own id is left out of the count, or its present number would seem taken.
    draft.store(id, { caseNumber: freeNumber(valuesOf(node).caseNumber as number, parent, id) })
  },
})
