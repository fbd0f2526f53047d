import { computed } from 'vue'
import { getRobotProxy } from '@/link/sdk/sdk'
import { state } from '@/store'
import { catalogue } from '../crafts/catalogue'
import type { EditSeam, EditSeamNode } from '../seams/edited'
import { SEAM_NODE_KINDS, type SeamNodeKind } from '../seams/kinds'
import { kindsThatMayFollow } from '../seams/next-nodes'
import { withNodeAdded, withNodeRemoved, withNodesChanged } from '../seams/node-edits'
import { currentNodeIndex, programming } from './current'
import { laserDefaultsRead, nodeDefaults } from './defaults'
import { logWelding } from './log'

// The nodes of the seam that is programmed.

/** The kinds that can be added behind the current node. */
export const offeredKinds = computed(() =>
  programming.value ? kindsThatMayFollow(programming.value.seam, currentNodeIndex.value) : [],
)

function edit(change: (seam: EditSeam) => EditSeam) {
  const now = programming.value
  if (!now) return
  programming.value = { ...now, seam: change(now.seam), isEdited: true }
}

const readToolOffset = () =>
  getRobotProxy()
    .getRobotConfig()
    .getTcpOffset()
    .catch((error) => logWelding(`The tool offset was not read: ${error}`))

/** Where the arm stands now. */
export const armPlace = () => ({
  q: state.data.CURRENT_JOINT_POSITIONS,
  tcpPose: state.data.CURRENT_TCP_POSE,
})

/**
 * Teaches a node behind the current one, where the arm stands when it is asked for: it may be guided on meanwhile.
 * "refused": that kind may not follow it, or no seam is programmed. "failed": the arm's place isn't known, or the craft
 * or set that it would get.
 */
export async function addNode(
  kind: SeamNodeKind,
  { q, tcpPose } = armPlace(),
): Promise<'added' | 'refused' | 'failed'> {
  if (!offeredKinds.value.includes(kind)) return 'refused'
  logWelding(`添加节点 ${kind}`)
  const { id } = programming.value!
  const { laser, isWeld } = SEAM_NODE_KINDS[kind]
  const [tcpOffset] = await Promise.all([readToolOffset(), laser && laserDefaultsRead()])
  // Another seam may have come meanwhile, or another node.
  if (programming.value?.id !== id || !offeredKinds.value.includes(kind)) return 'refused'
  if ((isWeld || kind === 'mpStart') && !catalogue.value) return 'failed'

  if (!tcpOffset || !q.length || tcpPose.length !== 6) return 'failed'
  const place = { q: [...q], tcpPose: [...tcpPose], tcpOffset }
  edit((seam) => withNodeAdded(seam, currentNodeIndex.value, kind, place, nodeDefaults()))
  currentNodeIndex.value++
  return 'added'
}

export function removeNode(id: string) {
  const nodes = programming.value?.seam.nodes ?? []
  const index = nodes.findIndex((node) => node.id === id)
  if (index < 0) return
  logWelding(`删除节点 ${index}`)
  edit((seam) => withNodeRemoved(seam, index))
  if (index === currentNodeIndex.value) currentNodeIndex.value = nodes.length - 2
  else if (index < currentNodeIndex.value) currentNodeIndex.value--
}

/** Not for what changes their paths or the points that they find. */
export function changeNodes(nodes: { id: string }[], changes: Partial<EditSeamNode>) {
  logWelding(`修改节点 ${JSON.stringify(changes)}`)
  const ids = nodes.map(({ id }) => id)
  edit((seam) => withNodesChanged(seam, ids, changes))
}
