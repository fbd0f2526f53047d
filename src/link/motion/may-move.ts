import { tell } from '@/kit/ask'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { armIsReady, isProgramMoving } from '@/store/getters'
import { t } from '@/texts'
import { stopProgram } from './stop-program'

/** What must hold for as long as the arm is moved, be it with a finger on a button or without one. */
export const canArmMove = () =>
  state.data.robotStatusNow === 'Running' && armIsReady.value && !state.data.isStopPressed

/** Whether the arm can be moved by hand. The operator is told of a wrong mode; the rest he sees without asking. */
export function mayMove() {
  const { robotStatusNow: mode } = state.data
  if (mode === 'Running') return canArmMove()
  void tell(t('Wrong robot mode: %1', t(mode)), { title: t('Tips'), type: 'error' })
  return false
}

/** Who moves the arm by hand ends a track and a running program; a paused one stays paused. False: it still runs. */
export async function takeOverFromProgram(reason: string) {
  emit('InsRecordRunstop')
  return !isProgramMoving.value || stopProgram(reason)
}
