import type { ProgramNode } from '@/shared/program/vuro-program'
import type { ProgramTreeNode } from '@/shared/wire/programs'

/** Their types don't follow from their labels. */
const types: Record<string, string> = {
  Program: 'MainProgramNode',
  Home: 'ProgramHomeNode',
  SubProgram: 'SubProgNode',
}

/** `Float64_waitTime` of a document is `waitTime` in the tree. */
const parametersOf = (node: ProgramNode) =>
  Object.fromEntries(
    Object.entries(node.config || {}).map(([key, value]) => [
      key.slice(key.indexOf('_') + 1),
      { value, hasDefined: node.hasDefined },
    ]),
  )

/** A document's node as the program tree knows it. */
export const treeNode = (node: ProgramNode): ProgramTreeNode => {
  const nodeId = types[node.labelName] ?? `${node.labelName}Node`
  return {
    id: node.id,
    nodeId,
    title: node.title,
    iconSkin: `icon${nodeId}`,
    hasDefined: node.hasDefined,
    disabled: node.disabled ?? false,
    isBreakpoint: node.isBreakPoint ?? false,
    suppressedComment: node.suppressedComment ?? '',
    programNode: parametersOf(node),
    children: (node.children || []).map(treeNode),
  }
}

/** In the order of their line numbers: the first has 1. */
export const nodesByLine = (nodes: ProgramNode[]): ProgramNode[] =>
  nodes.flatMap((node) => [node, ...nodesByLine(node.children || [])])
