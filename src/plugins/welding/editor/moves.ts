import { shallowRef } from 'vue'
import { tell } from '@/kit/ask'
import { beginAction } from '@/link/actions'
import { taughtTarget } from '@/nodes/common/move-here'
import { answerOfMove } from '@/nodes/common/teaching'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { t } from '@/texts'
import { programming } from '../job/current'
import { changeNodes } from '../job/nodes'
import { multiPassPoint, type EditSeamNode, type NodePlace } from '../seams/edited'
import { nodeNumber } from '../seams/faults'
import { rowOf } from '../seams/kinds'
import type { MultiPassProps } from '../seams/stored'

// The trips to the Move screen. The editor is made anew after each, so what they bring is stored by the node's id.

export type MoveAction = 'update' | 'move' | 'moveLine' | 'previousPose'

/** The tap means it now: nothing may be waited for before. */
const askMove = (request: MovePageRequest) => beginAction((action) => answerOfMove(action, request))

/** Nothing after Cancel. */
async function teachPlace(request: MovePageRequest): Promise<NodePlace | undefined> {
  const taught = await askMove(request)
  const { changeJointPositions: q, changePose: tcpPose, changeTcpOffset: tcpOffset } = taught ?? {}
  return q && tcpPose && tcpOffset && { q, tcpPose, tcpOffset }
}

/** The Move screen gets the pose with the tool for which it was taught, and solves it near the node's joints. */
const targetOf = ({ q, tcpPose, tcpOffset }: NodePlace) =>
  taughtTarget({ position: q, pose: tcpPose, tcpOffset })

/** The arm goes to the node's position, turned as at the node before. Where it is confirmed, the node is. */
function restorePose(request: MovePageRequest, node: NodePlace, previous: NodePlace) {
  const tcpPose = [...node.tcpPose.slice(0, 3), ...previous.tcpPose.slice(3)]
  const target = targetOf({ ...node, tcpPose })
  return teachPlace({ ...request, ...target, type: 'moveLine', needBtnType: true })
}

function isStillProgrammed(id: string) {
  if (programming.value?.seam.nodes.some((node) => node.id === id)) return true
  void tell(t('The position was not stored: the program was changed meanwhile.'))
  return false
}

export async function toMovePage(action: MoveAction, nodes: EditSeamNode[], index: number) {
  const node = nodes[index]
  const request = {
    curName: nodeNumber(index),
    showLaserIdentificationDialog: rowOf(node).laser === 'short',
  }
  if (action === 'move' || action === 'moveLine')
    return void (await askMove({ ...request, ...targetOf(node), type: action }))

  const place = await (action === 'update'
    ? teachPlace(request)
    : restorePose(request, node, nodes[index - 1]))
  if (place && isStillProgrammed(node.id)) changeNodes([node], place)
}

/** What the dialog of a multi-pass start holds while it is open, also during a trip. */
export const multiPassDraft = shallowRef<{ id: string; props: MultiPassProps }>()

const POINTS = { o: ['mp_o_point', 'O_Point'], p: ['mp_p_point', 'P_Point'] } as const

export async function teachMultiPassPoint(curName: keyof typeof POINTS) {
  const draft = multiPassDraft.value!
  const [field, name] = POINTS[curName]
  const place = await teachPlace({ curName })
  if (place && isStillProgrammed(draft.id))
    multiPassDraft.value = {
      ...draft,
      props: { ...draft.props, [field]: multiPassPoint(name, place) },
    }
}
