import { computed } from 'vue'
import { editor } from '@/program/editor'
import { mayEditWhileRunning } from '@/program/may-edit'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'

const WAYS = {
  tree: {
    /** Each of two quick taps on Undo or Redo counts. */
    undoesQuickly: true,
    savesInScriptView: false,
    /** New, Open and Save offer to stop a running program. */
    asksBeforeFiles: false,
    /** A running program ends before New asks about unsaved changes, and after Save As. */
    stopsForFiles: false,
    tellsUpload: false,
  },
  document: {
    undoesQuickly: false,
    savesInScriptView: true,
    asksBeforeFiles: true,
    stopsForFiles: true,
    tellsUpload: true,
  },
}

/** What the screen does differently for a tree and for a document. */
export const ways = () => WAYS[editor().traits.side]

/** A program runs, and the operator is asked to stop it before he edits. */
export const isAsking = computed(
  () => isProgramRunning.value && state.data.runProgramEditType === 'ask',
)

/** While it is so, a tap only offers to stop the program. What it means then is for the operator to see, and to tap again. */
export const unlessAsking = (act: () => unknown) =>
  void (isAsking.value ? mayEditWhileRunning() : act())

/** ms: the controller reports lines faster than anybody can read. */
export const RUN_PACE = 220
