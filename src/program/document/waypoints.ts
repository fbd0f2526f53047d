/*
 * Reads, links and unlinks the waypoint that a node's field names, and adds a picture to one.
 * Requests for a waypoint take their turn with `sendInTurn`, changes of the nodes theirs with
 * `editDocument` or `editInTurn`. Since the document may change during each wait, the node or the
 * waypoint's copy is looked up again afterwards.
 */
import { features } from '@/link/installation/lists'
import type { WaypointInfo } from '@/shared/wire/node-functions'
import type { Waypoint } from '@/shared/wire/programs'
import { state } from '@/store'
import { withCopy } from '../model/draft'
import { isSame } from '../model/fields'
import { everyNode, mapNodes } from '../model/outline'
import { valuesOf } from '../model/values'
import { anchorOf, linkWaypoint, ownersOf, waypointCopiesIn } from '../model/waypoints'
import { reachAt } from '../reach'
import { editInTurn, sendInTurn } from '../turns'
import { editDocument } from './edit'
import { amend, lifeHere, nodes, placeOf } from './held'
import { setWaypoint, wholeWaypoint } from './named-things'
import { giveOwnWaypoint } from './own-waypoint'

// The waypoint in a field of a document's node, as the box tells and changes it for a tree.

export async function readInDocument(
  id: string,
  field: string,
  name: string,
): Promise<WaypointInfo> {
  const waypoint = await sendInTurn(() => wholeWaypoint(name))
  // Linked means a second owner: one owner gives false, two give true.
  const hasLinked = ownersOf(nodes(), name).length > 1
  const at = placeOf(id)
  const anchor = at && anchorOf(at.node, field)
  // Also the way out when the node has gone during the request, as there is no anchor then. The
  // stored position stands in for the joints.
  if (!anchor || !waypoint.hasDefined)
    return { ...waypoint, hasLinked, realJointPosition: waypoint.position }
  const reach = await reachAt(at, waypoint)
  // Without a reach the list is empty, and not the stored position, which would pass for a
  // computed one.
  return { ...waypoint, hasLinked, realJointPosition: reach?.joints ?? [] }
}

export const linkInDocument = (id: string, field: string, name: string) =>
  editDocument(
    'Link waypoint.',
    async (draft) => {
      await features.read()
      // The waypoint is fetched before `linkWaypoint` is called, so a failed request leaves the
      // draft untouched here.
      linkWaypoint(draft, { id, field }, await sendInTurn(() => wholeWaypoint(name)))
    },
    { when: () => !!placeOf(id) },
  )

export const unlinkInDocument = (id: string, field: string, name: string) =>
  editDocument(
    'Unlink waypoint.',
    (draft, life) => giveOwnWaypoint(draft, { id, field }, name, life),
    { when: () => !!placeOf(id) && valuesOf(placeOf(id)!.node)[field] === name },
  )

/**
 * A picture is no edit, and none waits for it. It is dropped if the waypoint has been taught again or has one by now.
 */
export async function keepPicture({ name, position }: Waypoint, imgSrc: string) {
  // Taken before the first wait, so that the later checks of its signal concern the life in which
  // the picture was made.
  const life = lifeHere()
  const isKept = await sendInTurn(async () => {
    const now = await wholeWaypoint(name)
    if (
      life.signal.aborted ||
      state.data.otherProgram ||
      now.imgSrc ||
      !isSame(now.position, position)
    )
      return false
    await setWaypoint({ ...now, imgSrc }, life)
    // Checked again, because the life may have ended during the write. The copies in the document
    // are then left alone.
    return !life.signal.aborted
  })
  if (!isKept) return
  await editInTurn(() => {
    const copy = waypointCopiesIn(everyNode(nodes())).get(name)
    if (life.signal.aborted || !copy || !isSame(copy.position, position)) return
    // Spreads the document's own copy, not the box's answer, so only the picture changes in the
    // nodes.
    amend(mapNodes(nodes(), (node) => withCopy(node, { ...copy, imgSrc })))
  })
}
