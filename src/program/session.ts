import type { Pose } from '../shared/wire/robot'

/** Where a program, an installation or another file lies in the box. */
export interface FileRef {
  name: string
  /** The folder, seen from the root of its kind. */
  path: string
}

/** Where the arm must stand before a program may start. */
export type StartPoint =
  { kind: 'anywhere' } | { kind: 'pose'; joints: number[]; pose: Pose; name: string }

/**
 * The open program. The box holds it as a tree, or the page holds it as a document; nobody who uses this has to
 * know which.
 */
export interface ProgramSession {
  readonly file: FileRef
  readonly isUnsaved: boolean
  isComplete(): Promise<boolean>
  create(): Promise<boolean>
  open(file: FileRef): Promise<boolean>
  /** Under another name when one is given. */
  save(as?: FileRef): Promise<boolean>
  startPoint(): Promise<StartPoint>
  run(): Promise<boolean>
  script(): Promise<string>
  nodeAtLine(line: number): Promise<{ title: string; type: string } | undefined>
}
