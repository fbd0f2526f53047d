/*
 * Carries the operator's edits of the program tree to the box and follows its replies with
 * selection and focus. An edit passes a guard that lets one through at a time, sends what was
 * written before, asks whether editing is allowed during a run, and goes out with the version it
 * is based on. When operations have been applied to the tree, folds are adjusted and a lost
 * selection is replaced. The editor object at the end mostly passes on state that neighbouring
 * modules hold.
 */
import { shallowRef, watch } from 'vue'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import type { NodeOperationType } from '@/shared/wire/program-tree'
import { on } from '@/store/bus'
import { t } from '@/texts'
import type { Operation, ProgramEditor } from '../editor'
import { hasKinds, loadKinds } from '../load-kinds'
import { mayEditWhileRunning } from '../may-edit'
import { arrival, programTree } from '../open-tree'
import { editInTurn, leadingOn } from '../turns'
import { foldAll, followOperations, setFolded } from './folds'
import { checkTree, hasLoadFailed, markConsistent } from './in-step'
import { sendPending, treeSettled } from './pending'
import { ignoreHandled, inTreeTurn, sendVersioned } from './requests'
import { choose, focus, outline, placeOf, refreshFocus, selected } from './selection'
import { comment, write } from './updates'
import { markRun, marks, reported, rows, search, searched, viewOf } from './view'

/**
 * Undo and redo are missing because they have requests of their own. `satisfies` makes the
 * compiler complain when another operation has no entry.
 */
const TYPES = {
  disabled: 'DISABLED',
  delete: 'DELETE',
  copy: 'COPY',
  cut: 'CUT',
  paste: 'PASTE',
  up: 'UP',
  down: 'DOWN',
} satisfies Record<Exclude<Operation, 'undo' | 'redo'>, NodeOperationType>

const latestBreakpoint = shallowRef<string>()
/**
 * Shared by edits and breakpoints, so each also holds off the other.
 */
let isBusy = false

// Sync, so that no reader meets the new tree with a breakpoint of the one before.
watch(arrival, () => (latestBreakpoint.value = undefined), { flush: 'sync' })

on('treeOperationsApplied', ({ operations, focusId }) => {
  followOperations(operations)
  if (selected.value) return
  // There is a tree here, because applyChange sets it before it emits. The main node steps in when
  // the focus has no place in it.
  choose(placeOf(focusId)?.id ?? programTree.value!.mainNodeId) // the selected node is gone
  void refreshFocus()
})

/** After what was written. A tap while the one before is still at work does nothing. */
async function oneAtATime(work: Parameters<typeof inTreeTurn>[0]) {
  if (isBusy) return
  // Set before the first wait, so that a second tap right after already finds it.
  isBusy = true
  sendPending()
  // Released however the work ends; otherwise one failure would block all later edits.
  await inTreeTurn(work)
    .catch(ignoreHandled)
    .finally(() => (isBusy = false))
}

const operate = (type: NodeOperationType, id: string, nodeId?: string) =>
  sendVersioned(
    (baseVersion) =>
      $service(programTreeApi.nodeOperation, 'post', { type, baseVersion, id, nodeId }),
    type !== 'COPY',
  )

/** Past the guard. The box's focus is selected, unless the operator has chosen another node meanwhile. */
async function edit(
  send: (id?: string) => ReturnType<typeof operate> | void,
  operation?: Operation,
) {
  const id = selected.value
  // Begun inside the guarded work but awaited after it, so the next edit need not wait for the
  // focus.
  let asked: Promise<void> | undefined
  const work = oneAtATime(async (isMeant) => {
    // The permission may take a while, so `isMeant` is asked after it.
    if (!(await mayEditWhileRunning()) || !isMeant()) return
    if (operation !== 'copy') markConsistent(false)
    const reply = await send(id)
    if (!reply) return
    if (selected.value === id) choose(reply.focusId)
    asked = refreshFocus()
  })
  await (operation === 'copy' ? work : leadingOn(work))
  await asked
}

/** What keeps it from being sent. */
function objection(id?: string, operation?: Operation) {
  // No selection and a node that is gone end in the same message.
  const at = placeOf(id)
  if (!at) return t('Select a node first for operation')
  if (operation === 'up' && at.index === 0) return t('Cannot move current node upward')
  // Of three siblings, the one at index 2 can't go down, and the one at index 0 can't go up.
  if (operation === 'down' && at.index === at.siblings.length - 1)
    return t('Cannot move current node downward')
}

const editNode = (send: (id: string) => ReturnType<typeof operate>, operation?: Operation) =>
  edit((id) => {
    // Checked within the turn, not at the tap, so it sees the tree as earlier work has left it. An
    // objection sends nothing, and `edit` then ends without a reply.
    const text = objection(id, operation)
    return text ? void toast(text, 'warning') : send(id!)
  }, operation)

function act(operation: Operation) {
  // These two concern no single node, so they work without a selection.
  if (operation === 'undo' || operation === 'redo') {
    return edit(() =>
      sendVersioned((baseVersion) => $service(programTreeApi[operation], 'post', { baseVersion })),
    )
  }
  return editNode(async (id) => {
    const reply = await operate(TYPES[operation], id)
    // The same operation disables a node and enables it again. One that is enabled after the reply
    // is unfolded.
    if (reply && operation === 'disabled' && !placeOf(id)?.node.disabled) setFolded([id], false)
    return reply
  }, operation)
}

/**
 * False means that the tree has no such node. Choosing the selected one again succeeds without
 * asking the box.
 */
async function select(id: string) {
  if (!placeOf(id)) return false
  if (id === selected.value) return true
  // Sent while the node before is still the selected one.
  sendPending()
  choose(id)
  await refreshFocus()
  return true
}

export const treeEditor: ProgramEditor = {
  traits: { side: 'tree', searchMindsCase: true, revealsRun: false },
  async show() {
    await Promise.all([loadKinds(), editInTurn(checkTree).catch(ignoreHandled)])
  },
  get isLoading() {
    // A failure ends the loading state, even though there is still no tree.
    return !this.hasFailed && (!programTree.value || !hasKinds.value)
  },
  get hasFailed() {
    return !programTree.value && hasLoadFailed.value
  },
  get opened() {
    return arrival.value.count
  },

  get rows() {
    return hasKinds.value ? rows.value : []
  },
  node: viewOf,
  idAt: (line) => outline.value.places[line - 1]?.id,

  get selected() {
    return hasKinds.value ? selected.value : undefined
  },
  select,
  formIsUnsaved: false,

  get focus() {
    return focus.value
  },
  act,
  add: (kind) => editNode((id) => operate('CREATE', id, kind.type.tree)),
  write,
  comment,
  settled: treeSettled,

  fold: (id, isFolded) => setFolded([id], isFolded),
  foldAll,
  search,
  get searched() {
    return searched.value.text
  },

  // A breakpoint is no edit: it may change during a run, and in every mode.
  toggleBreakpoint: (id) =>
    oneAtATime(async () => {
      // Noted only when the box has replied, so a failed toggle keeps the earlier one.
      if (await operate('BREAK_POINT', id)) latestBreakpoint.value = id
    }),
  get latestBreakpoint() {
    return latestBreakpoint.value
  },

  get reported() {
    return reported.value
  },
  markRun,
  get marks() {
    return marks.value
  },
}
