import { kindOf } from '@/program/model/kinds'
import { childrenOf, type Place } from '@/program/model/outline'
import { START_IGNORE, startWishOf, unsuppressedStart } from '@/program/model/start-point'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { wordingOf } from '../backend/wording'
import type { Box } from '../box'
import { sideInBox } from '../kinds'
import { inRunOrder } from './generate'

const sideOf = (node: ProgramNode) => sideInBox(kindOf(node))

/** The nodes that a run comes to, in its order: before the start, in the main program and in what those call. */
export function nodesOfRun(nodes: readonly ProgramNode[]) {
  const seen = new Set<ProgramNode>()
  const visit = (node?: ProgramNode) => {
    if (!node || node.disabled || seen.has(node)) return
    seen.add(node)
    visit(sideOf(node)?.leadsTo?.(valuesOf(node), nodes))
    childrenOf(node).forEach(visit)
  }
  for (const node of inRunOrder(nodes))
    if (['beforeStart', 'main'].includes(sideOf(node)?.stage ?? '')) visit(node)
  return [...seen]
}

/** The node at which the arm must stand before the program starts, if there is one. */
export function startNodeOf(box: Box, nodes: readonly ProgramNode[]): ProgramNode | undefined {
  if (startWishOf(nodes) === START_IGNORE) return
  return (
    unsuppressedStart(nodes, wordingOf(box.settings.now))?.node ??
    nodesOfRun(nodes).find((node) => kindOf(node)?.isStartPoint)
  )
}

/** Nothing for a point that only the run works out. */
export const jointsAtNode = (box: Box, at?: Place) =>
  at && sideOf(at.node)?.joints?.(valuesOf(at.node), box, at)
