import { computed, reactive } from 'vue'
import { toast } from '@/kit/toast'
import { askPlace, type Place } from '@/link/motion/place'
import { getRobotProxy } from '@/link/sdk/sdk'
import { t } from '@/texts'
import { parts } from '../crafts/catalogue'
import type { EditSeam, EditSeamNode } from '../seams/edited'
import { SEAM_NODE_KINDS, type SeamNodeKind } from '../seams/kinds'
import { kindsThatMayFollow } from '../seams/next-nodes'
import { withNodeAdded, withNodeRemoved, withNodesChanged } from '../seams/node-edits'
import { currentNode, currentNodeIndex, programming } from './current'
import { laserDefaultsRead, nodeDefaults } from './defaults'
import { logWelding } from './log'
import { newSeam, noteTeaching, type Teaching } from './programming'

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

/** What the operator misses when a node can't be made, or nothing. */
async function lackFor(kind: SeamNodeKind) {
  const isKnown = async (part: keyof typeof parts) =>
    !!parts[part].value || parts[part].latest().then(Boolean, () => false)
  const isSet = kind === 'mpStart'
  if ((isSet || SEAM_NODE_KINDS[kind].isWeld) && !(await isKnown('crafts')))
    return t('weldingNameSpace.No Welding Skill')
  if (isSet && !(await isKnown('sets'))) return t('weldingNameSpace.No Mp Skill')
}

/**
 * All that a node of this kind needs, for a place where the arm stood. Gives what puts it into a seam, or what is
 * missing.
 */
async function prepareNode(kind: SeamNodeKind, at: Place | Promise<Place>) {
  const [{ joints, pose }, tcpOffset, lack] = await Promise.all([
    at,
    readToolOffset(),
    lackFor(kind),
    SEAM_NODE_KINDS[kind].laser && laserDefaultsRead(),
  ])
  if (lack) return { lack }
  if (!tcpOffset) return { lack: t('TCP') }
  const place = { q: joints, tcpPose: pose, tcpOffset }
  return {
    /** Behind the node at `index`. The operator's choice stays, unless it is that one. */
    put(index = -1) {
      edit((seam) => withNodeAdded(seam, index, kind, place, nodeDefaults()))
      if (index <= currentNodeIndex.value) currentNodeIndex.value++
    },
  }
}

function tellLack(lack: string) {
  toast(`${t('weldingNameSpace.Node Add Failed')}: ${lack}`, 'error')
  return 'failed' as const
}

/** Each node that is being taught, by the one behind which it goes, if any. */
const coming = reactive(new Set<{ behind?: string }>())
let last: Promise<unknown> | undefined

/** The current node is about to be another one: what is chosen for it now is meant for that. */
export const isNextNodeComing = computed(() =>
  [...coming].some(({ behind }) => behind === currentNode.value?.id),
)

/** Who was to go behind one node goes behind another. */
function lead(from: string | undefined, to: string | undefined) {
  for (const one of coming) if (one.behind === from) one.behind = to
}

/**
 * Teaches a node behind the one that is current now, where the arm stands now: it may be guided on meanwhile, and another
 * row be looked at. Of several, each goes behind the one before.
 */
export function addNode(kind: SeamNodeKind, at: Place | Promise<Place> = askPlace()) {
  const node = { behind: currentNode.value?.id }
  const taught = teachNode(kind, at, node, last).finally(() => coming.delete(node))
  last = taught.catch(() => {})
  return noteTeaching(taught)
}

async function teachNode(
  kind: SeamNodeKind,
  at: Place | Promise<Place>,
  node: { behind?: string },
  before?: Promise<unknown>,
): Promise<Teaching> {
  if (!offeredKinds.value.includes(kind)) return 'refused'
  logWelding(`添加节点 ${kind}`)
  coming.add(node)
  const { id } = programming.value!
  const [{ lack, put }] = await Promise.all([prepareNode(kind, at), before])
  // Another seam may have come meanwhile, or another node.
  const seam = programming.value?.seam
  const index = seam?.nodes.findIndex((one) => one.id === node.behind) ?? -1
  const isExpected = programming.value?.id === id && kindsThatMayFollow(seam!, index).includes(kind)
  if (!isExpected) return 'refused'
  if (lack) return tellLack(lack)
  put!(index)
  lead(node.behind, programming.value!.seam.nodes[index + 1].id)
  return 'added'
}

/**
 * Begins a seam with this node in place of the whole job, which stays as it was unless all that it takes is there while
 * the operator still expects it. False: nothing has changed.
 */
export async function beginJobWith(kind: SeamNodeKind, at: Place, isExpected: () => boolean) {
  const { lack, put } = await prepareNode(kind, at)
  if (lack) tellLack(lack)
  if (!put || !(await newSeam(isExpected))) return false
  put()
  return true
}

export function removeNode(id: string) {
  const nodes = programming.value?.seam.nodes ?? []
  const index = nodes.findIndex((node) => node.id === id)
  if (index < 0) return
  logWelding(`删除节点 ${index}`)
  edit((seam) => withNodeRemoved(seam, index))
  lead(id, nodes[index - 1]?.id)
  if (index === currentNodeIndex.value) currentNodeIndex.value = nodes.length - 2
  else if (index < currentNodeIndex.value) currentNodeIndex.value--
}

/** Not for what changes their paths or the points that they find. */
export function changeNodes(nodes: { id: string }[], changes: Partial<EditSeamNode>) {
  logWelding(`修改节点 ${JSON.stringify(changes)}`)
  const ids = nodes.map(({ id }) => id)
  edit((seam) => withNodesChanged(seam, ids, changes))
}
