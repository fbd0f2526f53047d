import type { Draft } from '@/program/model/draft'
import { childrenOf, type Place } from '@/program/model/outline'
import { after, firstIn, isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'

const DIRECTION = 'MoveDirection'
const UNTIL = 'AssemblyUntil'

/** The start of the names of a process's own fields. */
const FIELDS: Record<string, string> = {
  HOLE_SEARCH: 'hole_search_',
  COMPLIANT_INSERTION: 'insert_',
}

/** Of a suppressed node nothing runs. */
const lacks = (node: ProgramNode, type: string) =>
  !childrenOf(node).some(({ labelName, disabled }) => labelName === type && !disabled)

/** The operator has deleted or suppressed the way of this insertion. */
export const lacksDirection = (process: string, node: ProgramNode) =>
  process === 'COMPLIANT_INSERTION' && lacks(node, DIRECTION)

const lastIn = (at: Place) => ({ parent: at, index: childrenOf(at.node).length })

/** A node gets the keys of the process that was chosen, a Direction for an insertion, and a stop condition. */
export function setUpProcess(draft: Draft, id: string, process: string) {
  if (!FIELDS[process]) return
  const { node } = draft.at(id)
  const own = Object.entries(valuesOf(node)).filter(([name]) => name.startsWith(FIELDS[process]))
  draft.store(id, Object.fromEntries(own))

  draft.keepsNames = false // an undo deletes the waypoints of the Direction
  if (lacksDirection(process, node)) draft.put(firstIn(draft.at(id)), draft.make(DIRECTION))
  if (lacks(node, UNTIL)) draft.put(lastIn(draft.at(id)), draft.make(UNTIL))
}

/** Two stop conditions at most, and a second only while the first leaves a limit free. Asked of an assembly or of one of them. */
export function mayAddUntil(at?: Place) {
  const assembly = isOfKind(at, UNTIL) ? at!.parent : at
  if (!assembly || !isOfKind(assembly, 'Assembly')) return false
  const [first, second] = childrenOf(assembly.node)
    .filter(({ labelName }) => labelName === UNTIL)
    .map((node) => valuesOf(node))
  return !second && !(first?.time_limit_switch && first.force_limit_switch)
}

/** Adds and selects a stop condition: behind the given one, or last in the given assembly. */
export function addUntil(draft: Draft, id: string) {
  const [at, until] = [draft.at(id), draft.make(UNTIL)]
  draft.put(isOfKind(at, UNTIL) ? after(at) : lastIn(at), until)
  draft.selected = until.id
}
