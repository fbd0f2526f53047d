import { watch } from 'vue'
import type { Action } from '@/link/actions'
import { tcps } from '@/link/installation/lists'
import { stopProgram } from '@/link/motion/stop-program'
import { editor, type NodeView } from '@/program/editor'
import { isAtRest, mayEditWhileRunning } from '@/program/may-edit'
import { nextPicture } from '@/robot3d/pictures'
import type { MovePageRequest, MovePageResult } from '@/shared/robot/move-request'
import { openRequest, takeTaught, teach } from '@/shell/navigation/move'
import { state } from '@/store'
import { tell } from '@/kit/ask'
import { t } from '@/texts'

/** A pose from the Move screen, and a picture of the arm there; empty where there was no 3D view. */
export interface Taught {
  pose: MovePageResult
  picture: string
}

/** Ends a running program and opens the Move screen. False: the operator is still here, and knows why. */
export async function goToMove(
  action: Action,
  request: MovePageRequest,
  reason = 'Edit Waypoint Node.',
) {
  action.signal.throwIfAborted()
  if (isAtRest() || !(await mayEditWhileRunning())) return false
  action.signal.throwIfAborted()
  if (!(await stopProgram(reason))) return false
  await editor().settled()
  await teach(action, request)
  return !!openRequest.value
}

/** Goes to the Move screen, and gives what the operator brings back from there. */
export async function answerOfMove(action: Action, request: MovePageRequest, reason?: string) {
  if (!(await goToMove(action, request, reason))) return
  await new Promise((closed) => watch(openRequest, closed, { once: true, flush: 'sync' }))
  return takeTaught()
}

/**
 * Has the operator teach a pose for a node. Its form is gone by then, so the caller stores the answer by the node's
 * id. Nothing: he has cancelled, or the node is no longer in the open program.
 */
export async function teachFor(
  action: Action,
  id: string,
  request: MovePageRequest,
  reason?: string,
): Promise<Taught | undefined> {
  const [holder, { opened }, picture] = [editor(), editor(), nextPicture()]
  const pose = await answerOfMove(action, request, reason)
  if (!pose?.changePose) return
  await holder.settled() // another program may be on its way in place of this one
  const isOther = !!state.data.otherProgram // an input may have chosen it
  if (isOther || editor() !== holder || holder.opened !== opened || !holder.node(id))
    return void tell(t('The position was not stored: the program was changed meanwhile.'))
  return { pose: pose as MovePageResult, picture: picture() }
}

/**
 * The tool and the feature of the nearest of these nodes that chooses them, such as a Move. Nothing: that tool is
 * lost, and the operator was told.
 */
export async function frameOf(ancestors: NodeView[]): Promise<MovePageRequest | undefined> {
  const {
    tcp,
    useActiveTCP = true,
    feature,
  } = (ancestors.find((node) => node.hasField('useActiveTCP'))?.values ?? {}) as {
    tcp?: string
    useActiveTCP?: boolean
    feature?: string
  }
  if (!tcp && useActiveTCP) return { feature }
  if (!tcp)
    return { feature, curTcpName: t('Waypoint_Temp_TCP'), targetTCPOffset: [0, 0, 0, 0, 0, 0] }
  const tool = (await tcps.read()).find(({ name }) => name === tcp)
  if (tool) return { feature, curTcpName: tcp, targetTCPOffset: tool.offset }
  await tell(t('The installation has no TCP "%1".', tcp))
}
