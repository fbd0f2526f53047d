/*
 * Turns what the operator does with the open document into edits, selection and breakpoints,
 * behind the one object that the editor's users hold. Edits, copies and breakpoints wait for their
 * turn, and their conditions are checked only when it comes, since edits before them may have
 * moved or removed the node. The nodes and the history live in `held`; here only the latest
 * breakpoint, the current choice and the flag for an unsaved form are kept. `held.value.count` is
 * 0 until a document is held, and the getters that depend on one give nothing until then.
 */
import { computed, shallowRef } from 'vue'
import { ask, tell } from '@/kit/ask'
import { features, payloads } from '@/link/installation/lists'
import { dispatch } from '@/store'
import { t } from '@/texts'
import type { Operation, ProgramEditor } from '../editor'
import type { Draft } from '../model/draft'
import { cut, insert, move, paste, remove, suppress } from '../model/edits'
import { focusState, NOTHING_ALLOWED } from '../model/focus'
import type { Kind } from '../model/kind'
import { kindOf } from '../model/kinds'
import { everyNode, outlineOf, withNode, type Place } from '../model/outline'
import { isLocked, isOffered, spotFor } from '../model/placement'
import { changesTo, valuesOf } from '../model/values'
import { anchorOf } from '../model/waypoints'
import { editDocument, goInHistory } from './edit'
import { amend, held, holdDocument, nodes, placeOf, publish, review, selected } from './held'
import { lists } from './known'
import { editInTurn, leadingOn, settled } from '../turns'
import {
  editAndShow,
  fold,
  foldAll,
  markRun,
  marks,
  reported,
  reveal,
  rows,
  search,
  searched,
  viewOf,
} from './view'

/**
 * The id of the breakpoint set last. Turning off any breakpoint clears it, even if another was the
 * latest.
 */
const latestBreakpoint = shallowRef<string>()

/** Lasts until the operator selects another node. `leftAt` is then the node that was left. */
let choice: { leftAt?: string } = {}

/**
 * The node that a tap means. While it waits for its turn, edits before it may move the selection, and it follows them;
 * but it doesn't follow the operator to another node.
 */
function meant() {
  const then = choice
  return () => placeOf(then.leftAt ?? selected.value ?? '')
}

function focusAt(at?: Place) {
  const { copied, canUndo, canRedo } = held.value.history
  return at && held.value.count
    ? focusState(at, { side: 'document', copied, canUndo, canRedo })
    : NOTHING_ALLOWED
}
/**
 * The history is changed in place, so this is recomputed because `publish` triggers `held`.
 */
const focus = computed(() => focusAt(placeOf(selected.value ?? '')))

/**
 * Gives false so that it can end a condition. The dialog isn't awaited, so the turn goes on.
 */
function refuse(text: string) {
  void tell(text, { title: t('Info'), button: t('confirm') })
  return false
}

/**
 * A missing or locked node is explained to the operator, an operation that the focus doesn't allow
 * is dropped silently. A locked node can't even be copied, but pasting at it is left to the focus.
 */
function mayAct(operation: Operation, at?: Place) {
  if (!at) return refuse(t('No node selected'))
  if (!focusAt(at)[operation]) return false
  return (
    operation === 'paste' ||
    !isLocked(at) ||
    refuse(t('This node sequence is locked and cannot be altered'))
  )
}

/** An edit of the meant node. */
function editMeant(
  reason: string,
  may: (at?: Place) => boolean,
  change: (draft: Draft) => unknown,
) {
  // Taken at the tap, before the wait: if A is selected at the tap and the operator then goes to
  // B, the edit still changes A.
  const at = meant()
  // The `!` relies on `may` refusing an undefined place, as both callers do.
  const edit = (draft: Draft) => {
    draft.selected = at()!.id
    return change(draft)
  }
  return editAndShow(reason, edit, { when: () => may(at()) })
}

const EDITS: Record<
  Exclude<Operation, 'copy' | 'undo' | 'redo'>,
  [reason: string, change: (draft: Draft) => void]
> = {
  up: ['Node move up.', (draft) => move(draft, 'up')],
  down: ['Node move down.', (draft) => move(draft, 'down')],
  delete: ['Delete node.', remove],
  paste: [
    'Paste node.',
    async (draft) => {
      // A failed read of the features doesn't stop the paste.
      const { copied, copiedFeature, retaught } = held.value.history
      if (everyNode(copied).some((node) => anchorOf(node, 'waypoint')))
        await features.read().catch(() => {}) // in the base it needs none
      paste(draft, copied, copiedFeature, retaught)
    },
  ],
  cut: [
    'Cut node.',
    (draft) => {
      // Copied first, while the draft still has the node in its place.
      held.value.history.copy(draft.at())
      cut(draft)
    },
  ],
  disabled: [
    'Disabled Node.',
    (draft) => {
      suppress(draft)
      reveal(draft.selected, true)
    },
  ],
}

