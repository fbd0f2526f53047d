import { watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { getRobotProxy } from '@/link/sdk/sdk'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'

/** Keeps the store informed whether the joints of the connected arm measure their torque. It is asked at each visit. */
export function followTorqueSensors() {
  const canTell = () => state.ipConnect.bothWsRes && has.jointTorqueSensors
  const sensors = useLoaded(
    async () => canTell() && getRobotProxy().getRobotConfig().hasJointTorqueSensor(),
    () => `${canTell()} ${state.data.robotControlName}`,
  )
  watch(
    () => !!sensors.value,
    (hasSensors) => dispatch('data/hasJointTorqueSensor', hasSensors),
    { immediate: true },
  )
}
