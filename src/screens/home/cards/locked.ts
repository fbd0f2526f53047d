import { computed } from 'vue'
import { RobotBusyModeType, RuntimeSleepState } from '@/shared/robot/constants'
import { state } from '@/store'
import { isAutomatic } from '@/store/getters'

/** No other program may take the place of the open one now. */
export const isProgramLocked = computed(() => {
  const { isLinkMode, robotStatusNow, runProgramEditState, runStatusNow } = state.data
  const isHeldByRun = !RuntimeSleepState.includes(runStatusNow) && !runProgramEditState
  return (
    isLinkMode || isHeldByRun || !state.ipConnect.bothWsRes || robotStatusNow === 'Disconnected'
  )
})

/** No other installation may take the place of the open one now: the arm works with it. */
export const isInstallationLocked = computed(() => {
  const isBusy = RobotBusyModeType.includes(state.data.robotStatusNow)
  return isProgramLocked.value || isAutomatic.value || isBusy
})
