import { dispatch, state } from '@/store'

/** A force sensor answers, or no longer: the one that is built in, or else the one on the tool's port. */
export function noteSensor(isConnected: boolean) {
  const { sensorInnerOnoff, sensor485Onoff } = state.data
  const isRs485 = !sensorInnerOnoff && sensor485Onoff
  dispatch('data/sensorInnerConnection', isConnected && sensorInnerOnoff ? 1 : 0)
  dispatch('data/sensorRs485Connection', isConnected && isRs485 ? 1 : 0)
}
