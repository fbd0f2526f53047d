import type { ExpressionToken } from '../program/expression'
import type { Outcome } from './node-functions'
import type { ScriptRights } from './programs'

/** What a Set node of a document does, to be tried at once. */
export interface SetTest {
  type: string
  ioName: string
  boolValue: boolean
  aoValue: number
  pulseTime: number
  pulseLevel?: boolean
  expression: string
  variable: string
  spNumber: 0
  setTcp: boolean
  tcp: string
  /** 0 also stands for none. */
  collisionLevel: number
}

export interface StartValue {
  express: ExpressionToken[]
  displayExpress: string
  keepValue: boolean | 0 | 1
}

type Rename = (id: string, from: string, to: string) => boolean
type OnFile = (id: string, path: string, name: string) => Outcome

declare global {
  interface BoxApi {
    'POST /api/program/set/test': (test: SetTest) => void
  }

  interface NodeFunctions {
    'AssignmentNode.renameVariable': Rename
    'InitVariablesNode.getAllVariable': (id: string) => Record<string, StartValue>
    'TimerNode.renameTimer': Rename
    /** Gives an outcome for each thing that the node sets. */
    'SetNode.test': (id: string) => Outcome[]

    'SubProgNode.renameSubProgram': Rename
    'SubProgNode.loadProgramFile': OnFile
    'SubProgNode.saveSubprogram': OnFile
    'SubProgNode.clearSubprogram': (id: string) => void
    'CallNode.loadProgramFile': OnFile

    /** Without name and path both mean the node's own file. Another one becomes that. */
    'ScriptNode.loadScriptFile': (
      id: string,
      name: string,
      path: string,
    ) => Outcome & Partial<ScriptRights & { content: string }>
    'ScriptNode.saveScriptFile': (id: string, text: string, name: string, path: string) => Outcome
  }
}
