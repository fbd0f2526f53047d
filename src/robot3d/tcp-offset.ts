import { getRobotProxy } from '@/link/sdk/sdk'
import { RuntimeSleepState } from '@/shared/robot/constants'
import type { Pose } from '@/shared/wire/robot'
import { state } from '@/store'

let wanted: Readonly<Pose> | undefined

/** Makes an offset the controller's active one. A running program keeps its own. */
export async function applyTcpOffset(offset: Readonly<Pose>) {
  const config = () => getRobotProxy().getRobotConfig()
  const mayChange = () =>
    state.ipConnect.bothWsRes && RuntimeSleepState.includes(state.data.runStatusNow)
  if (offset.length !== 6 || !mayChange()) return
  wanted = offset
  const active = await config().getTcpOffset()
  const isNews = offset.some((value, i) => value !== active[i])
  if (isNews && offset === wanted && mayChange()) await config().setTcpOffset([...offset])
}
