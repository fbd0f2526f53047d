import { shallowRef, watch } from 'vue'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import { ROOT, type TreeOperation } from '@/shared/wire/program-tree'
import type { ProgramTreeNode } from '@/shared/wire/programs'
import { childrenOf, everyNode, outlineOf } from '../model/outline'
import { arrival, programTree } from '../open-tree'
import { sendInTurn } from '../turns'

/** All nodes are unfolded but the `exceptions`, or the other way round. The box keeps that for the next load. */
const folds = shallowRef({ areAllOpen: true, exceptions: new Set<string>() })

watch(
  arrival,
  ({ tree }) => {
    const { status, foldNode, unfoldNode } = tree?.foldNodes ?? {}
    const areAllOpen = status ?? true
    folds.value = { areAllOpen, exceptions: new Set(areAllOpen ? foldNode : unfoldNode) }
  },
  { flush: 'sync', immediate: true },
)

export function isUnfolded(id: string) {
  const { areAllOpen, exceptions } = folds.value
  return areAllOpen !== exceptions.has(id)
}

function store(areAllOpen: boolean, exceptions: Set<string>) {
  folds.value = { areAllOpen, exceptions }
  const [foldNodes, unfoldNodes] = areAllOpen ? [[...exceptions], []] : [[], [...exceptions]]
  const request = { status: areAllOpen, foldNodes, unfoldNodes }
  sendInTurn(() =>
    $service(programTreeApi.setNodeExpandedAndPackUpedStatus, 'post', request),
  ).catch(() => {})
}

/** `isKept`: false for an id that is no exception any more. Nothing is sent when all stays as it is. */
export function setFolded(
  ids: Iterable<string>,
  isFolded: boolean,
  isKept = (_id: string) => true,
) {
  const { areAllOpen, exceptions: before } = folds.value
  const exceptions = new Set([...before].filter(isKept))
  for (const id of ids) exceptions[areAllOpen === isFolded ? 'add' : 'delete'](id)
  const isChanged = exceptions.size !== before.size || [...exceptions].some((id) => !before.has(id))
  if (isChanged) store(areAllOpen, exceptions)
}

export const foldAll = (isFolded: boolean) => store(!isFolded, new Set())

/** A new node is shown whole, and one that is gone is forgotten. */
export function followOperations(operations: TreeOperation[]) {
  if (!operations.some(({ type }) => type === 'CREATE' || type === 'DELETE')) return
  const holders = operations.flatMap(({ type, id, data }) =>
    type === 'CREATE' && data
      ? [
          id,
          ...everyNode([data as ProgramTreeNode]).flatMap((node) =>
            childrenOf(node).length ? node.id : [],
          ),
        ]
      : [],
  )
  const { byId } = outlineOf(programTree.value!.children)
  setFolded(
    holders.filter((id) => id !== ROOT),
    false,
    (id) => byId.has(id),
  )
}
