import type { ExpressionToken } from '../program/expression'
import type { ProgramNode, VuroProgram, VuroProgramDocument } from '../program/vuro-program'
import type { WaypointMoveType } from '../robot/move-request'
import type { Identifier } from './identifier'
import type { Joints, Pose } from './robot'

export interface ScriptRights {
  /** False for one that was generated from a program. */
  AllowLoading: boolean
  AllowScriptEdit: boolean
}

/** A file that the backend has opened. A program document comes along, or the text of a script. */
export interface LoadedFile extends Partial<ScriptRights> {
  /** Without its ending. */
  fileName: string
  filePath: string
  relativePathFileName: string
  VuroProgram?: VuroProgram
  script?: string
}

/** A program document as the backend hands it over. */
export interface LoadedProgram extends LoadedFile {
  VuroProgram: VuroProgram
}

/** The files of the program that the backend holds as a tree. */
export interface ProgramBaseInfo {
  name: string
  /** Of the tree: each change of it gives another one. */
  version: Identifier
  programFileId: string
  directory: string
  /** The program has a file under its name. */
  saveProgramStatus: boolean
  /** The program equals its saved file. */
  isConsistent: boolean
  installation: string
  installationRelativePath: string
  programRelativePath?: string
}

export interface NodeParameter {
  value: unknown
  hasDefined?: boolean
}

export interface ProgramTreeNode {
  id: string
  /** The type: "MoveNode". */
  nodeId: string
  title: string
  iconSkin: string
  hasDefined: boolean
  disabled: boolean
  isBreakpoint: boolean
  suppressedComment: string
  programNode: Record<string, NodeParameter>
  children: ProgramTreeNode[]
}

/** The whole program. */
export interface ProgramTreeData extends ProgramBaseInfo {
  mainNodeId: string
  focusId: string
  /** Ids; `status` true: all nodes are unfolded but `foldNode`, false: all are folded but `unfoldNode`. */
  foldNodes?: { status?: boolean; foldNode?: string[]; unfoldNode?: string[] }
  createdIn: string
  lastSaveIn: string
  robotSerialNumber: string
  robotType: string
  crcValue: string
  children: ProgramTreeNode[]
}

/** A taught pose with the joints that hold it. */
export interface Waypoint {
  name: string
  pose: Pose
  position: Joints
  tcpOffset: Pose
  /** False until it is taught: its three lists are empty then, or missing. Some boxes say 1 and 0. */
  hasDefined?: boolean
  /** A picture of the arm there, as a data URL. */
  imgSrc?: string
  moveType?: WaypointMoveType
  extAxisGroup?: { id: string; name?: string }
  extAxisPose?: number[]
}

/** A node of a document at which the arm can stand. `data` is its waypoint, where the backend tells it. */
export type StartNode = Pick<ProgramNode, 'labelName' | 'config'> & { id?: string; data?: Waypoint }

/** What may be done with the focused node. `disabled` suppresses it, or ends that. */
export interface FocusState {
  disabled: boolean
  delete: boolean
  copy: boolean
  cut: boolean
  paste: boolean
  up: boolean
  down: boolean
  undo: boolean
  redo: boolean
  /** By the type of node: may one be added? */
  programNode: { id: string; afterAvailable: boolean; childAvailable: boolean }[]
}

/** What a program's file says of itself. */
export type ProgramFileInfo = Pick<
  ProgramTreeData,
  | 'installation'
  | 'installationRelativePath'
  | 'directory'
  | 'createdIn'
  | 'lastSaveIn'
  | 'robotSerialNumber'
  | 'robotType'
  | 'crcValue'
>

interface ProgramFile {
  name: string
  path?: string
}

declare global {
  interface BoxApi {
    /** The name of the installation's file. */
    'GET /api/file/current-ins': () => string
    'POST /api/file/load': (file: {
      name: string
      type: string
      /** Only the main program becomes the open one. */
      loadType?: 'subPro' | 'mainPro'
      path?: string
    }) => LoadedFile
    /** A form with `file`, `name` (without its ending) and `type`; a program becomes the open one, unless `loadType` is "subPro". */
    'POST /api/file/upload': (form: FormData) => LoadedFile
    'POST /api/file/save': (file: {
      name: string
      type: string
      path?: string
      program?: VuroProgramDocument | ''
      script?: string
      skipLoadProgram?: boolean
    }) => Partial<LoadedFile> | undefined
    'POST /api/file/program-file-info': (program: { name: string }) => ProgramFileInfo | null
    /** What the backend has open for the arm, if anything: it changes nothing there. */
    'GET /api/file/resume-program': () => LoadedProgram | null
    /** `new` and `new-program-file` give the name of a new program. */
    'POST /api/file/new': (file: { type: string; keepSafetyConfig?: boolean }) => string
    'GET /api/file/new-program-file': () => string
    /** `status` is 1 when an input has chosen the program. */
    'POST /api/file/io-switch-program': (program?: { fileRelativePath: string }) => {
      status?: number
      data?: LoadedProgram
    }
    'POST /api/program/generate': (program: {
      fileName: string
      data: VuroProgramDocument
      lineNo?: string | number
    }) => string
    /** See `ProgramStatusTransition`. */
    'POST /api/program/change-status': (change: { status: number }) => void
    /** The node at which the arm must stand first. */
    'POST /api/program/first-waypoint': (program: {
      fileName: string
      data: VuroProgramDocument
      lineNo: number
    }) => StartNode | null
    'GET /api/program/waypoint/': (query: unknown, name: string) => Waypoint | null
    /** All of them for an empty list. */
    'POST /api/program/waypoint/bulk': (waypoints: {
      names: string[]
    }) => Record<string, Waypoint> | null
    /** 1 or true: it is an expression. */
    'POST /api/program/expression-validation': (expression: {
      data: ExpressionToken[]
    }) => number | boolean
    'POST /api/program/variables': () => Record<string, unknown>
    'GET /api/program-v2/get-program-base-info': () => ProgramBaseInfo
    'GET /api/program-v2/all-program': () => ProgramTreeData
    'POST /api/program-v2/new-program': () => ProgramTreeData
    'POST /api/program-v2/load': (program: ProgramFile) => ProgramTreeData
    'POST /api/program-v2/io-switch-program': (program: {
      fileRelativePath: string
    }) => ProgramTreeData
    'POST /api/program-v2/save': (
      program: ProgramFile & { skipLoadProgram?: boolean },
    ) => ProgramBaseInfo | null
    /** True: every node is defined. */
    'GET /api/program-v2/completion-status': () => boolean
    'GET /api/program-v2/start-waypoint': () => {
      pose?: Pose
      jointPosition?: Joints
      realJointPosition?: Joints
      errorCode?: number
    }
    'POST /api/program-v2/generate-script': (program: { fileName: string }) => string
    'POST /api/program-v2/execute-script': () => void
    'GET /api/program-v2/query-node-by-line-number': (query: {
      lineNumber: number
    }) => ProgramTreeNode | null
    'POST /api/program-v2/stop-trajectory-calculation': () => void
    /** The points come as messages of the socket. */
    'GET /api/program-v2/trajectory-points': () => void
  }
}
