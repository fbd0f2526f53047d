import type { Draft } from '../model/draft'
import { unlinkWaypoint } from '../model/waypoints'
import { sendInTurn, type Life } from '../turns'
import { makeThing, setWaypoint, wholeWaypoint } from './named-things'

/** A field gets a waypoint of its own, taught as the one that it has shared. */
export async function giveOwnWaypoint(
  draft: Draft,
  { id, field }: { id: string; field: string },
  like: string,
  life: Life,
) {
  const shared = await sendInTurn(() => wholeWaypoint(like))
  const made = await sendInTurn(() => makeThing({ id, field, sort: 'waypoint' }, draft, life))
  if (shared.hasDefined) await sendInTurn(() => setWaypoint({ ...shared, name: made.name }, life))
  unlinkWaypoint(draft, { id, field }, shared, made)
}
