/*
 * Sends the base a position and keeps the progress in `step`, which the caller sets to "picking".
 * `confirm` takes it through "confirmed" to "sent" and back to "idle"; `cancel` ends it at any
 * point.
 */
import { computed, shallowRef } from 'vue'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { beginAction, endAction } from '@/link/actions'
import { $service } from '@/link/api/service'
import { tellIfLate } from '@/link/sdk/until-heard'
import { agvApi } from '@/shared/paths'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { t } from '@/texts'
import { agvSocket } from '../socket'

const PIN_STAYS = 2000 // ms after the base has taken it

/** Telling the base where it stands. It keeps its heading. */
export function useReposition() {
  const scope = useScope()
  /** After a failure it stays at "confirmed". */
  const step = shallowRef<'idle' | 'picking' | 'confirmed' | 'sent'>('idle')

  async function confirm(point: MapPoint) {
    if (step.value === 'picking') step.value = 'confirmed'
    await beginAction(async ({ signal, done }) => {
      // The heading comes from the next live record, 0 if that has no pose. Leaving the scope ends
      // the wait too.
      const { pose } = await agvSocket.nextRecord(AbortSignal.any([signal, scope.signal]))
      done()
      const answer = $service(agvApi.agvRelocation, 'post', { ...point, yaw: pose?.yaw ?? 0 })
      void tellIfLate(answer, Infinity)
      await answer
    })
    if (scope.signal.aborted) return
    toast(t('Reposition command sent successfully.'), 'success', 5000)
    // A cancel during the request has already reset the step, which must not turn to "sent"
    // afterwards.
    if (step.value !== 'confirmed') return
    step.value = 'sent'
    // A new pick within the two seconds keeps its step.
    scope.after(PIN_STAYS, () => step.value === 'sent' && (step.value = 'idle'))
  }

  function cancel() {
    endAction()
    step.value = 'idle'
  }

  return {
    step,
    confirm,
    cancel,
    forbidsMove: computed(() => step.value === 'picking' || step.value === 'confirmed'),
  }
}
