import type { Draft } from '@/program/model/draft'
import { valuesOf } from '@/program/model/values'
import { frameHolderOf } from '@/program/model/waypoints'
import { tokensOf } from '@/shared/program/expression'

export const AXES = ['X+', 'X-', 'Y+', 'Y-', 'Z+', 'Z-'] as const

/** "{0.0,0.0,-1.0}" */
export function vectorTokens([letter, sign]: string) {
  const parts = [...'XYZ'].map((one) => (one !== letter ? '0.0' : sign === '-' ? '-1.0' : '1.0'))
  return tokensOf(`{${parts.join(',')}}`)
}

/** What a Direction can share, as its Move has it. */
export const sharedValuesOf = (move: Record<string, unknown>) => ({
  feature: (move.feature as string) || 'Base',
  toolSpeed: (move.toolSpeed as number) || 0.1,
  toolAcceleration: (move.toolAcceleration as number) || 1.2,
})

/** A document copies what is shared. A tree keeps the node's own values, and only notes the feature for the title. */
export function followMove(draft: Draft, id: string) {
  const at = draft.at(id)
  const move = frameHolderOf(at)
  if (!move) return
  const { useSharedFeature, useSharedParameter, feature: own } = valuesOf(at.node)
  const { feature, ...speeds } = sharedValuesOf(valuesOf(move.node))
  const isTree = draft.world.side === 'tree'
  draft.store(id, { moveFeature: isTree && feature !== own ? feature : '' })
  if (!isTree)
    draft.store(id, { ...(!!useSharedFeature && { feature }), ...(!!useSharedParameter && speeds) })
}
