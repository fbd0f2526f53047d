import { bool, text, tokens, type Fields, type Values } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { valuesOf } from '@/program/model/values'
import type { ExpressionToken } from '@/shared/program/expression'
import { isMalformed } from '../common/conditions'

export const KEEP_PREFIX = '_keep_'

const keyed = (start: string, name: string) => ({
  key: start + name,
  about: { sort: 'variable' as const, name, keyFor: (other: string) => start + other },
})
const startValue = (name: string) => tokens({ ...keyed('Expression_', name), inDocument: [[], ''] })
const keepFlag = (name: string) => bool(false, keyed('Bool_keep_', name))

/** What the node's values hold for one variable. */
export const startIn = (values: Values, name: string) => ({
  start: Array.isArray(values[name]) ? (values[name] as ExpressionToken[]) : undefined,
  isKept: values[KEEP_PREFIX + name] as boolean | undefined,
})

export default kind({
  type: { tree: 'InitVariablesNode', document: 'InitVariables' },
  icon: 'initVariables',
  fields: { select_varname: text('', { isLate: true }) } as Fields,
  // A tree has the two values of the variable x as `x` and `_keep_x`.
  moreFields: {
    ofKey(key) {
      const [, start, name] = /^(Expression_|Bool_keep_)(.+)$/s.exec(key) ?? []
      if (start)
        return start === 'Expression_'
          ? [name, startValue(name)]
          : [KEEP_PREFIX + name, keepFlag(name)]
    },
    ofName: (name) =>
      name.startsWith(KEEP_PREFIX) ? keepFlag(name.slice(KEEP_PREFIX.length)) : startValue(name),
  },
  place: {
    isTop: true,
    isBarrier: true,
    forbids: ['up', 'down', 'cut', 'copy', 'paste', 'delete', 'disabled'],
    offersOnly: () => ['SubProgram', 'Thread'],
  },
  title: (_, { t }) => t('Init Variables'),
  missing: (_, known, node) =>
    Object.entries(valuesOf(node))
      .filter(([, value]) => Array.isArray(value) && isMalformed(value, known))
      .map(([name]) => name),
})
