/*
 * Describes the assign node. Its `type` decides whether the value comes from an expression or from
 * the operator, and the title and the checks follow that choice.
 */
import { choice, named, newlyOn, text, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { valuesOf } from '@/program/model/values'
import { textOf } from '@/shared/program/expression'
import { refusedExpression } from '../common/conditions'

const PROMPTS = {
  INPUT_BOOL: 'get boolean',
  INPUT_INTEGER: 'get integer',
  INPUT_FLOAT: 'get float',
  INPUT_STRING: 'get string',
} as const

export default kind({
  type: { tree: 'AssignmentNode', document: 'Assignment' },
  icon: 'assignment',
  tile: { tab: 'basic', order: 8, label: 'Assign' },
  fields: {
    expression: tokens(),
    inputMode: choice(['INPUT_BOOL', 'INPUT_INTEGER', 'INPUT_FLOAT', 'INPUT_STRING']),
    operatorMessage: text(''),
    type: choice(['EXPRESSION', 'OPERATOR']),
    variable: named('variable'),
    syncProgramPointer: newlyOn({ oldKey: 'Bool_sync' }),
  },
  title(v, { t }) {
    if (v.type !== 'OPERATOR') return `${v.variable}:=${textOf(v.expression)}`
    // The message goes before the kind of input: with neither a message nor a known mode, the name
    // stands alone; an integer gives 'x:= <get integer>'.
    if (v.operatorMessage) return `${v.variable}:='${v.operatorMessage}'`
    return v.inputMode in PROMPTS ? `${v.variable}:= <${t(PROMPTS[v.inputMode])}>` : v.variable
  },
  needs: ({ type }) => (type === 'OPERATOR' ? ['variable'] : ['variable', 'expression']),
  missing(v, known) {
    // This name counts as no variable chosen, although the field isn't empty.
    if (v.variable === '__VAR') return ['variable']
    return v.type === 'OPERATOR' ? [] : refusedExpression(v, known)
  },
  afterChange(draft, { id, node }) {
    // In a document, a question to the operator gets this switched on after each change, so it
    // doesn't stay off there.
    if (draft.world.side === 'document' && valuesOf(node).type === 'OPERATOR')
      draft.store(id, { syncProgramPointer: true })
  },
})
