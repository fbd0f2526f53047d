import { onScopeDispose, watch } from 'vue'
import { toast } from '@/kit/toast'
import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { currentArm, inBackground } from '@/link/connection/connection'
import { weldingReferencePointApi as api } from '@/shared/paths/welding'
import { queue } from '@/shared/waiting/queue'
import { NO_PORT, type CellLamp, type WeldingControlConfig } from '@/shared/wire/welding-cell'
import { state } from '@/store'
import { isSafetyNormal } from '@/store/getters'
import { t } from '@/texts'
import { isWelderOn } from '../job/job'
import { cellControl } from './control'

/** An order that overtook a later one would leave its lamp wrong. */
const inTurn = queue()

const setIndicatorLight = (event: CellLamp, status: boolean, options: AskOptions) =>
  inTurn(() => $service(api.setIndicatorLight, 'post', { event, status }, options))

/** Never rejects: a failure is told. */
export async function lightWelderLamp(config: WeldingControlConfig, isOn: boolean) {
  if (config.arc_switch_led_port === NO_PORT) return
  const { signal } = currentArm()
  await setIndicatorLight('ArcSwitch', isOn, { signal }).catch(() => {
    if (!signal.aborted) toast(t('weldingNameSpace.Set IO Failed'), 'error')
  })
}

/** Keeps the lamps true until its scope ends. */
export function followLamps() {
  const { address: ip, signal } = currentArm()
  watch(
    [() => cellControl.value, isWelderOn],
    ([config, isOn]) => config?.control_enable && lightWelderLamp(config, isOn),
    { immediate: true },
  )
  watch(
    () => state.data.globalPopupVisible || !isSafetyNormal.value,
    (isLit) => inBackground(setIndicatorLight('ClearError', isLit, { signal })),
    { immediate: true },
  )
  // The lamp's box may have been left by then, or be out of reach.
  onScopeDispose(() => inBackground(setIndicatorLight('ClearError', false, { ip, silent: true })))
}
