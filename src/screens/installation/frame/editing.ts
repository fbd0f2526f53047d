import { computed } from 'vue'
import { lockableAt } from '@/kit/form'
import { isTap } from '@/kit/press'
import { mayEditWhileRunning } from '@/program/may-edit'
import { RobotBusyModeType } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { programActionDisabled, isProgramRunning } from '@/store/getters'

export const isArmBusy = computed(() => RobotBusyModeType.includes(state.data.robotStatusNow))

const mustStopFirst = () =>
  isProgramRunning.value && ['stop', 'ask'].includes(state.data.runProgramEditType)

/** A tap on a control of the page then reaches only `mayEdit`. */
export const isEditBlocked = computed(() => programActionDisabled.value || mustStopFirst())

/** Before each edit. It waits a moment for a program that it has stopped, so that the next step doesn't ask again. */
export async function mayEdit() {
  if (!(await mayEditWhileRunning('installation'))) return false
  for (let look = 0; look < 20 && mustStopFirst(); look++) await pause(50)
  return true
}

/**
 * For `pointerdown` and `click` on their way down to a page: a tap on what would edit does nothing but ask, also when the
 * program is then stopped. Tabs, scrolling and whatever else only looks stay free.
 */
export async function guardEdits(event: Event) {
  const control = isEditBlocked.value && lockableAt(event.target as Element)
  if (!control) return
  event.stopPropagation()
  event.preventDefault()
  // A control that is off makes no click.
  const isOff = control.matches(':disabled')
  if (event.type === 'click' || (isOff && (await isTap(event as PointerEvent)))) await mayEdit()
}