async function act(operation: Operation) {
  if (operation === 'undo' || operation === 'redo') {
    if (await leadingOn(goInHistory(operation))) reveal(selected.value!)
  } else if (operation === 'copy') await copy(meant())
  else await editMeant(EDITS[operation][0], (at) => mayAct(operation, at), EDITS[operation][1])
}

/**
 * Makes no step. `publish` is still needed, or the focus wouldn't learn that there is something to
 * paste.
 */
const copy = (at: () => Place | undefined) =>
  editInTurn(() => {
    if (!mayAct('copy', at())) return
    held.value.history.copy(at()!)
    publish()
  })

function add(kind: Kind) {
  const mayAdd = (at?: Place) =>
    !!at &&
    isOffered(kind, at) &&
    (!!spotFor(kind, at) || refuse(t('The node cannot be added here')))
  // For a kind that refers to a payload, the default one must be in the draft's world before
  // `insert` runs. It is undefined if no payload is marked as default.
  return editMeant('Add Node.', mayAdd, async (draft) => {
    if (Object.values(kind.fields).some(({ refers }) => refers === 'payload')) {
      draft.world.payload = (await payloads.read()).find(({ isDefault }) => isDefault)
    }
    insert(draft, kind)
  })
}

/**
 * Resolves to false if the operator stays or the node doesn't exist, and the selection is then
 * unchanged.
 */
async function select(id: string) {
  const left = placeOf(selected.value ?? '')?.node
  const question =
    left && kindOf(left)?.beforeLeaving?.(valuesOf(left), documentEditor.formIsUnsaved)
  if (question && id !== left.id) {
    const answer = await ask({
      owner: 'program',
      title: t('Prompt'),
      type: 'warning',
      text: t(question as 'OK'),
      buttons: { stay: t('Edit'), leave: t('OK') },
    })
    // Any other answer counts as staying.
    if (answer !== 'leave') return false
  }
  // Looked up only after the answer, since the node may have gone while the question was open.
  const at = placeOf(id)
  if (!at) return false
  // Selecting the same node again keeps the mark of its unsaved form.
  if (id !== left?.id) documentEditor.formIsUnsaved = false
  // Marks the old object, which waiting taps still hold, and only then replaces it. The other way
  // round, later taps would stick to the node that was left.
  choice.leftAt = selected.value
  choice = {}
  dispatch('data/cacheCurrentNode', at.node)
  reveal(id)
  return true
}

export const documentEditor: ProgramEditor = {
  traits: { side: 'document', searchMindsCase: false, revealsRun: true },
  async show() {
    await holdDocument()
    // Lists that were never read are left to `review`, which reads them if a node depends on them.
    for (const list of lists) if (list.value) void list.reload()
    review()
  },
  get isLoading() {
    return !held.value.count
  },
  hasFailed: false, // the page has it already
  // Grows by one with each document, so a change from 1 to 2 tells that another was opened.
  get opened() {
    return held.value.count
  },

  get rows() {
    return held.value.count ? rows.value : []
  },
  node: viewOf,
  idAt: (line) => outlineOf(nodes()).places[line - 1]?.id,

  get selected() {
    return held.value.count ? selected.value : undefined
  },
  select,
  formIsUnsaved: false,

  get focus() {
    return focus.value
  },
  act,
  add,
  // Values equal to those of the node make no step.
  async write(id, values) {
    const when = () => !!placeOf(id) && Object.keys(changesTo(placeOf(id)!.node, values)).length > 0
    await editDocument('Data comparison changes detected.', (draft) => draft.set(id, values), {
      when,
    })
  },
  // A node without a comment counts as having an empty one, so clearing it makes no step.
  async comment(id, suppressedComment) {
    const when = () =>
      !!placeOf(id) && (placeOf(id)!.node.suppressedComment ?? '') !== suppressedComment
    await editDocument('Comment changed.', (draft) => draft.patch(id, { suppressedComment }), {
      when,
    })
  },
  settled,

  fold,
  foldAll,
  search,
  get searched() {
    return searched.value.text
  },

  // A breakpoint is no edit: it may change during a run. `serveBreakpoints` tells the controller.
  toggleBreakpoint: (id) =>
    editInTurn(() => {
      // Read in turn, so two quick taps cancel each other out.
      const at = placeOf(id)
      if (!at) return
      const isBreakPoint = !at.node.isBreakPoint
      latestBreakpoint.value = isBreakPoint ? id : undefined
      // Amends the present step, so undo has no step for a breakpoint.
      amend(withNode(at, { ...at.node, isBreakPoint }))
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
