import { withOwnIds } from '@/program/model/edits'
import { kindOf } from '@/program/model/kinds'
import { thingsOf } from '@/program/model/references'
import type { Side } from '@/program/model/world'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Box } from '../box'
import { sideInBox, STAGES } from '../kinds'
import { ScriptWriter } from './writer'

const stageOf = (node: ProgramNode) => STAGES.indexOf(sideInBox(kindOf(node))?.stage ?? STAGES[0])

/** The nodes of the top level, in the order in which a run comes to them. */
export const inRunOrder = (nodes: readonly ProgramNode[]) =>
  nodes.toSorted((a, b) => stageOf(a) - stageOf(b))

/** The script of a tree or a document. With `startLine` the main program begins at that node. */
export function generate(box: Box, given: readonly ProgramNode[], side: Side, startLine?: number) {
  const nodes = withOwnIds(given)
  const lua = new ScriptWriter(box, nodes, side, startLine)
  const tcp = box.installation.data.tcps.find(({ isDefault }) => isDefault)
  if (tcp) lua.call('setTcp', tcp.name)
  for (const { sort, name } of thingsOf(nodes)) {
    if (sort === 'loop') lua.line(`${lua.variable(name)} = 0`)
    if (sort === 'timer') lua.call('resetTimer', name)
  }
  lua.children(inRunOrder(nodes))
  lua.call('finishMoves')
  return lua.text
}
