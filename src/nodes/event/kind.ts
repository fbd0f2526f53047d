import { text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { SECTION } from '../common/places'

export default kind({
  type: { tree: 'EventNode', document: 'Event' },
  icon: 'thread',
  fields: { expressionValue: text('', { key: 'string_expressionValue', isLate: true }) },
  place: SECTION,
  title: (v, { t }) => `${t('Event')} ${v.expressionValue}`.trimEnd(),
})
