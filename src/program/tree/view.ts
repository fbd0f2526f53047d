/*
 * Derives what the tree shows from the outline, the folds, the search and the updates that aren't
 * stored yet. `rows` follows its sources, and `viewOf` reads them at each call. The lines of a run
 * go from `state.data` through `lines` to `reported`, but reach `marks` only by a call of
 * `markRun`. When a program arrives, the search is cleared and the marks are made anew.
 */
import { computed, shallowRef, watch } from 'vue'
import { RuntimeSleepState } from '@/shared/robot/constants'
import { state } from '@/store'
import type { NodeView } from '../editor'
import { kindNamed } from '../model/kinds'
import { iconOf } from '../model/looks'
import { childrenOf } from '../model/outline'
import { valuesIn } from '../model/parameters'
import { runMarks, searchIn, shownRows } from '../model/rows'
import { arrival } from '../open-tree'
import { hasUnsavedText } from '../unsaved-texts'
import { isUnfolded, setFolded } from './folds'
import { outline, placeOf } from './selection'
import { written } from './updates'

// How the tree is shown. Titles and verdicts are the box's.

export const searched = shallowRef({ text: '', hidden: new Set<string>() })

export function search(text: string) {
  const found = searchIn(outline.value, text, ({ title }) => !!title?.includes(text))
  searched.value = found
  setFolded(found.above, false)
}

export const rows = computed(() => {
  const { text, hidden } = searched.value
  return shownRows(outline.value, {
    // A disabled node counts as closed whatever its fold says; `isFolded` in `viewOf` agrees with
    // that.
    isOpen: ({ id, node }) => !node.disabled && isUnfolded(id),
    matches: text ? ({ id }) => !hidden.has(id) : undefined,
  })
})

export function viewOf(id: string): NodeView | undefined {
  const at = placeOf(id)
  if (!at) return
  const { node, line, parent } = at
  const kind = kindNamed(node.nodeId, 'tree')
  const parameters = node.programNode ?? {}
  const values = kind ? valuesIn(kind, parameters) : {}
  // The oldest update comes first, so the latest value of a field wins over earlier ones and over
  // the stored one.
  for (const update of written.value) if (update.id === id) Object.assign(values, update.values)
  return {
    id,
    kind,
    line,
    title: node.title ?? '',
    icon: iconOf(kind, values),
    isComplete: !!node.hasDefined && !hasUnsavedText(id),
    isSuppressed: !!node.disabled,
    suppressedComment: node.suppressedComment ?? '',
    isBreakpoint: !!node.isBreakpoint,
    isFolded: childrenOf(node).length > 0 && (!!node.disabled || !isUnfolded(id)),
    parentId: parent?.id,
    get childIds() {
      return childrenOf(node).map((child) => child.id)
    },
    values,
    // The parameters are scanned only when somebody reads this. One without a `hasDefined` flag
    // isn't missing.
    get missing() {
      return Object.keys(parameters).filter((name) => parameters[name]?.hasDefined === false)
    },
    hasField: (name) => Object.hasOwn(parameters, name),
  }
}

type Lines = Record<string, number>
const NO_LINES: Record<'running' | 'explained', Lines> = { running: {}, explained: {} }

/** By thread. One that tells no line any more keeps its last, until the program has stopped. */
const lines = shallowRef(NO_LINES)
/**
 * Zero or less is no line: { a: 4 } told { a: 0, b: 7 } becomes { a: 4, b: 7 }.
 */
const withReal = (known: Lines, told: Lines) => ({
  ...known,
  ...Object.fromEntries(Object.entries(told).filter(([, line]) => line > 0)),
})

watch(
  () =>
    [
      state.data.runStatusNow,
      state.data.runLineNumberListObj,
      state.data.explLineNumberListObj,
    ] as const,
  ([status, running, explained]) => {
    // Any other status in `RuntimeSleepState` meets neither branch, so the lines stay as they
    // were.
    if (status === 'Stopped' || status === 'Idle') lines.value = NO_LINES
    else if (!RuntimeSleepState.includes(status)) {
      lines.value = {
        running: withReal(lines.value.running, running),
        explained: withReal(lines.value.explained, explained),
      }
    }
  },
  { flush: 'sync', immediate: true },
)

/**
 * Two threads on the same line give it twice.
 */
export const reported = computed(() => ({
  running: Object.values(lines.value.running),
  explained: Object.values(lines.value.explained),
}))

export const marks = shallowRef(runMarks(outline.value, [], []))

export function markRun() {
  marks.value = runMarks(outline.value, reported.value.running, reported.value.explained)
}

watch(
  arrival,
  () => {
    // What was found and marked so far came from an earlier outline.
    search('')
    markRun()
  },
  { flush: 'sync' },
)
