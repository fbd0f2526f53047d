import { computed, shallowRef, watch } from 'vue'
import { state } from '@/store'
import { armIsReady } from '@/store/getters'

const loads = shallowRef({ begun: 0, ended: 0 })

/** Another text for each box, arm and installation, and after each load. Not set while none can be asked. */
export const currentInstallation = computed(() => {
  const { backendWsRes, backendIP, selectRobotArmIndex } = state.ipConnect
  const { begun, ended } = loads.value
  if (!backendWsRes || !armIsReady.value || begun > ended) return undefined
  return [backendIP, selectRobotArmIndex, state.data.cacheinstallationName, ended].join('/')
})

/** Acts when another installation has come, not when a link was lost for a moment. Call it in `setup`. */
export function onOtherInstallation(act: () => void) {
  let last = currentInstallation.value
  watch(currentInstallation, (now = last) => {
    if (now !== last) act()
    last = now
  })
}

/**
 * For a request after which the box may hold another installation, as after loading a program. Nothing of the old one
 * is used from now on, and all is read anew afterwards: also after a failure, since only the reply may have been lost.
 */
export async function mayReplaceInstallation<Result>(request: Promise<Result>) {
  loads.value = { ...loads.value, begun: loads.value.begun + 1 }
  try {
    return await request
  } finally {
    loads.value = { ...loads.value, ended: loads.value.ended + 1 }
  }
}
