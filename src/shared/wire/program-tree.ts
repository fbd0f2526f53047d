import type { Identifier } from './identifier'
import type { FocusState, ProgramTreeNode } from './programs'

/** The reply code for a request that was made on another version of the tree. */
export const OUT_OF_STEP = 5106
/** In an operation: the top level. */
export const ROOT = 'root'
/** The type of what stands in a node that must have a child and has none. */
export const PLACEHOLDER = 'EmptyNode'

export type NodeOperationType =
  | 'CREATE'
  | 'DELETE'
  | 'UPDATE'
  | 'UP'
  | 'DOWN'
  | 'COPY'
  | 'PASTE'
  | 'CUT'
  | 'DISABLED'
  | 'BREAK_POINT'

export interface NodeOperationRequest {
  type: NodeOperationType
  baseVersion: Identifier
  /** For CREATE: the selected node. */
  id: string
  /** CREATE: the type of the new node. */
  nodeId?: string
  /** UPDATE: every parameter, changed or not. */
  nodeData?: Record<string, unknown>
  /** UPDATE of a suppressed node. */
  suppressedComment?: string
}

/** A step from the old tree to the new one. */
export interface TreeOperation {
  /** "CREATE", "DELETE", "UPDATE", "UP" or "DOWN"; any other changes no node. */
  type?: string
  /** CREATE: the parent. */
  id: string
  /** CREATE, DELETE: where `data` goes. UP, DOWN: where the node stands before. */
  index?: number
  /** CREATE: the node. DELETE: what takes its place, if anything. UPDATE: the fields that change, also to nothing. */
  data?: { [Field in keyof ProgramTreeNode]?: ProgramTreeNode[Field] | null }
  /** UP, DOWN: by how many places, if not by one. */
  step?: number
  /** Only with the id "root". */
  isConsistent?: boolean
}

interface VersionChange {
  baseVersion: Identifier
  newVersion: Identifier
  focusId?: string
}

export interface NodeOperationReply extends VersionChange {
  success: boolean
  frontendOperation?: TreeOperation[]
}

/** A change that no operation of this page asked for. */
export interface TreeOperationPush extends VersionChange {
  operations: TreeOperation[]
}

/** `status` true: all nodes are unfolded but `foldNodes`; false: all are folded but `unfoldNodes`. */
export interface FoldState {
  status: boolean
  foldNodes: string[]
  unfoldNodes: string[]
}

export interface NodeFunctionCall {
  nodeName: string
  funcName: string
  params: unknown[]
}

declare global {
  /** What the box does for the nodes of a tree, by type and name: 'TimerNode.renameTimer'. A wire file adds its own. */
  interface NodeFunctions {}

  interface BoxApi {
    'POST /api/program-v2/node-operation': (request: NodeOperationRequest) => NodeOperationReply
    'POST /api/program-v2/undo': (request: { baseVersion: Identifier }) => NodeOperationReply
    'POST /api/program-v2/redo': (request: { baseVersion: Identifier }) => NodeOperationReply
    'POST /api/program-v2/set-focus': (node: { id: string }) => FocusState
    'POST /api/program-v2/set-fold-nodes': (folds: FoldState) => void
    /** What it changes in the tree is pushed before it answers. */
    'POST /api/program-v2/call-node-func': (call: NodeFunctionCall) => unknown
  }
}
