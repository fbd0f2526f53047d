/*
 * Carries out one operation of a page on the tree. Breakpoints and updates go straight to the
 * node; the others must first be allowed at it, then move the focus there, and then run as an edit
 * of the selected node. False means that nothing was done.
 */
import type { Draft } from '@/program/model/draft'
import { cut, insert, move, paste, remove, suppress } from '@/program/model/edits'
import { mayAdd } from '@/program/model/focus'
import { kindNamed } from '@/program/model/kinds'
import type { NodeOperationRequest } from '@/shared/wire/program-tree'
import { hasWholeTokens } from '../../backend/expressions'
import type { Tree } from '../../backend/tree/tree'
import { Refusal } from '../../doors/refusal'

/**
 * Leads from the name of an operation to the flag in what `allowedAt` returns. CREATE is missing
 * because its answer depends on the kind to be added, which `mayAdd` judges.
 */
const FLAGS = {
  DELETE: 'delete',
  UP: 'up',
  DOWN: 'down',
  COPY: 'copy',
  PASTE: 'paste',
  CUT: 'cut',
  DISABLED: 'disabled',
} as const

/** False: the node's `FocusState` forbids it. */
export function operate(tree: Tree, request: NodeOperationRequest) {
  const { type, id, nodeId = '' } = request
  if (!tree.find(id)) return false
  if (type === 'BREAK_POINT') tree.toggleBreakpoint(id)
  else if (type === 'UPDATE') tree.edit((draft) => update(draft, request))
  else {
    const allowed = tree.allowedAt(id)
    if (!(type === 'CREATE' ? mayAdd(allowed, nodeId) : allowed[FLAGS[type]])) return false
    // The edits below take no ID: they work on the selected node, so the focus has to be set
    // before them.
    tree.focus(id)
    // A cut is a copy followed by a removal, and the copy must be taken while the node is still
    // there.
    if (type === 'COPY' || type === 'CUT') tree.copy(id)
    // The type asks for an entry for each remaining operation, so a new one without an edit does
    // not compile.
    const edits: Record<typeof type, (draft: Draft) => void> = {
      CREATE: (draft) => insert(draft, kindNamed(nodeId, 'tree')!),
      DELETE: remove,
      UP: (draft) => move(draft, 'up'),
      DOWN: (draft) => move(draft, 'down'),
      COPY: () => {},
      PASTE: (draft) => paste(draft, tree.copied, tree.copiedFeature, tree.retaught),
      CUT: cut,
      DISABLED: suppress,
    }
    tree.edit(edits[type])
  }
  return true
}

/** A thing that the node names no longer stays, to be chosen again. */
function update(draft: Draft, { id, nodeData = {}, suppressedComment }: NodeOperationRequest) {
  draft.keepsNames = true
  draft.selected = id
  draft.set(id, nodeData)
  // Read after `set`, so that the check sees the configuration as it would be stored, not just the
  // part that was sent.
  const { config, suppressedComment: stored = '' } = draft.at(id).node
  if (!hasWholeTokens(config)) throw new Refusal(400, 'An expression is damaged', '表达式已损坏')
  // A missing comment leaves the stored one alone, and an empty one counts as equal to none, so
  // neither causes a patch.
  if ((suppressedComment ?? stored) !== stored) draft.patch(id, { suppressedComment })
}
