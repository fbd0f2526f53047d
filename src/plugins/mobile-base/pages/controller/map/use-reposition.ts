import { computed, shallowRef } from 'vue'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { agvApi } from '@/shared/paths'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { state } from '@/store'
import { t } from '@/texts'

const PIN_STAYS = 2000 // ms after the base has taken it

/** Telling the base where it stands. It keeps its heading. */
export function useReposition() {
  const scope = useScope()
  /** After a failure it stays at "confirmed". */
  const step = shallowRef<'idle' | 'picking' | 'confirmed' | 'sent'>('idle')

  async function confirm(point: MapPoint) {
    if (step.value === 'picking') step.value = 'confirmed'
    const yaw = state.data.agvWsRealTimeData?.pose?.yaw ?? 0
    await $service(agvApi.agvRelocation, 'post', { ...point, yaw })
    if (scope.signal.aborted) return
    toast(t('Reposition command sent successfully.'), 'success', 5000)
    if (step.value !== 'confirmed') return
    step.value = 'sent'
    scope.after(PIN_STAYS, () => step.value === 'sent' && (step.value = 'idle'))
  }

  return {
    step,
    confirm,
    forbidsMove: computed(() => step.value === 'picking' || step.value === 'confirmed'),
  }
}
