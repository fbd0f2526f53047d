import { computed } from 'vue'
import { RobotBusyModeType, RuntimeSleepState } from '../../../shared/constants'
import { state } from '../../../store'

/** No other program may take the place of the open one now. */
export const isProgramLocked = computed(() => {
  const { isLinkMode, robotStatusNow, runProgramEditState, runStatusNow } = state.data
  const isHeldByRun = !RuntimeSleepState.includes(runStatusNow) && !runProgramEditState
  return (
    isLinkMode || isHeldByRun || !state.ipConnect.bothWsRes || robotStatusNow === 'Disconnected'
  )
})

/** The same for the installation, which the arm works with. */
export const isInstallationLocked = computed(() => {
  const { isAuto, isLocalMode, robotStatusNow } = state.data
  const isAutomatic = isAuto && !isLocalMode
  return isProgramLocked.value || isAutomatic || RobotBusyModeType.includes(robotStatusNow)
})
