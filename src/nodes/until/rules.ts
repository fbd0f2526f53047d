import type { Draft } from '@/program/model/draft'
import { childrenOf, type Place } from '@/program/model/outline'
import { firstIn, is } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import { frameChoiceOf } from '@/program/model/waypoints'

export type Condition = 'EXPRESSION' | 'IO_INPUT' | 'TOOL_CONTACT' | 'DISTANCE' | 'REACHED_WAYPOINT'

/** The conditions that may stop this motion, and its type. Only one Until of a waypoint waits for its end. */
export function offeredAt(at: Place) {
  const actionList: Condition[] = ['EXPRESSION', 'IO_INPUT', 'TOOL_CONTACT']
  const isTaken = at.siblings.some(
    (node) => node.id !== at.id && valuesOf(node).type === 'REACHED_WAYPOINT',
  )
  if (!is(at.parent, 'Waypoint')) actionList.push('DISTANCE')
  else if (!isTaken) actionList.push('REACHED_WAYPOINT')
  return { actionList, moveType: frameChoiceOf(at).type ?? 'MOVE_L' }
}

/** Gives it a placeholder for its action, or takes all of that away. */
export function setAction(draft: Draft, id: string, isWanted: boolean) {
  const at = draft.at(id)
  const steps = childrenOf(at.node).map((step) => step.id)
  if (!isWanted && steps.length) draft.remove(...steps)
  if (!isWanted || steps.length) return
  const placeholder = draft.placeholder()
  draft.put(firstIn(at), placeholder)
  if (draft.world.side === 'document') draft.selected = placeholder.id
}

/** A document has every key once it is edited, and `deceleration` is the one for its Move's type. */
export function fillDocument(draft: Draft, id: string) {
  if (draft.world.side !== 'document') return
  const at = draft.at(id)
  const { deceleration: _, digitalValue: __, ...values } = valuesOf(at.node)
  const isLinear = frameChoiceOf(at).type === 'MOVE_L'
  const deceleration = isLinear ? values.cartesionDeceleration : values.angularDeceleration
  draft.store(id, { ...values, deceleration })
}
