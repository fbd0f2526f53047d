import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import { state } from '@/store'
import { resultText } from '@/texts/sdk-errors'
import type { ProgramRun } from './run'
import { programTree } from './open-tree'
import { treeSettled } from './tree/pending'
import { inTurn } from './turns'

const isFree = () =>
  programTree.value?.children.some(
    ({ nodeId, programNode }) =>
      nodeId === 'MainProgramNode' && programNode.startWaypoint?.value === '#IGNORE',
  )

/** The operator drives there all the same. */
const tellUnreachable = (code: number) => toast(resultText(code, 'inverseKinematics'), 'error')

export const treeRun: ProgramRun = {
  async startPoint() {
    await treeSettled()
    if (isFree()) return
    const point = await $service(programTreeApi.startWaypoint, 'get')
    const { pose, jointPosition, realJointPosition, errorCode } = point
    if (!pose?.length) return
    if (errorCode) tellUnreachable(errorCode)
    return { targetPose: pose, targetJointPositions: realJointPosition ?? jointPosition }
  },

  async run(letRun) {
    await treeSettled()
    // No edit comes between the last word and the start.
    await inTurn(() => letRun(() => $service(programTreeApi.executeScript, 'post')))
  },

  async script() {
    await treeSettled()
    return $service(programTreeApi.generate, 'post', {
      fileName: state.newProgramTree.programFileName,
    })
  },

  nodeTypeAt: async (lineNumber) =>
    (await $service(programTreeApi.queryNodeByLineNumber, 'get', { lineNumber }))?.nodeId,
}
