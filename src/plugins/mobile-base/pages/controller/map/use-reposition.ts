import { computed, shallowRef } from 'vue'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { beginAction, endAction } from '@/link/actions'
import { $service } from '@/link/api/service'
import { tellIfLate } from '@/link/sdk/until-heard'
import { agvApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { state } from '@/store'
import { t } from '@/texts'

const PIN_STAYS = 2000 // ms after the base has taken it
const LOOK_EVERY = 20 // ms

/** The next record. One from before tells neither where the base heads now, nor that it is still within reach. */
function nextRecord(signal: AbortSignal) {
  const last = state.data.agvWsRealTimeData
  return poll(
    async () => state.data.agvWsRealTimeData,
    LOOK_EVERY,
    (record) => record !== last,
    signal,
  )
}

/** Telling the base where it stands. It keeps its heading. */
export function useReposition() {
  const scope = useScope()
  /** After a failure it stays at "confirmed". */
  const step = shallowRef<'idle' | 'picking' | 'confirmed' | 'sent'>('idle')

  async function confirm(point: MapPoint) {
    if (step.value === 'picking') step.value = 'confirmed'
    await beginAction(async ({ signal, done }) => {
      const record = await nextRecord(AbortSignal.any([signal, scope.signal]))
      done()
      const answer = $service(agvApi.agvRelocation, 'post', {
        ...point,
        yaw: record?.pose?.yaw ?? 0,
      })
      void tellIfLate(answer)
      await answer
    })
    if (scope.signal.aborted) return
    toast(t('Reposition command sent successfully.'), 'success', 5000)
    if (step.value !== 'confirmed') return
    step.value = 'sent'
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
