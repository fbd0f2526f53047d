import { Refusal } from '@/link/api/service'
import { isHandled } from '@/shared/waiting/handled'
import { isSameId, type Identifier } from '@/shared/wire/identifier'
import { OUT_OF_STEP, type NodeOperationReply } from '@/shared/wire/program-tree'
import { programNumber, programTree } from '../open-tree'
import { editInTurn } from '../turns'
import { applyChange, loadTree, treeLoaded } from './in-step'

/** For the editor's functions, which never reject. */
export function ignoreHandled(error: unknown) {
  if (!isHandled(error)) throw error
}

/** When the work before it has ended, and only for the program that is open now. `isMeant` tells that later on. */
export function inTreeTurn<T>(work: (isMeant: () => boolean) => Promise<T>) {
  const number = programNumber()
  const isMeant = () => number === programNumber() && !!programTree.value
  return editInTurn(async () => {
    await treeLoaded()
    if (isMeant()) return work(isMeant)
  })
}

/**
 * Sends a request with the page's version, and applies the reply. Nothing: it wasn't accepted, or the tree had to
 * be loaded again.
 */
export async function sendVersioned(
  request: (baseVersion: Identifier) => Promise<NodeOperationReply>,
  isApplied = true,
) {
  const number = programNumber()
  const reply = await request(programTree.value!.version).catch(async (error: unknown) => {
    if (error instanceof Refusal && error.reply.code === OUT_OF_STEP) await loadTree()
    throw error
  })
  if (!reply.success || number !== programNumber()) return
  if (!isSameId(reply.baseVersion, programTree.value?.version)) return void (await loadTree())
  applyChange({ ...reply, operations: (isApplied && reply.frontendOperation) || [] })
  return reply
}
