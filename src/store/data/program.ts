import type { ControllerLogLevel } from '@/shared/robot/constants'
import {
  newDocument,
  type ProgramNode,
  type VuroProgramDocument,
} from '@/shared/program/vuro-program'
import { lasting, live, ofBox } from '../key'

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
  cacheMain: lasting<VuroProgramDocument>(newDocument()),
  alsoSaved: lasting<ProgramNode[][]>([]), // what else its file may hold, or the box, since a save without an answer
  cacheNodes: lasting<ProgramNode[]>([]),
  isTempProgram: lasting(false), // unsaved changes; a document is the page's own and outlives a connection
  otherProgram: ofBox<string | null>(''), // which the box has open in place of the document; null: none, as after a restart
  documentThings: lasting<object | null>(null), // what the document has made and deleted in the box; for a reload
  unconfirmedWork: lasting<{ isEdited: boolean } | null>(null), // for the document, but in no Save yet: a seam that is taught

  cacheprogramName: lasting(''), // without ".pro"
  programFolder: lasting(''), // of a document, as the box lists it; a new one has none
  relativePathProgramName: lasting(''),
  cacheProgramLinkIns: lasting(''),
}

/** What was typed into a file of a control box, in the form of a node. */
export interface UnsavedText {
  address: string
  id: string
  path: string
  text: string
}

/** How the program runs, and what it asks. */
export const program = {
  ...live({ cacheCurrentNode: ofBox<Partial<ProgramNode>>({}) }), // the selected one
  unsavedTexts: lasting<UnsavedText[]>([]), // of documents and trees
  startUpScript: ofBox(''),
  refreshTree: lasting(true), // turned over: another document was opened or made

  isOpenTreeTrace: lasting(false),
  isPlayFromSelection: lasting(false), // the next run begins at the selected node; no button sets it
  runLineNumberListObj: ofBox<Record<string, number>>({}),
  explLineNumberListObj: ofBox<Record<string, number>>({}),
  ...live({ cacheVariableList: ofBox<Variable[]>([]) }),
  collision: lasting<Collision | null>(null), // not answered yet; all four outlive a reload
  programMessage: lasting<ProgramQuestion | null>(null),
  programQuestion: lasting<ProgramQuestion | null>(null),
  runModeQuestion: lasting<ProgramQuestion | null>(null), // of a welding job; that package asks it
  runProgramEditState: lasting(true), // a running program may be edited
  runProgramEditType: lasting<'' | 'disable' | 'stop' | 'ask'>(''),

  cacheinstallationName: lasting('Untitled'), // without ".ins"
  proFileLoading: ofBox(false),
}
