/*
 * Reads the wiring parameter from the robot's configuration, and offers it as a computed value
 * that is reloaded as `useLoadedFromBox` sees fit.
 */
import { computed } from 'vue'
import { getRobotProxy } from '@/link/sdk/sdk'
import { hasWiringChoice } from '@/shared/robot/control-boxes'
import { WIRING_PARAMETER } from '@/shared/wire/io'
import { state } from '@/store'
import { useLoadedFromBox } from './channels'

/** How the digital I/O is wired. Not set where that isn't known. */
export function useWiring() {
  const mode = useLoadedFromBox(async () => {
    const { uniqueFunction, controlBoxModel } = state.data
    if (uniqueFunction.hasPNPSupport && hasWiringChoice(controlBoxModel)) return undefined
    return getRobotProxy().getRobotConfig().getHardwareCustomParameters(WIRING_PARAMETER)
  })
  // Any other answer, and the time before one has come, give undefined.
  return computed(() => (mode.value === 'NPN' || mode.value === 'PNP' ? mode.value : undefined))
}
