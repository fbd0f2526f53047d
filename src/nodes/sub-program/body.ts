import { childrenOf, everyNode, mapNodes } from '@/program/model/outline'
import { needsOf } from '@/program/model/delta'
import type { Draft } from '@/program/model/draft'
import { keyOf } from '@/program/model/named'
import { keysUsedBy, thingsOf } from '@/program/model/references'
import { mainOf } from '@/program/model/start-point'
import { newId, type ProgramNode } from '@/shared/program/vuro-program'
import { valuesOf } from '@/program/model/values'
import subProgram from './kind'

// How a program file becomes the body of a sub-program, in the page's document and in the box's tree.

const WITH_SUB_PROGRAMS = 'This file contains subprograms and cannot be loaded as a subprogram.'
const UNFIT = {
  SubProgram: WITH_SUB_PROGRAMS,
  Call: WITH_SUB_PROGRAMS,
  Thread: 'This file contains multiple threads and cannot be loaded as a subprogram.',
} as const

/** Why a file with these nodes at its top level can't be one. */
export function unfitness(nodes: readonly ProgramNode[]) {
  const last = nodes.findLast(({ labelName }) => Object.hasOwn(UNFIT, labelName))
  return last && UNFIT[last.labelName as keyof typeof UNFIT]
}

export const subProgramsOf = (nodes: readonly ProgramNode[]) =>
  nodes.filter(({ labelName }) => labelName === subProgram.type.document)

export const isLoaded = (nodes: readonly ProgramNode[], file: string) =>
  subProgramsOf(nodes).some((node) => valuesOf(node, subProgram).filePath === file)

/** The steps of a file's main program. */
export function stepsOf(nodes: readonly ProgramNode[]) {
  const main = mainOf(nodes)
  return main ? childrenOf(main) : []
}

/** Steps that move from one file to another are other nodes there. */
export const copiesOf = (steps: readonly ProgramNode[]) =>
  mapNodes(steps, (node) => ({ ...node, id: newId(), isBreakPoint: undefined }))

/** The box has what the steps name. An undo takes away what has come with them. */
export function fill(draft: Draft, id: string, filePath: string, steps: readonly ProgramNode[]) {
  draft.delta.added.push(...broughtBy(steps, draft.nodes))
  draft.patch(id, { children: steps.length ? copiesOf(steps) : [draft.placeholder()] })
  draft.store(id, { filePath, hasload: true })
}

/** What only the steps of this node name: they may go, and what takes their place may have the names. */
export function thingsOnlyIn(own: ProgramNode, nodes: readonly ProgramNode[]) {
  const others = nodes.map((node) => (node.id === own.id ? { ...node, children: [] } : node))
  const used = keysUsedBy(others)
  return thingsOf(childrenOf(own)).filter((thing) => !used.has(keyOf(thing)))
}

export function broughtBy(steps: readonly ProgramNode[], nodes: readonly ProgramNode[]) {
  const isNeeded = needsOf(everyNode(nodes))
  // The feature of a marker was in the installation before.
  return thingsOf(steps).filter((thing) => thing.sort !== 'markerFeature' && !isNeeded(thing))
}

export function empty(draft: Draft, id: string) {
  draft.patch(id, { children: [draft.placeholder()] })
  draft.store(id, { filePath: '', hasload: false, keepUpdate: false })
}

/** A sub-program for a Call, at the end of the program. The box has its name. Gives its id. */
export function addCalled(draft: Draft, callId: string, name: string) {
  const node = draft.make(subProgram.type.document, { subProg: name, madeFor: 'Call' })
  draft.put({ index: draft.nodes.length }, node)
  draft.delta.added.push({ sort: 'subProgram', name })
  draft.store(callId, { subprog: name })
  return node.id
}
