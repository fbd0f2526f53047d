import { computed } from 'vue'
import { mayEditWhileRunning } from '@/program/may-edit'
import { RobotBusyModeType } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { programActionDisabled, isProgramRunning } from '@/store/getters'

export const isArmBusy = computed(() => RobotBusyModeType.includes(state.data.robotStatusNow))

const mustStopFirst = () =>
  isProgramRunning.value && ['stop', 'ask'].includes(state.data.runProgramEditType)

/** A tap on the page then reaches only `mayEdit`. */
export const isEditBlocked = computed(() => programActionDisabled.value || mustStopFirst())

/** Before each edit. It waits a moment for a program that it has stopped, so that the next step doesn't ask again. */
export async function mayEdit() {
  if (!(await mayEditWhileRunning('installation'))) return false
  for (let look = 0; look < 20 && mustStopFirst(); look++) await pause(50)
  return true
}
