import type { ExpressionToken } from '../program/expression'
import type { VariableEntry } from './pickers'
import type { Waypoint } from './programs'
import type { Joints, Pose } from './robot'
import type { VisionVariables } from './vision'

/** How a waypoint is asked for. Both are empty as a rule; a `name` begins the one that the box gives. */
export interface NewThing {
  name: string
  configType: '' | 'FIXED_POSITION' | 'RELATIVE_POSITION'
}

/** Some are taught from the start. */
export type MadeWaypoint = Partial<Waypoint> & { name: string }

/** Where a pallet's reference point lies. */
export interface PointPlace {
  pose: Pose
  jointPositions: Joints
  tcpOffset?: Pose
}

/** What the box has made, under a name of its choice. */
export interface MadeThing {
  name: string
  /** Of a pallet: its four corners. Of a reference point: the waypoints of approach, tool action and exit. */
  wayPoints?: MadeWaypoint[]
  /** Of a copy of a pallet that has one. */
  referencePoint?: { name: string }
  /** Of a relative position: its two waypoints. */
  from?: { name: string }
  to?: { name: string }
  /** Of a camera's data variable that has come with a status variable. */
  pair?: VisionVariables
}

/** The group of external axes travels to the box by its id. */
export type WaypointToSet = Omit<Waypoint, 'extAxisGroup'> & { extAxisGroupId?: string }

export interface ProgramVariable {
  name: string
  initialValue?: ExpressionToken[]
}

interface Name {
  name: string
}
interface Names {
  names: string[]
}
interface NewName {
  name: string
  newName: string
}

// The things that the nodes of a program name. "update" and "batch" restore deleted ones.
declare global {
  interface BoxApi {
    'POST /api/program/waypoint/add': (waypoint: NewThing) => MadeThing
    'GET /api/program/waypoint/all': () => Name[]
    'PATCH /api/program/waypoint/set': (waypoint: WaypointToSet) => void
    'PATCH /api/program/waypoint/rename': (names: NewName) => void
    'DELETE /api/program/waypoint/remove': (query: Name) => void
    'DELETE /api/program/waypoint/delete': (waypoints: Names) => void
    'PUT /api/program/waypoint/update': (restored: { waypoints: Waypoint[] }) => void

    /** The program's own variables. */
    'GET /api/program/assignment/': (query: unknown, name: '') => ProgramVariable[]
    'POST /api/program/assignment/add': () => VariableEntry
    'PATCH /api/program/assignment/rename': (names: NewName) => void
    'POST /api/program/visual/rename-variable': (names: {
      variableName: string
      newVariableName: string
    }) => void
    'DELETE /api/program/assignment/remove': (query: Name) => void
    'DELETE /api/program/assignment/delete': (variables: Names) => void
    'PUT /api/program/assignment/update': (variables: Names) => void

    'POST /api/program/timer/add': () => MadeThing
    'GET /api/program/timer/all': () => Name[]
    'PATCH /api/program/timer/rename': (names: NewName) => void
    'DELETE /api/program/timer/remove': (query: Name) => void
    'DELETE /api/program/timer/delete': (timers: Names) => void
    'PUT /api/program/timer/update': (timers: Names) => void

    'POST /api/program/loop/add': () => MadeThing
    'DELETE /api/program/loop/delete': (loops: Names) => void
    'PUT /api/program/loop/update': (loops: Names) => void

    'POST /api/program/thread/add': () => MadeThing
    'DELETE /api/program/thread/delete': (threads: Names) => void
    'PUT /api/program/thread/update': (threads: Names) => void

    'POST /api/program/subprog/add': () => MadeThing
    'GET /api/program/subprog/all': () => Name[]
    'POST /api/program/subprog/clone': (original: Name) => MadeThing
    /** Some backends answer with the name that it has got. */
    'PATCH /api/program/subprog/rename': (names: NewName) => boolean | string
    'DELETE /api/program/subprog/delete': (subPrograms: Names) => void
    'PUT /api/program/subprog/batch': (subPrograms: Names) => void

    'POST /api/program/pallet/add': () => MadeThing
    'DELETE /api/program/pallet/delete': (pallets: Names) => void
    'PUT /api/program/pallet/update': (restored: { pallets: string[] }) => void
    'GET /api/program/pallet/all': () => Name[]
    'DELETE /api/program/pallet/remove': (query: Name) => void
    'POST /api/program/pallet/clone': (original: Name & PointPlace) => {
      pallet: MadeThing
      referencePoint: { name: string; feature: { pose: Pose } }
    }
    'PUT /api/program/pallet/addReferencePoint': (corner: PointPlace & { imgSrc?: string }) => {
      referencePoint: { name: string; pose: Pose }
      approache: MadeWaypoint
      toolAction: MadeWaypoint
      exit: MadeWaypoint
    }
    /** Brings a deleted reference point back. */
    'PUT /api/program/pallet/update-reference-point': (point: Name & PointPlace) => void
    'DELETE /api/program/pallet/delete-reference-point': (point: Name) => void
    'GET /api/program/pallet/visual-correction-variable': () => string[]
  }
}
