import type { Draft } from '@/program/model/draft'
import { configOf, valuesOf } from '@/program/model/values'
import { dropFields, frameChoiceOf } from '@/program/model/waypoints'

// What follows from a change of a waypoint, or of its Move.

export const OFFSETS = [
  'offset_x',
  'offset_y',
  'offset_z',
  'offset_rx',
  'offset_ry',
  'offset_rz',
] as const

/** The fields that only one way to give the target has. */
const FIELDS_OF: Record<string, string[]> = {
  POSITION: ['waypoint'],
  VARIABLE: ['variableType'],
  TEACHING: ['waypointFrom', 'waypointTo'],
  INPUT: [
    'relative_last_waypoint',
    'relative_waypoint',
    'relative_variable',
    'relative_variable_type',
    'offset_feature',
    'offset_tool_flange',
    'offset_type',
    'offset_variable',
    ...OFFSETS,
  ],
}

/** The chosen way gets its waypoints. A tree keeps the values of the other ways; a document has only its own. */
export function followWay(draft: Draft, id: string) {
  const { side, can, t } = draft.world
  const { node } = draft.at(id)
  const v = valuesOf(node)
  if (v.type === 'RELATIVE' && !('String_relative_type' in configOf(node))) {
    const isTyped = !v.waypointFrom && (can?.('typedOffsets') ?? true)
    draft.store(id, { relative_type: isTyped ? 'INPUT' : 'TEACHING' })
  }
  const way = (v.type === 'RELATIVE' ? valuesOf(draft.at(id).node).relative_type : v.type) as string

  const lacking = (way === 'POSITION' || way === 'TEACHING' ? FIELDS_OF[way] : []).filter(
    (field) => !v[field],
  )
  const request = lacking[1] ? ({ name: '', configType: 'RELATIVE_POSITION' } as const) : undefined
  if (lacking[0]) draft.want({ id, field: lacking[0], sort: 'waypoint', request })
  if (way === 'VARIABLE') draft.store(id, { variableType: v.variableType || 'VARIABLE_POSE' })
  if (side === 'tree') return

  for (const [other, fields] of Object.entries(FIELDS_OF))
    if (other !== way) dropFields(draft, id, ...fields)
  if (way !== 'INPUT') return
  draft.store(id, {
    ...Object.fromEntries(OFFSETS.map((field) => [field, v[field]])),
    offset_type: v.offset_type,
    offset_feature: v.offset_tool_flange ? '' : v.offset_feature || t('Base'),
    offset_variable: v.offset_type === 'VARIABLE' ? v.offset_variable : '',
  })
}

/** In a document a waypoint has no blend or speed that its Move's type doesn't offer. */
export function followMoveType(draft: Draft, id: string) {
  if (draft.world.side !== 'document') return
  const at = draft.at(id)
  const { motionType, blendType } = valuesOf(at.node)
  const { type } = frameChoiceOf(at)
  if ((type === 'MOVE_J' && motionType === 'TOOL') || (type === 'MOVE_L' && motionType === 'JOINT'))
    draft.store(id, { motionType: 'SHARED' })
  if (type === 'MOVE_S' && blendType === 'SHARED_BLEND') draft.store(id, { blendType: 'NO_BLEND' })
}
