import { state } from '@/store'
import type { Speed } from './model/world'

/** The most that the arm and its safety settings allow, in SI units. Nothing while that isn't known. */
export function speedLimitOf(speed: Speed) {
  const { robotDefaultUpdate: limits, robotDefault } = state.data
  return {
    jointSpeed: limits.jointMaxSpeed,
    jointAcceleration: limits.jointMaxAcc,
    toolSpeed: limits.tcpMaxSpeed,
    toolAcceleration: robotDefault.Tool.a_tool_limit,
  }[speed]
}
