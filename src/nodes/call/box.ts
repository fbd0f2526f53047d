import { inBox } from '@box/kinds'
import { Incomplete } from '@box/script/names'
import { quote } from '@box/script/quote'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import call from './kind'

const find = (name: string, nodes: readonly ProgramNode[]) =>
  nodes.find(
    (node) => node.labelName === 'SubProgram' && !node.disabled && valuesOf(node).subProg === name,
  )

export default inBox(call, {
  leadsTo: (v, nodes) => find(v.subprog, nodes),
  script(v, lua) {
    if (!find(v.subprog, lua.nodes))
      throw new Incomplete('The sub-program is missing or suppressed')
    lua.line(`subPrograms[${quote(v.subprog)}]()`)
  },
})
