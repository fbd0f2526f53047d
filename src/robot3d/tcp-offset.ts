import { getRobotProxy } from '@/link/sdk/sdk'
import { RuntimeSleepState } from '@/shared/robot/constants'
import type { Code, Pose } from '@/shared/wire/robot'
import { state } from '@/store'

let wanted: Readonly<Pose> | undefined

/**
 * Makes an offset the controller's active one, and gives whether it is that now, or the code of a refusal. A running
 * program keeps its own.
 */
export async function applyTcpOffset(offset: Readonly<Pose>): Promise<boolean | Code> {
  const config = () => getRobotProxy().getRobotConfig()
  const mayChange = () =>
    state.ipConnect.bothWsRes && RuntimeSleepState.includes(state.data.runStatusNow)
  if (offset.length !== 6 || !mayChange()) return false
  wanted = offset
  const active = await config().getTcpOffset()
  if (offset.every((value, i) => value === active[i])) return true
  if (offset !== wanted || !mayChange()) return false
  return (await config().setTcpOffset([...offset])) || true
}
