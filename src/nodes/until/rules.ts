import type { Draft } from '@/program/model/draft'
import { childrenOf, outlineOf, type Place } from '@/program/model/outline'
import { firstIn, isOfKind } from '@/program/model/placement'
import { configOf, valuesOf } from '@/program/model/values'
import { frameChoiceOf, frameHolderOf } from '@/program/model/waypoints'

export type Condition = 'EXPRESSION' | 'IO_INPUT' | 'TOOL_CONTACT' | 'DISTANCE' | 'REACHED_WAYPOINT'

/** The conditions that may stop this motion, and its type. Only one Until of a waypoint waits for its end. */
export function offeredAt(at: Place) {
  const actionList: Condition[] = ['EXPRESSION', 'IO_INPUT', 'TOOL_CONTACT']
  const isTaken = at.siblings.some(
    (node) => node.id !== at.id && valuesOf(node).type === 'REACHED_WAYPOINT',
  )
  if (!isOfKind(at.parent, 'Waypoint')) actionList.push('DISTANCE')
  else if (!isTaken) actionList.push('REACHED_WAYPOINT')
  return { actionList, moveType: frameChoiceOf(at).type ?? 'MOVE_L' }
}

/** Gives the Until a placeholder for its action, or takes all of that away. */
export function setAction(draft: Draft, id: string, isWanted: boolean) {
  const at = draft.at(id)
  const steps = childrenOf(at.node).map((step) => step.id)
  if (!isWanted && steps.length) draft.remove(...steps)
  if (!isWanted || steps.length) return
  const placeholder = draft.placeholder()
  draft.put(firstIn(at), placeholder)
  if (draft.world.side === 'document') draft.selected = placeholder.id
}

const [LINEAR, ANGULAR] = ['Float64_cartesionDeceleration', 'Float64_angularDeceleration']

/** An old node has a single deceleration, which says nothing for a Move of the other type: there the Move's own holds. */
function sharedIn(draft: Draft, at: Place) {
  const before = outlineOf(draft.before).byId.get(at.id)
  const keys = before ? configOf(before.node) : {}
  const holder = before && frameHolderOf(before)
  if (!holder || !('Float64_deceleration' in keys) || LINEAR in keys || ANGULAR in keys) return {}
  const { type, toolAcceleration, jointAcceleration } = valuesOf(holder.node)
  const [other, key] =
    type === 'MOVE_L'
      ? [{ angularDeceleration: jointAcceleration }, ANGULAR]
      : [{ cartesionDeceleration: toolAcceleration }, LINEAR]
  return key in configOf(at.node) ? {} : other
}

/** A document has every key once it is edited, and `deceleration` is the one for its Move's type. */
export function fillDocument(draft: Draft, id: string) {
  if (draft.world.side !== 'document') return
  const at = draft.at(id)
  const { deceleration: _, digitalValue: __, ...held } = valuesOf(at.node)
  const values = { ...held, ...sharedIn(draft, at) }
  const isLinear = frameChoiceOf(at).type === 'MOVE_L'
  const deceleration = isLinear ? values.cartesionDeceleration : values.angularDeceleration
  draft.store(id, { ...values, deceleration })
}
