import { inBox } from '@box/kinds'
import { callOf } from '@box/script/quote'
import { isExpression } from '@/program/model/fields'
import { fieldsOf, valuesOf } from '@/program/model/values'
import { textOf, type ExpressionToken } from '@/shared/program/expression'
import initVariables, { startIn } from './kind'

export default inBox(initVariables, {
  stage: 'startValues',
  script(_, lua) {
    const { node } = lua.at
    const held = Object.entries(fieldsOf(node)).flatMap(([key, field]) =>
      field.about
        ? [{ name: field.about.name, isStart: isExpression(field), value: valuesOf(node)[key] }]
        : [],
    )
    const kept = held.filter(({ isStart, value }) => !isStart && value).map(({ name }) => name)
    for (const name of kept) lua.line(`${lua.variable(name)} = ${callOf('getLastValue', name)}`)

    for (const { name, isStart, value } of held) {
      const tokens = value as ExpressionToken[]
      if (!isStart || !tokens.length) continue
      const assignment = `${lua.variable(name)} = ${lua.expression(tokens)}`
      lua.line(
        kept.includes(name) ? `if ${lua.variable(name)} == nil then ${assignment} end` : assignment,
      )
    }
  },
  functions: ({ tree, named }) => ({
    'InitVariablesNode.getAllVariable'(id) {
      const values = valuesOf(tree.at(id).node)
      return Object.fromEntries(
        named.names('variable').map((name) => {
          const { start: express = [], isKept: keepValue = false } = startIn(values, name)
          return [name, { express, displayExpress: textOf(express), keepValue }]
        }),
      )
    },
  }),
})
