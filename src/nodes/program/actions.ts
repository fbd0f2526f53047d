/*
 * Adds or removes the program's sequences and lists its start points, with one implementation for
 * a tree and one for a document. The tree asks the main node's functions on the box, while the
 * document works from the nodes that it holds here.
 */
import { nodes } from '@/program/document/held'
import { wording } from '@/program/document/wording'
import { editor } from '@/program/editor'
import { startPoints, startText } from '@/program/model/start-point'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'

/**
 * These values must match the keys by which the box finds the flag again.
 */
const ACTION_OF = {
  addBeforeStartSequence: 'BEFORE_START',
  addAfterStopSequence: 'AFTER_STOP',
  addBeforeResumeSequence: 'BEFORE_RESUME',
  addAfterPauseSequence: 'AFTER_PAUSE',
} as const
export type SequenceFlag = keyof typeof ACTION_OF

interface Actions {
  /** Adds or removes a sequence, and sets its flag. */
  setSequence(id: string, flag: SequenceFlag, isWanted: boolean): Promise<void>
  /** The nodes at which a run can start, as `startWaypoint` names them. */
  startPoints(): Promise<string[]>
}

export const actions = bySide<Actions>({
  tree: {
    async setSequence(id, flag, isWanted) {
      // The flag is written only after the box's function has succeeded; a rejection leaves it as
      // it was.
      await changeByNodeFunction(
        'MainProgramNode',
        'addProgramNodeByAction',
        ACTION_OF[flag],
        isWanted,
      )
      await editor().write(id, { [flag]: isWanted })
    },
    startPoints: async () =>
      (await callNodeFunction('MainProgramNode', 'getWaypointLineNumber')).waypointList,
  },
  document: {
    setSequence: (id, flag, isWanted) => editor().write(id, { [flag]: isWanted }),
    // The same two functions name the points on the box, so both sides word them alike.
    startPoints: async () => startPoints(nodes()).map((at) => startText(at, wording())),
  },
})
