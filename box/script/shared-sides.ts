/*
 * Gives several kinds of nodes one way to write their Lua: a sequence hands its children over as a
 * function under its name, and a conditional branch supplies the test that `ScriptWriter` puts in
 * its head.
 */
import type { Field } from '@/program/model/fields'
import type { ExpressionToken } from '@/shared/program/expression'
import type { Sequence } from '../controller/lua/protocol'
import type { InBox } from '../kinds'
import { quote } from './quote'

// What several kinds have alike as their side in the box.

export const sequenceInBox = (name: Sequence): InBox<{}> => ({
  isLabelInside: true,
  // The label goes inside the function, so it is set when the sequence runs, not when it is handed
  // over.
  script(_, lua) {
    const body = () => {
      lua.label()
      lua.children()
    }
    lua.routine(`setSequence(${quote(name)}, function()`, body, 'end)')
  },
})

export const conditionalBranch: InBox<{
  expression: Field<ExpressionToken[]>
  checkContinuously: Field<boolean>
}> = {
  condition: (v, lua) => lua.expression(v.expression),
  script(v, lua) {
    if (v.checkContinuously) lua.watched(lua.expression(v.expression), lua.children)
    else lua.children()
  },
}
