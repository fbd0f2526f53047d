/*
 * Defines the Event section, whose condition is stored as plain text and split into tokens only
 * when it is checked or written.
 */
import { text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { tokensOf } from '@/shared/program/expression'
import { isMalformed } from '../common/conditions'
import { SECTION } from '../common/places'

export default kind({
  type: { tree: 'EventNode', document: 'Event' },
  icon: 'thread',
  fields: {
    expressionValue: text('', { key: 'string_expressionValue', isLate: true, isCode: true }),
  },
  place: SECTION,
  // With an empty condition, trimEnd drops the space left after the name.
  title: (v, { t }) => `${t('Event')} ${v.expressionValue}`.trimEnd(),
  // A blank condition is caught before the tokens are checked.
  missing: ({ expressionValue: condition }, known) =>
    condition.trim() && !isMalformed(tokensOf(condition), known) ? [] : ['expressionValue'],
})
