import { nodes } from '@/program/document/held'
import { wording } from '@/program/document/wording'
import { startPoints, startText } from '@/program/model/start-point'
import { callNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'

interface Actions {
  /** The nodes at which a run can start, as `startWaypoint` names them. */
  startPoints(): Promise<string[]>
}

export const actions = bySide<Actions>({
  tree: {
    startPoints: async () => (await callNodeFunction('MainProgramNode', 'getWaypointLineNumber')).waypointList,
  },
  document: {
    startPoints: async () => startPoints(nodes()).map((at) => startText(at, wording())),
  },
})
