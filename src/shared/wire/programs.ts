import type { VuroProgram } from '../vuro-program'

/** A program document as the backend hands it over. */
export interface LoadedProgram {
  VuroProgram: VuroProgram
  /** Without ".pro". */
  fileName: string
  relativePathFileName: string
}

/** The files of the program that the backend holds as a tree. */
export interface ProgramBaseInfo {
  name: string
  version: number
  programFileId: string
  directory: string
  saveProgramStatus: boolean
  /** It equals its saved file. */
  isConsistent: boolean
  installation: string
  installationRelativePath: string
  programRelativePath?: string
}

declare global {
  interface BoxApi {
    /** The name of the installation's file. */
    'GET /api/file/current-ins': () => string
    'POST /api/file/load': (file: {
      name: string
      type: string
      loadType?: 'subPro' | 'mainPro'
      path?: string
    }) => LoadedProgram
    /** The program that runs or is paused, if there is one. */
    'GET /api/file/resume-program': () => LoadedProgram | null
    /** Both give the name of a new program. */
    'POST /api/file/new': (file: { type: string }) => string
    'GET /api/file/new-program-file': () => string
    /** `status` is 1 when an input has chosen the program. */
    'POST /api/file/io-switch-program': () => { status: number; data?: LoadedProgram }
    'POST /api/program/variables': () => Record<string, string>
    'GET /api/program-v2/get-program-base-info': () => ProgramBaseInfo
    'POST /api/program-v2/stop-trajectory-calculation': () => boolean
    /** The points come as messages of the socket. */
    'GET /api/program-v2/trajectory-points': () => boolean
  }
}
