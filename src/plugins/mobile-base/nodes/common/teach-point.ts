import { beginAction } from '@/link/actions'
import { teachFor } from '@/nodes/common/teaching'
import { editDocument } from '@/program/document/edit'
import { placeOf } from '@/program/document/held'
import { storeTaught } from '@/program/document/things'
import { valuesOf } from '@/program/model/values'
import type { MovePageRequest } from '@/shared/robot/move-request'

/** Has the operator teach the waypoint in a field of a node. False: nothing was stored. */
export async function teachPoint(id: string, field: string, request: MovePageRequest) {
  const taught = await beginAction((action) => teachFor(action, id, request))
  if (!taught) return false

  const isNameless = () => !!placeOf(id) && !valuesOf(placeOf(id)!.node)[field]
  await editDocument('Teach waypoint.', (draft) => draft.want({ id, field, sort: 'waypoint' }), {
    when: isNameless,
  })
  // The point is a place of the tool alone: external axes stay where they are.
  return storeTaught(id, field, { ...taught.pose, waypointMoveType: undefined }, taught.picture)
}
