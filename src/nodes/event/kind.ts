import { text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { nameToken, possibleNames, splitIntoTokens } from '@/shared/program/expression'
import { isMalformed } from '../common/conditions'
import { SECTION } from '../common/places'

const TAGS = [
  ['Io', 'signal'],
  ['Variable', 'variable'],
  ['Feature', 'feature'],
] as const

export default kind({
  type: { tree: 'EventNode', document: 'Event' },
  icon: 'thread',
  fields: {
    expressionValue: text('', { key: 'string_expressionValue', isLate: true, isCode: true }),
  },
  place: SECTION,
  title: (v, { t }) => `${t('Event')} ${v.expressionValue}`.trimEnd(),
  missing({ expressionValue: condition }, known) {
    // A name of one word reads as a value anyway.
    const names = possibleNames(condition)
      .filter((name) => name.includes(' '))
      .flatMap((name) =>
        TAGS.filter(([, sort]) => known.has(sort, name)).map(([tag]) => nameToken(tag, name)),
      )
    const isWrong = !condition.trim() || isMalformed(splitIntoTokens(condition, names), known)
    return isWrong ? ['expressionValue'] : []
  },
})
