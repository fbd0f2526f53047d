import { backendSupportProgramTree } from '@/store/getters'
import type { ProgramRun } from './run'
import { documentSession } from './session-document'
import { treeSession } from './session-tree'

/** Where a program, an installation or another file lies in the box. */
export interface FileRef {
  name: string
  /** The folder, as the box lists it. */
  path: string
}

/**
 * The open program or installation. Its functions tell the operator what went wrong themselves, and then give
 * false.
 */
export interface FileSession {
  /** The open file. Its name has no ending. */
  readonly file: FileRef
  readonly isUnsaved: boolean
  /** The file takes the place of the open one. */
  open(file: FileRef): Promise<boolean>
  /** Opens a file of this device, which the box keeps. */
  upload(file: File): Promise<boolean>
  /** Under another name when one is given. */
  save(as?: FileRef): Promise<boolean>
}

/**
 * The open program. The box holds it as a tree, or the page holds it as a document; nobody who uses this has to
 * know which.
 */
export interface ProgramSession extends FileSession, ProgramRun {
  /** Not yet for a new program: that must be named before it is saved. */
  readonly hasFile: boolean
  /** The open file or its folder was renamed. `relativePath` begins at the programs' top folder. */
  fileMoved(file: FileRef, relativePath: string): void
  /** The open file was deleted. The program stays open, unsaved. */
  fileDeleted(): void
  /** Every step is defined, so that it can run. */
  isComplete(): Promise<boolean>
  /** A new program takes the place of the open one. */
  create(): Promise<boolean>
  /** Before another program is opened or made: the box then need not load what it has saved. */
  save(as?: FileRef, isLast?: boolean): Promise<boolean>
}

/** The program of the connected box. */
export const program = (): ProgramSession =>
  backendSupportProgramTree.value ? treeSession : documentSession
