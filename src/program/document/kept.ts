import type { Thing } from '../model/delta'
import { NAMED_SORTS } from '../model/named'
import { everyNode } from '../model/outline'
import { referencePointsOf, thingsOf } from '../model/references'
import { waypointCopiesIn } from '../model/waypoints'
import { inOrder, type Life } from '../turns'
import { giveBasePoses } from './base-poses'
import { held, holdDocument, lifeHere, nodes, placeOf, review } from './held'
import { changingVariables, forgetAll, noteNotBrought, noteTaught } from './known'
import { restoreThings, wholeWaypoint } from './named-things'

/**
 * A box that has restarted, or another one, lacks what was made and taught since the last save. It is given all, also
 * what was cut and may come back. To be called in turn: a pose that is just being taught must not be followed by the
 * one before.
 */
export async function restoreKept() {
  await holdDocument()
  giveAll(lifeHere())
}

function giveAll(life: Life) {
  const cut = held.value.history.copied.filter(({ id }) => !placeOf(id))
  const kept = [...cut, ...nodes()]
  const all = everyNode(kept)
  const copies = waypointCopiesIn(all)
  const points = new Map(referencePointsOf(kept).map(({ name, waypoint }) => [name, waypoint]))
  const things = thingsOf(kept).flatMap(({ sort, name }): Thing[] => {
    if (sort === 'markerFeature') return [] // the installation has it
    const data = copies.get(sort === 'referencePoint' ? points.get(name)! : name)
    const needsPose = sort === 'waypoint' || sort === 'referencePoint'
    return needsPose && !data ? [] : [{ sort, name, data, isDeleted: true }]
  })

  forgetAll()
  for (const sort of NAMED_SORTS) {
    const some = things.filter((thing) => thing.sort === sort)
    const waypoints = sort === 'waypoint' ? some : []
    inOrder(() => restoreThings(sort, some, life)).then(
      () => waypoints.forEach(({ name }) => noteTaught(name, true)),
      () => waypoints.forEach(({ name }) => noteNotBrought(name, life)),
    )
  }
  const untaught = thingsOf(kept).filter(
    ({ sort, name }) => sort === 'waypoint' && !copies.has(name),
  )
  inOrder(() => restoreUntaught(untaught, life)).catch(() => {})
  giveBasePoses(kept, things, life)
  changingVariables()
  review(all)
}

/** A box takes no pose for a waypoint that it lacks. One that a file has taught stays as it is. */
async function restoreUntaught(waypoints: Thing[], life: Life) {
  const things: Thing[] = []
  for (const thing of waypoints) {
    const data = await wholeWaypoint(thing.name)
    if (!data.hasDefined) things.push({ ...thing, data, isDeleted: true })
  }
  await restoreThings('waypoint', things, life)
}
