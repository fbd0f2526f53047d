/** "PROGRAM", "INSTALLATION", "SCRIPT", "OEM" and "DRIVER" list one kind of file; anything else lists all. */
export interface FileListRequest {
  type: string
  /** The folder, as an earlier reply told it. */
  location?: string
  /** A folder in it. */
  name?: string
  /** 1: those that run in the background. */
  scriptType?: 1
}

export interface FileListEntry {
  name: string
  path: string
  isDirectory: boolean
  /** "Folder" for folders. */
  type: string
  /** "12.5 KiB" */
  size: string
  lastDate: string
}

export interface FileList {
  fileList: FileListEntry[]
  /** Ends with "/", as `parentDir` does. */
  location: string
  /** Null at the top. */
  parentDir: string | null
}

export interface ReferencedFile {
  fileName: string
  /** What refers to it. */
  referenceFile: string
}

export interface UploadedFile {
  /** Without its ending. */
  fileName: string
  fileSuffix: string
  /** The folder, seen from the root. */
  relativePath: string
  filePath: string
}

/** These nodes run with the main program only, so a sub-program's file loses them. */
export const SEQUENCE_NODES = [
  'BeforeStartNode',
  'AfterPauseNode',
  'BeforeResumeNode',
  'AfterStopNode',
] as const
export type SequenceNode = (typeof SEQUENCE_NODES)[number]

declare global {
  interface BoxApi {
    /** Refused with 6001 when the folder doesn't exist. */
    'GET /api/file/file-list': (request: FileListRequest) => FileList
    'PATCH /api/file/rename': (file: { name: string; newName: string; location?: string }) => void
    /** Makes a folder. */
    'POST /api/file/file-operation': (operation: {
      operationType: 3
      name: string
      sourcePath: string
      aimPath: string
    }) => { message?: string; message_cn?: string }
    'POST /api/file/reference-files': (request: {
      files: { fileName: string; location: string; isDirectory: boolean }[]
    }) => ReferencedFile[]
    'POST /api/file/batch-delete': (files: { names: string[]; path: string }) => void
    /** The name of the archive that is being made: ask for its progress. */
    'POST /api/file/batch-download': (files: { names: string[]; path: string }) => string
    'GET /api/file/download': (file: { name: string; path: string }) => Uint8Array
    /** 1 when there is one. Without a folder, the name of an open file means that file. */
    'POST /api/file/isExistFile': (file: {
      fileName: string
      fileType: string
      path?: string
    }) => 0 | 1
    'POST /api/file/filePath': (file: { name: string; type: string; path: string }) => string
    /** A form with `file`, `name` (without its ending) and `type`. The reply says under which name it was kept. */
    'POST /api/file/simple-upload': (form: FormData) => UploadedFile
    /** The arm for which a file was made, and the one that is selected. */
    'POST /api/file/file-attribute': (file: {
      name: string
      type: string
      path?: string
      loadType?: 'subPro' | 'mainPro'
    }) => {
      callbackNodeIds?: SequenceNode[]
      currentRobotIndex: number
      fileRecordRobotIndex: number
      isWelderPlugin: boolean
    } | null

    /** Percent; -1 when it failed. */
    'GET /api/log/compress-process': (archive: { name: string }) => { percent: number }
    'GET /api/log/download-log-file': (archive: { name: string }) => Uint8Array
  }
}
