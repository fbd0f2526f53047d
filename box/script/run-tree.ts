import { isComplete } from '@/program/model/judge'
import { outlineOf } from '@/program/model/outline'
import { sdkErrorText } from '@/shared/messages/error-texts'
import type { Box } from '../box'
import { failureText } from '../controller/failure'
import { Refusal } from '../doors/refusal'
import { generate } from './generate'

const NOT_STARTED = 5301

/** Starts the open program, or refuses. Its breakpoints are those that its nodes have when they are reached. */
export function runTree(box: Box) {
  const { tree, program } = box
  tree.review()
  if (!isComplete(tree.nodes))
    throw new Refusal(NOT_STARTED, failureText('The program is incomplete'), '程序未定义完整')

  const { places } = outlineOf(tree.nodes)
  const isBreakpoint = (line: number) => !!tree.find(places[line - 1]?.id)?.node.isBreakPoint
  const code = program.start(generate(box, tree.nodes, 'tree'), isBreakpoint)
  if (code) throw new Refusal(NOT_STARTED, sdkErrorText(code) ?? `Error ${code}`)
}
