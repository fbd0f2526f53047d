/*
 * Writes an assignment as one line of script, from an expression or a question to the operator,
 * and answers the renaming of its variable.
 */
import { renaming } from '@box/backend/tree/renaming'
import { inBox } from '@box/kinds'
import { callOf } from '@box/script/quote'
import assignment from './kind'

const QUESTIONS = {
  INPUT_BOOL: 'askBoolean',
  INPUT_INTEGER: 'askInteger',
  INPUT_FLOAT: 'askNumber',
  INPUT_STRING: 'askText',
}

export default inBox(assignment, {
  script(v, lua) {
    // An unknown input mode asks for text, and without a message the variable's name is the
    // question.
    const value =
      v.type === 'OPERATOR'
        ? callOf(QUESTIONS[v.inputMode] ?? QUESTIONS.INPUT_STRING, v.operatorMessage || v.variable)
        : lua.expression(v.expression)
    lua.line(`${lua.variable(v.variable)} = ${value}`)
  },
  functions: ({ tree }) => ({ 'AssignmentNode.renameVariable': renaming(tree, 'variable') }),
})
