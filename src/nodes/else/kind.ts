/*
 * Defines the Else branch, which closes an If chain and has no fields.
 */
import { kind } from '@/program/model/kind'
import type { Place } from '@/program/model/outline'
import { branchesFrom, isOfKind } from '@/program/model/placement'

/**
 * The chain must have a branch for the ! to hold, so callers first check for an If or ElseIf.
 */
const lastBranch = (at: Place) => branchesFrom(at).at(-1)!

export default kind({
  type: { tree: 'ElseNode', document: 'Else' },
  icon: 'else',
  tile: { tab: 'advanced', order: 8, label: 'Else' },
  explanation:
    'This is what will happen in case none of the aboveconditions are evaluated to true.',
  fields: {},
  place: {
    holds: 'steps',
    chain: 'last',
    isOffered: (at) =>
      isOfKind(at, 'Move') || (isOfKind(at, 'If', 'ElseIf') && lastBranch(at).labelName !== 'Else'),
    // Whichever branch is selected, Else goes behind the last one: with If at 2 and ElseIf at 3,
    // the index is 4.
    spot: (at) =>
      isOfKind(at, 'If', 'ElseIf')
        ? { parent: at.parent, index: at.siblings.indexOf(lastBranch(at)) + 1 }
        : undefined,
  },
  title: (_, { t }) => t('Else'),
})
