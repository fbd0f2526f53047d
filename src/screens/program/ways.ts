import { computed } from 'vue'
import { editor } from '@/program/editor'
import { RuntimeSleepState } from '@/shared/robot/constants'
import { state } from '@/store'

const WAYS = {
  tree: {
    /** ms within which a second tap on a tile, or on what removes or undoes, is dropped. */
    repeatGuard: 0,
    tapEndsFollowing: true,
    savesInScriptView: false,
    /** New, Open and Save offer to stop a running program. */
    asksBeforeFiles: false,
    tellsUpload: false,
  },
  document: {
    repeatGuard: 500,
    tapEndsFollowing: false,
    savesInScriptView: true,
    asksBeforeFiles: true,
    tellsUpload: true,
  },
}

/** What the screen does differently for a tree and for a document. */
export const ways = () => WAYS[editor().traits.side]

export const isRunning = computed(() => !RuntimeSleepState.includes(state.data.runStatusNow))

/** A program runs, and the operator is asked to stop it before he edits. */
export const isAsking = computed(() => isRunning.value && state.data.runProgramEditType === 'ask')

/** ms: the controller reports lines faster than anybody can read. */
export const RUN_PACE = 220
