import type { Code, Joints } from './robot'

/** A track that was recorded on the Move screen. */
export interface RecordListEntry {
  /** With ".rec". */
  fileName: string
  /** Of its samples. */
  fileCount: number
  isBroken: boolean
}

/** Some backends say 1 for true. */
type IsDone = boolean | number

declare global {
  interface BoxApi {
    'GET /api/installation/general/record/all': () => RecordListEntry[]
    /** As JSON text. */
    'GET /api/installation/general/record/get': (query: { fileName: string }) => string
    'GET /api/installation/general/record/nextName': () => string
    'POST /api/installation/general/record/save': (track: {
      fileName: string
      fileContent: string
    }) => IsDone
    'POST /api/installation/general/record/rename-file': (names: {
      oldFileName: string
      newFileName: string
    }) => IsDone
    'POST /api/installation/general/record/del': (track: { fileName: string }) => IsDone
  }
}

// A path buffer holds joint positions that the controller runs through at even times.
declare module './robot' {
  interface MotionControl {
    pathBufferFree(name: string): Promise<Code>
    pathBufferAlloc(name: string, type: number, size: number): Promise<Code>
    pathBufferAppend(name: string, points: Joints[]): Promise<Code>
    /** Plans it, by the limits of each joint. `interval` is in s. */
    pathBufferEval(
      name: string,
      accelerations: readonly number[],
      speeds: readonly number[],
      interval: number,
    ): Promise<Code>
    pathBufferValid(name: string): Promise<boolean>
    movePathBuffer(name: string): Promise<Code>
    /** Of the motion that runs; -1 when none does. */
    getExecId(): Promise<number>
  }
}
