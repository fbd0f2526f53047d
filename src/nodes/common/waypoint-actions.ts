import { nodes } from '@/program/document/held'
import { renameInDocument, storeTaught } from '@/program/document/things'
import {
  keepPicture,
  linkInDocument,
  readInDocument,
  unlinkInDocument,
} from '@/program/document/waypoints'
import type { WaypointInfo } from '@/shared/wire/node-functions'
import type { Taught } from './teaching'

/** The waypoint `name`, in a field of a node. */
export interface Slot {
  id: string
  field: string
  name: string
}

/** What a kind does with the waypoints of its nodes. A tree does it by the kind's node functions. */
export interface WaypointActions {
  /** Changes whenever a waypoint may have. */
  revision(): unknown
  read(slot: Slot): Promise<WaypointInfo>
  store(slot: Slot, taught: Taught): Promise<unknown>
  link(slot: Slot, to: string): Promise<unknown>
  unlink(slot: Slot): Promise<unknown>
  rename(slot: Slot, to: string): Promise<unknown>
  /** For a waypoint that was taught without a picture. */
  keepPicture?(waypoint: WaypointInfo, picture: string): Promise<unknown>
}

/** In a document the waypoints of all kinds are taught and shared alike. */
export const waypointsOfDocument: WaypointActions = {
  revision: nodes,
  read: ({ id, field, name }) => readInDocument(id, field, name),
  store: ({ id, field }, { pose, picture }) => storeTaught(id, field, pose, picture),
  link: ({ id, field }, to) => linkInDocument(id, field, to),
  unlink: ({ id, field, name }) => unlinkInDocument(id, field, name),
  rename: ({ name }, to) => renameInDocument('waypoint', name, to),
  keepPicture,
}
