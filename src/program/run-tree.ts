import { watch } from 'vue'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import { state } from '@/store'
import { isProgramMoving } from '@/store/getters'
import { resultText } from '@/texts/sdk-errors'
import type { ProgramRun } from './run'
import { programTree } from './open-tree'
import { treeSettled } from './tree/pending'
import { editInTurn } from './turns'

const isFree = () =>
  programTree.value?.children.some(
    ({ nodeId, programNode }) =>
      nodeId === 'MainProgramNode' && programNode.startWaypoint?.value === '#IGNORE',
  )

/**
 * The order ends as soon as the program runs. A browser repeats a request whose connection breaks before the answer, and
 * a program that has ended by then would run again.
 */
async function execute() {
  const running = new AbortController()
  const stopWatching = watch(isProgramMoving, (isSo) => isSo && running.abort(), { flush: 'sync' })
  try {
    await $service(programTreeApi.executeScript, 'post', undefined, { signal: running.signal })
  } catch (error) {
    if (!running.signal.aborted) throw error
  } finally {
    stopWatching()
  }
}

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
    return {
      targetPose: pose,
      targetJointPositions: realJointPosition?.length ? realJointPosition : jointPosition,
    }
  },

  async run(letRun) {
    await treeSettled()
    // No edit comes between the last word and the start.
    await editInTurn(() => letRun(execute))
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
