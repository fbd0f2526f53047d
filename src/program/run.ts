import { fetchAhead } from '@/kit/fetch-ahead'
import type { MovePageRequest } from '@/shared/robot/move-request'

/** Where the arm must stand before the program starts. */
export type StartPoint = Pick<
  MovePageRequest,
  | 'targetPose'
  | 'targetJointPositions'
  | 'waypointMoveType'
  | 'externalAxisGroupId'
  | 'externalAxisGroupName'
  | 'targetExternalAxisPositions'
>

/** How the open program runs. */
export interface ProgramRun {
  /** Nothing: it can start from anywhere. */
  startPoint(): Promise<StartPoint | undefined>
  /** Preparing the run takes time, so `letRun` has the last word: it gives the order, or doesn't. */
  run(letRun: (order: () => Promise<unknown>) => Promise<void>): Promise<void>
  /** What the controller runs. The part of each node begins with its label. */
  script(): Promise<string>
  /** The type of the node with this line number, if there is one. */
  nodeTypeAt(line: number): Promise<string | undefined>
}

/** The first picture needs none of it. */
export function lateRun(load: () => Promise<ProgramRun>): ProgramRun {
  fetchAhead(load)
  return {
    startPoint: async () => (await load()).startPoint(),
    run: async (letRun) => (await load()).run(letRun),
    script: async () => (await load()).script(),
    nodeTypeAt: async (line) => (await load()).nodeTypeAt(line),
  }
}
