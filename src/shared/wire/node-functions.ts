import type { WaypointMoveType } from '../robot/move-request'
import type { Waypoint } from './programs'
import type { Joints, Pose } from './robot'

export type SequenceAction = 'BEFORE_START' | 'AFTER_STOP' | 'BEFORE_RESUME' | 'AFTER_PAUSE'

export type LinkKind = 'WAYPOINT_POSITION' | 'WAYPOINT_FROM' | 'WAYPOINT_TO'

export interface WaypointInfo extends Waypoint {
  /** Another node has the waypoint too. */
  hasLinked: boolean
  /** At which it is reached now; empty when it can't be. */
  realJointPosition?: Joints
}

/** How a function has ended that the box may refuse. */
export interface Outcome {
  success: boolean
  message?: string
}

declare global {
  interface NodeFunctions {
    /** The entries for `startWaypoint`. */
    'MainProgramNode.getWaypointLineNumber': () => { waypointList: string[] }
    'MainProgramNode.addProgramNodeByAction': (action: SequenceAction, isWanted: boolean) => void

    'WaypointNode.getWaypointById': (id: string, name: string) => WaypointInfo
    /** The last three come with external axes only. */
    'WaypointNode.setWaypoint': (
      id: string,
      name: string,
      pose: Pose,
      position: Joints,
      tcpOffset: Pose,
      picture: string,
      moveType?: WaypointMoveType,
      axisGroupId?: string,
      axisPositions?: number[],
    ) => void
    /** Not linked: the node gets a copy of that waypoint for itself. */
    'WaypointNode.setWaypointLink': (
      id: string,
      name: string,
      isLinked: boolean,
      slot: LinkKind,
    ) => void
    'WaypointNode.renameWaypoint': (id: string, from: string, to: string) => boolean

    'PalletNode.setWaypoint': (
      id: string,
      corner: string,
      pose: Pose,
      position: Joints,
      tcpOffset: Pose,
      picture: string,
    ) => void

    'MoveNode.reset': (id: string) => void
    'UntilNode.getActionType': (id: string) => { actionList: string[]; moveType: string } | null
    'UntilNode.addAction': (id: string, operation: 'CREATE' | 'DELETE') => void
    /** Of an assembly or one of its stop conditions. False for a node that is gone. */
    'AssemblyNode.getAllowCreatUntilNode': (id: string) => boolean
    'AssemblyNode.addUntilNodeAction': (id: string, operation: 'CREATE' | 'DELETE') => void
    'ProgramHomeNode.getIoAction': (id: string) => { isConfigured: boolean; outputIoName: string }
  }
}
