import { watch } from 'vue'
import { loadable } from '@/kit/loaded'
import { getRobotProxy } from '@/link/sdk/sdk'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'

const hasSensors = loadable(() => getRobotProxy().getRobotConfig().hasJointTorqueSensor())

/** Keeps the store informed whether the joints of the connected arm measure their torque. */
export const followTorqueSensors = () =>
  watch(
    () => [state.ipConnect.bothWsRes && has.jointTorqueSensors, state.data.robotControlName],
    async ([canTell]) => {
      hasSensors.drop()
      dispatch('data/hasJointTorqueSensor', false)
      if (canTell && (await hasSensors.reload())) dispatch('data/hasJointTorqueSensor', true)
    },
    { immediate: true },
  )
