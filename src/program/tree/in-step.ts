import { shallowRef } from 'vue'
import { toast } from '@/kit/toast'
import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { storeProgramInfo } from '@/link/program/program-info'
import { programTreeApi } from '@/shared/paths'
import { isSameId } from '@/shared/wire/identifier'
import { ROOT, type TreeOperation, type TreeOperationPush } from '@/shared/wire/program-tree'
import { dispatch, state } from '@/store'
import { emit, on } from '@/store/bus'
import { backendSupportProgramTree, isProgramRunning } from '@/store/getters'
import { stopProgram } from '@/link/motion/stop-program'
import { t } from '@/texts'
import { dropTree, programNumber, programTree, takeTree } from '../open-tree'
import { isNamedTree, tellOpenedProgram } from '../tell-opened'
import { awaited, editInTurn, sendInTurn } from '../turns'
import { afterOperations } from './operations'

// Keeps the page's copy of the tree at the box's version. Whatever doesn't fit that is a reason to load it again.

declare global {
  interface BusEvents {
    /** `programTree` has the operations by then. */
    treeOperationsApplied: { operations: TreeOperation[]; focusId?: string }
  }
}

const PATIENCE = 180_000 // ms

/** The tree could not be loaded: there is none until another load succeeds. */
export const hasLoadFailed = shallowRef(false)
let loading: Promise<void> | undefined
/** What was pushed during the load may be newer than its reply. */
let missed: TreeOperationPush[] = []

export function markConsistent(isConsistent: boolean) {
  dispatch('newProgramTree/isConsistent', isConsistent)
  dispatch('data/isTempProgram', !(isConsistent && state.newProgramTree.saveProgramStatus))
}

function noteConsistency(operations: TreeOperation[]) {
  for (const { id, isConsistent } of operations) {
    if (id === ROOT && typeof isConsistent === 'boolean') markConsistent(isConsistent)
  }
}

/** For a change that was made on the page's version. */
export function applyChange({
  newVersion,
  operations,
  focusId,
}: Omit<TreeOperationPush, 'baseVersion'>) {
  const tree = programTree.value!
  programTree.value = {
    ...tree,
    version: newVersion,
    children: afterOperations(tree.children, operations),
  }
  noteConsistency(operations)
  emit('treeOperationsApplied', { operations, focusId })
}

/** A failure is shown. */
export function loadTree() {
  async function load() {
    const number = programNumber()
    const isAtMain = !programTree.value // it is another program's, or the first
    programTree.value = undefined
    hasLoadFailed.value = false
    missed = []
    const tree = await $service(programTreeApi.getProgramTree, 'get', undefined, {
      timeout: PATIENCE,
    }).catch((error: unknown) => {
      hasLoadFailed.value = true
      throw error
    })
    if (number !== programNumber()) return
    takeTree(isAtMain ? { ...tree, focusId: tree.mainNodeId } : tree)
    for (const push of missed)
      if (isSameId(push.baseVersion, programTree.value!.version)) applyChange(push)
  }
  return (loading ??= awaited(load().finally(() => (loading = undefined))))
}

/** At once, or when a load under way has ended. */
export const treeLoaded = async () => void (await loading?.catch(() => {}))

/**
 * Names the program that the box holds, and tells of another one. Gives whether the page's copy, if it has one, must be
 * loaded again. To be called in turn: a reply under way would look like a change.
 */
export async function compareTree(options?: AskOptions, installationNamed?: Promise<void>) {
  await treeLoaded()
  const number = programNumber()
  const question = () => $service(programTreeApi.getProgramTreeInfo, 'get', undefined, options)
  const [info] = await Promise.all([sendInTurn(question), installationNamed]) // the reply names that too
  const own = programTree.value
  if (number !== programNumber()) return false // New or Open has brought another, which the reply doesn't know
  const { programFileName: before } = state.newProgramTree
  const isNamed = isNamedTree(info)
  storeProgramInfo(info)
  const { programFileId } = info
  const isOther = !isNamed || (!!own && !!programFileId && programFileId !== own.programFileId)
  if (isOther) dropTree()
  if (!isNamed) tellOpenedProgram(info.name, before)
  return !!own && (isOther || !isSameId(info.version, own.version))
}

/** Is it still the program that the box holds? To be called in turn. */
export async function checkTree() {
  await treeLoaded()
  if (!programTree.value || (await compareTree())) await loadTree()
}

function hearPush(push: TreeOperationPush) {
  if (!backendSupportProgramTree.value) return
  const tree = programTree.value
  if (!tree) {
    if (loading) missed.push(push)
    else noteConsistency(push.operations)
  } else if (isSameId(push.baseVersion, tree.version)) {
    if (state.data.runProgramEditType === 'stop' && isProgramRunning.value) {
      void stopProgram('Program page called.')
    }
    applyChange(push)
  } else if (!isSameId(push.newVersion, tree.version)) {
    // With that version a load has brought the change already.
    toast(t('Program tree corrupted, reload required'), 'warning')
    void loadTree()
  }
}

/** The tree is kept in step also while the program's screen is hidden: Play reads it too. */
export function serveTree() {
  on('socketOperationTree', hearPush)
  on('listenerGetProgramTree', () => void (programTree.value && editInTurn(checkTree)))
}
