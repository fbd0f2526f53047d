/*
 * Keeps the folds, the search and the run marks of a document apart from its nodes, and derives
 * from them what the screen shows. `rows` is computed from the outline, the folded ids and the
 * hidden ids, while `viewOf` builds what one row displays when it is asked. Revealing, searching
 * and marking the run open folds through `unfold`, so they share one set of folded ids. That set
 * and the search are replaced and not changed in place, because a `shallowRef` notices only a new
 * value.
 */
import { computed, shallowRef, watch } from 'vue'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import type { NodeView } from '../editor'
import { knownIn, missingIn } from '../model/judge'
import { kindOf } from '../model/kinds'
import { iconOf, titleOf } from '../model/looks'
import { ancestorsOf, childrenOf, everyNode, outlineOf } from '../model/outline'
import { runMarks, searchIn, shownRows } from '../model/rows'
import { fieldOf, valuesOf } from '../model/values'
import { leadingOn } from '../turns'
import { hasUnsavedText } from '../unsaved-texts'
import { editDocument } from './edit'
import { held, nodes, placeOf, selected } from './held'
import { known, knownSoFar } from './known'
import { wording } from './wording'

// How the document is shown: none of this is part of it.

const folded = shallowRef<ReadonlySet<string>>(new Set())
export const searched = shallowRef({ text: '', hidden: new Set<string>() })
export const marks = shallowRef(runMarks(outlineOf([]), [], []))

// Clears the search when the count changes, and by its empty-text branch opens all folds too. With
// the sync flush this happens within the change itself, so ids from before don't linger until the
// next tick.
watch(
  () => held.value.count,
  () => search(''),
  { flush: 'sync' },
)

export const rows = computed(() => {
  const [closed, { text, hidden }] = [folded.value, searched.value]
  return shownRows(outlineOf(nodes()), {
    // A disabled node counts as closed even if its id is not in `folded`, so `unfold` alone can't
    // show its children.
    isOpen: ({ id, node }) => !node.disabled && !closed.has(id),
    matches: text ? ({ id }) => !hidden.has(id) : undefined,
  })
})

/**
 * Computed once for a state of the nodes and shared by the views, so that `missing` needn't go
 * through the whole document for each node.
 */
const knownHere = computed(() => knownIn(nodes(), known))

export function viewOf(id: string): NodeView | undefined {
  const at = placeOf(id)
  if (!at) return
  const { node, line, parent } = at
  const [kind, values] = [kindOf(node), valuesOf(node)]
  return {
    id,
    kind,
    line,
    title: titleOf(node, wording(), 'document', parent?.node),
    icon: iconOf(kind, values),
    isComplete: !!node.hasDefined && !hasUnsavedText(id),
    isSuppressed: !!node.disabled,
    suppressedComment: node.suppressedComment ?? '',
    isBreakpoint: !!node.isBreakPoint,
    isFolded: childrenOf(node).length > 0 && (!!node.disabled || folded.value.has(id)),
    parentId: parent?.id,
    // A getter, like `missing`, so the work is done only when somebody reads it.
    get childIds() {
      return childrenOf(node).map((child) => child.id)
    },
    values,
    get missing() {
      knownSoFar()
      return missingIn(node, knownHere.value)
    },
    hasField(name) {
      const field = fieldOf(kind, name)
      return !!field && field.only !== 'tree'
    },
  }
}

/**
 * Writes only if an id was really removed. With `a` and `b` folded, opening `c` leaves two of two,
 * and nothing that depends on `folded` is computed again.
 */
function unfold(ids: Iterable<string>) {
  const open = new Set(ids)
  const rest = [...folded.value].filter((id) => !open.has(id))
  if (rest.length < folded.value.size) folded.value = new Set(rest)
}

export function fold(id: string, isFolded: boolean) {
  if (isFolded) folded.value = new Set(folded.value).add(id)
  else unfold([id])
}

/**
 * Only nodes with children enter the set. Unfolding replaces it by an empty one.
 */
export function foldAll(isFolded: boolean) {
  const parents = isFolded
    ? outlineOf(nodes()).places.filter(({ node }) => childrenOf(node).length)
    : []
  folded.value = new Set(parents.map(({ id }) => id))
}

/** Unfolds what is above a node, and with `isWhole` the node and all below it. */
export function reveal(id: string, isWhole = false) {
  // With nothing folded there is nothing to open, and the lookup is spared.
  const at = folded.value.size ? placeOf(id) : undefined
  if (at)
    unfold([...ancestorsOf(at), ...(isWhole ? everyNode([at.node]) : [])].map((one) => one.id))
}

/** `editDocument` for what may select another node. That is shown whole. */
export async function editAndShow(...edit: Parameters<typeof editDocument>) {
  // `selected` is read after the wait, so it is the node that the edit has left selected.
  if (await leadingOn(editDocument(...edit))) reveal(selected.value!)
}

export function search(text: string) {
  // Both sides are compared in lower case: "MOVE" finds a title with "Move". The wording is taken
  // once for the whole search.
  const [words, wanted] = [wording(), text.toLowerCase()]
  const found = searchIn(outlineOf(nodes()), text, (node) =>
    titleOf(node, words, 'document', placeOf(node.id)?.parent?.node).toLowerCase().includes(wanted),
  )
  searched.value = found
  if (text) unfold(found.above)
  else foldAll(false)
}

const BY_THREAD = 24_000 // the first SDK that tells a line for each thread

export const reported = computed(() => {
  const { vuroSDKVersion, runLineNumberListObj, explLineNumberListObj } = state.data
  if (!isProgramRunning.value || state.data.otherProgram) return { running: [], explained: [] }
  const running =
    vuroSDKVersion >= BY_THREAD
      ? Object.values(runLineNumberListObj)
      : [state.data.runLineNumberNow]
  // Zero, negative lines and what is no number drop out, as `NaN > 0` is false: "7", 0 and -1
  // leave only 7.
  const real = (lines: number[]) => lines.map(Number).filter((line) => line > 0)
  return { running: real(running), explained: real(Object.values(explLineNumberListObj)) }
})

/**
 * The marks change only with this call, not whenever `reported` does, so the caller sets the pace.
 */
export function markRun() {
  marks.value = runMarks(outlineOf(nodes()), reported.value.running, reported.value.explained)
  unfold(marks.value.above)
}
