import type { ControllerLogLevel } from '@/shared/robot/constants'
import {
  newDocument,
  type ProgramNode,
  type VuroProgramDocument,
} from '@/shared/program/vuro-program'
import { key, live } from '../key'

interface Variable {
  name: string
  zhName: string
  value: string
}

/** What a running program tells or asks the operator. It waits for the answer. */
export interface ProgramQuestion {
  /** Of the control box that waits. */
  address: string
  mode: number
  level: ControllerLogLevel
  title: string
  text: string
  /** The controller's, as a text. */
  time: string
  /** What the operator has chosen so far, or an answer that didn't reach the program: he starts from it. */
  given?: boolean | number | string
}

/** The collision that the operator is asked about. */
interface Collision {
  /** Of the control box. */
  address: string
  text: string
  /** The controller's, as a text. */
  time: string
}

export type QuestionPlace = 'programMessage' | 'programQuestion' | 'runModeQuestion'

/** The program that the page holds, while the backend has no program tree. None of it is of use without the rest. */
export const programDocument = {
  cacheMain: key<VuroProgramDocument>(newDocument()),
  alsoSaved: key<ProgramNode[][]>([]), // what else its file may hold, or the box, since a save without an answer
  cacheNodes: key<ProgramNode[]>([]),
  isTempProgram: key(false), // unsaved changes; a document is the page's own and outlives a connection
  otherProgram: key<string | null>('', ''), // which the box has open in place of the document; null: none, as after a restart
  documentThings: key<object | null>(null), // what the document has made and deleted in the box; for a reload
  unconfirmedWork: key<{ isEdited: boolean } | null>(null), // for the document, but in no Save yet: a seam that is taught

  cacheprogramName: key(''), // without ".pro"
  programFolder: key(''), // of a document, as the box lists it; a new one has none
  relativePathProgramName: key(''),
  cacheProgramLinkIns: key(''),
}

/** How the program runs, and what it asks. */
export const program = {
  ...live({ cacheCurrentNode: key<Partial<ProgramNode>>({}, {}) }), // the selected one
  startUpScript: key('', ''),
  refreshTree: key(true), // turned over: another document was opened or made

  isOpenTreeTrace: key(false),
  isPlayFromSelection: key(false), // the next run begins at the selected node; no button sets it
  runLineNumberListObj: key<Record<string, number>>({}, {}),
  explLineNumberListObj: key<Record<string, number>>({}, {}),
  ...live({ cacheVariableList: key<Variable[]>([], []) }),
  collision: key<Collision | null>(null), // not answered yet; all four outlive a reload
  programMessage: key<ProgramQuestion | null>(null),
  programQuestion: key<ProgramQuestion | null>(null),
  runModeQuestion: key<ProgramQuestion | null>(null), // of a welding job; that package asks it
  runProgramEditState: key(true), // a running program may be edited
  runProgramEditType: key<'' | 'disable' | 'stop' | 'ask'>(''),

  cacheinstallationName: key('Untitled'), // without ".ins"
  proFileLoading: key(false, false),
}
