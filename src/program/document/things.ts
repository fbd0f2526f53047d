import { Failure } from '@/kit/dialogs/progress'
import { $service } from '@/link/api/service'
import { untilAnswered } from '@/link/api/until-answered'
import { features } from '@/link/installation/lists'
import { isOwnFeature } from '@/shared/geometry/target'
import { installationFeaturesApi } from '@/shared/paths'
import type { MovePageResult } from '@/shared/robot/move-request'
import { Unanswered } from '@/shared/waiting/handled'
import type { Waypoint } from '@/shared/wire/programs'
import type { Rename } from '../model/named'
import { thingsOf, usersOf } from '../model/references'
import { valuesOf } from '../model/values'
import { featureAt, ownersOf, untaught } from '../model/waypoints'
import { bringPose, editDocument } from './edit'
import { nodes, placeOf } from './held'
import { entryOf } from './inventory'
import {
  deleteThings,
  renameThing,
  setWaypoint,
  wholeWaypoint,
  type Renamable,
} from './named-things'
import { sendInTurn, type Life } from '../turns'

// For the document's side of the kinds' actions. The box has it first; only then do the nodes.

/** Gives the name that the thing has got. */
export async function renameInBox(rename: Rename<Renamable>, life: Life) {
  const send = rename.sort === 'subProgram' ? renameSubProgram : renameThing
  const given = await sendInTurn(() => send(rename, life)).catch((error: unknown) => {
    if (error instanceof Unanswered)
      void sendInTurn(() => takeNameBack(rename, life)).catch(() => {})
    throw error
  })
  return (typeof given === 'string' && given) || rename.to
}

/** The box may have renamed it all the same. If not, it refuses this. */
const takeNameBack = ({ sort, from, to }: Rename<Renamable>, life: Life) =>
  untilAnswered(() => renameThing({ sort, from: to, to: from }, { ...life, silent: true }), life)

/** The box may still have the name of a deleted one: for the copy buffer, or because the link was lost. */
async function renameSubProgram(rename: Rename<Renamable>, life: Life) {
  const { sort, from, to: name } = rename
  const isNode = thingsOf(nodes()).some((thing) => thing.sort === sort && thing.name === name)
  if (isNode || from === name) return renameThing(rename, life)
  const quietly = { ...life, silent: 'refusal' } as const
  return renameThing(rename, quietly).catch(async (error: unknown) => {
    if (!(error instanceof Failure)) throw error
    await deleteThings(sort, [{ sort, name }], life)
    return renameThing(rename, life)
  })
}

/** Every node follows. False: the box has refused the name, and has said why. */
export const renameInDocument = (sort: Renamable, from: string, to: string) =>
  editDocument(
    'Rename.',
    async (draft, life) => {
      draft.rename({ sort, from, to: await renameInBox({ sort, from, to }, life) })
    },
    { when: () => from !== to && usersOf(nodes(), { sort, name: from }).length > 0 }, // it may be cut by now
  )

/** Stores what the Move screen has brought back for the waypoint in a node's field. */
export const storeTaught = (id: string, field: string, pose: MovePageResult, picture = '') =>
  editDocument(
    'Teach waypoint.',
    async (draft, life) => {
      const at = draft.at(id)
      const name = valuesOf(at.node)[field] as string
      const feature = await poseOfFeature(featureAt(at))
      const after = taughtFrom(name, pose, picture)
      const before = await sendInTurn(() => wholeWaypoint(name)).catch((error: unknown) => {
        if (error instanceof Unanswered) throw error
        return entryOf({ sort: 'waypoint', name })?.data // the box can't read it
      })
      // Those that share the waypoint may be in another feature.
      if (ownersOf(draft.nodes, name).length > 1) await features.read().catch(() => {})
      draft.teach(id, field, { before: before ?? untaught(name), after }, feature)
      await sendInTurn(() => setWaypoint(after, life)).catch((error: unknown) => {
        // The box may have taken it all the same.
        if (error instanceof Unanswered) void sendInTurn(() => bringPose(before ?? after, life))
        throw error
      })
    },
    { when: () => !!placeOf(id) && !!valuesOf(placeOf(id)!.node)[field] },
  )

async function poseOfFeature(name?: string) {
  if (!name) return
  if (isOwnFeature(name)) return [0, 0, 0, 0, 0, 0]
  const read = () => $service(installationFeaturesApi.featureGetByName, 'get', { name })
  return (await sendInTurn(read))?.pose
}

function taughtFrom(name: string, taught: MovePageResult, imgSrc: string): Waypoint {
  const { changePose: pose, changeJointPositions: position, changeTcpOffset: tcpOffset } = taught
  const {
    waypointMoveType: moveType,
    externalAxisGroupId: id,
    changeExternalAxisPositions: extAxisPose,
  } = taught
  const axes = moveType && {
    moveType,
    ...(id && { extAxisGroup: { id } }),
    ...(extAxisPose && { extAxisPose }),
  }
  return { name, hasDefined: true, pose, position, tcpOffset, imgSrc, ...axes }
}
