import { computed, shallowRef } from 'vue'
import { openRequest } from '@/shell/navigation/move'
import { dispatch, state } from '@/store'
import { isArmKnown, isAutomatic, isProgramRunning } from '@/store/getters'

const pages = { basic: 'Basic Mode', step: 'Step Mode', guide: 'freeDrive Mode' } as const
export type MoveMode = keyof typeof pages

const chosen = shallowRef<MoveMode>('basic')
/** Held buttons move the arm, taps move it by a step, or a hand guides it. */
export const mode = computed(() => chosen.value)

export function chooseMoveMode(wanted: MoveMode) {
  const canBeEnded = wanted === 'guide' && state.data.freeDriveMode
  if (isAutomatic.value && wanted !== 'basic' && !canBeEnded) return
  chosen.value = wanted
  dispatch('data/pageShows', pages[wanted])
}

const isResuming = () => openRequest.value?.purpose === 'resumeProgram'

/** Nothing on this screen moves the arm now. */
export const isLocked = computed(() => {
  const { robotStatusNow, runProgramEditState } = state.data
  const isBusy = (isProgramRunning.value && !runProgramEditState) || robotStatusNow !== 'Running'
  return (isBusy && !isResuming()) || !isArmKnown.value
})

/** The arm can be moved freely: by joints, along axes, by steps. */
export const mayJog = computed(() => !isLocked.value && !isAutomatic.value)

/** A tap first asks the operator whether the running program may end. */
export const asksToEndProgram = computed(() => {
  const { runProgramEditState, runProgramEditType } = state.data
  return (
    isProgramRunning.value && runProgramEditState && runProgramEditType === 'ask' && !isResuming()
  )
})
