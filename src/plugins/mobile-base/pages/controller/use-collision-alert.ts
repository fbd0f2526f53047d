import { shallowRef, watch } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import { useScope } from '@/kit/scope'
import { singleDialog } from '@/shell/services/single-dialog'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import CollisionAlert from './CollisionAlert.vue'
import type { Jog } from './jog/use-jog'
import type { RealData } from './real-data'
import { isLive } from './use-real-data'

/**
 * Tells of a contact of the touch strip, unless a program runs: that asks by itself. Nobody can close the alert, so it
 * stays only while records come that could. Gives whether it is open.
 */
export function useCollisionAlert(data: RealData, jog: Jog) {
  const alert = singleDialog({ isAlarm: true })
  const isOpen = shallowRef(false)
  const contact = () => (isLive() ? data.safetyEdgeStatus : 0)

  async function look() {
    if (!contact()) return alert.close()
    if (alert.isOpen || isProgramRunning.value) return
    jog.isPadShown = isOpen.value = true
    await alert.show((signal) => openDialog(CollisionAlert, { data, jog }, { signal }))
    isOpen.value = alert.isOpen
  }

  useScope().own(() => {
    const stop = watch([contact, () => state.data.agvWsRealTimeData], look, { immediate: true })
    return () => {
      stop()
      alert.close()
    }
  })
  return isOpen
}
