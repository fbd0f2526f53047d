import type { Pose } from '../wire/robot'

/** How a waypoint moves the arm and its external axes. */
export const WaypointMoveType = { RobotOnly: 1, ExternalAxisOnly: 2, Linkage: 3 } as const
export type WaypointMoveType = (typeof WaypointMoveType)[keyof typeof WaypointMoveType]

/** Opens the Move screen to reach or to teach something. Lengths in m, angles in rad. */
export interface MovePageRequest {
  /** Finish and Cancel are shown, and lead back to `fromPathName`. */
  controlBtnShow?: boolean
  /** Reach joints, reach a pose along a line, teach, or drive one external axis. Plain jogging without it. */
  type?: 'move' | 'moveLine' | 'edit' | 'moveExternalAxis'
  /** The other screens can't be opened until Finish or Cancel. */
  curPageOnly?: boolean
  targetPose?: Pose
  targetJointPositions?: number[]
  targetTCPOffset?: Pose
  curTcpName?: string
  curName?: string
  fromPathName?: string
  purpose?: 'runProgram' | 'resumeProgram' | 'collision'
  /** Of a collision: the level before the release, and whether the mode was automatic and linked. */
  args?: [level: number, wasAuto: boolean, wasLink: boolean]
  hasDefaultLua?: boolean
  waypointMoveType?: WaypointMoveType
  externalAxisGroupId?: string
  externalAxisGroupName?: string
  targetExternalAxisPositions?: number[]
  showControlMode?: 'robot' | 'externalAxis'
  targetAxisInfo?: {
    id: string
    name: string
    groupName: string
    axisIndex: number
    position: number
  }
  targetFeatureId?: string
  showLaserIdentificationDialog?: boolean
  needBtnType?: boolean
  feature?: string
}

/** What Finish brings back from teaching. */
export interface MovePageResult {
  noCheckProgramVersion?: boolean
  changePose: Pose
  changeJointPositions: number[]
  changeTcpOffset: Pose
  changeFeatureId?: string
  changeFeatureName?: string
  curName?: string
  /** In the order of the chosen group, as a target names them. Without a group, in the controller's. */
  changeExternalAxisPositions?: number[]
  externalAxisGroupId?: string
  waypointMoveType?: WaypointMoveType
}

/** What the Move screen brings back to whoever asked. A target that was reached needs no answer, unless he wants one. */
export type MovePageAnswer = Partial<MovePageResult> & {
  /** To the trajectory files: the arm stands at the start. */
  moveType?: 'move'
  /** To a request with `needBtnType`. */
  btnType?: 'confirm' | 'cancel'
}
