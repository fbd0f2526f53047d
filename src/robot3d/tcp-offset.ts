import { getRobotProxy } from '@/link/sdk/sdk'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import type { Code, Pose } from '@/shared/wire/robot'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'

const ROUNDING = 1e-6 // m and rad

let wanted: Readonly<Pose> | undefined

/**
 * Makes an offset the controller's active one, and gives whether it is that now, or the code of a refusal. A running
 * program keeps its own, also while it is paused.
 */
export async function applyTcpOffset(offset: Readonly<Pose>): Promise<boolean | Code> {
  const config = () => getRobotProxy().getRobotConfig()
  const isLinked = () => state.ipConnect.bothWsRes
  if (offset.length !== 6 || !isLinked()) return false
  wanted = offset
  const active = await config().getTcpOffset()
  if (arraysAlmostEqual(offset, active, ROUNDING)) return true
  if (offset !== wanted || !isLinked() || isProgramRunning.value) return false
  return (await config().setTcpOffset([...offset])) || true
}
