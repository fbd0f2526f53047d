import { watch } from 'vue'
import { getRobotProxy } from '@/link/sdk/sdk'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'

/** Keeps the store informed whether the joints of the connected arm measure their torque. */
export const followTorqueSensors = () =>
  watch(
    () => [state.ipConnect.bothWsRes && has.jointTorqueSensors, state.data.robotControlName],
    async ([canTell], _before, onCleanup) => {
      let isLatest = true
      onCleanup(() => (isLatest = false))
      dispatch('data/hasJointTorqueSensor', false)
      if (!canTell) return
      const config = getRobotProxy().getRobotConfig()
      const hasSensors = await config.hasJointTorqueSensor().catch(() => false)
      if (isLatest) dispatch('data/hasJointTorqueSensor', hasSensors)
    },
    { immediate: true },
  )
