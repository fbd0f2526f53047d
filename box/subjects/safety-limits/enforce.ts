import { lengthOf, minus, plus, times } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'
import type { Box } from '../../box'
import type { Guard } from '../../controller/arm-motion'
import type { Hooks } from '../../subject'
import { TOOL_SPEED } from './records'

const NOISE = 1e-9 // what rounding leaves
const SLACK = 1e-6 // rad: a jog ends right at the limit
const AT_LIMIT = 30010 // the code of its message

/** Keeps the arm within the ranges and speeds that are in force for its mode, normal or reduced. */
export function enforceLimits({ arm, installation }: Box): Partial<Hooks> {
  function setRanges() {
    const { normalMin, normalMax, reducedMin, reducedMax } = installation.inForce.jointLimits
    arm.limits = arm.power.isReduced
      ? { min: reducedMin, max: reducedMax }
      : { min: normalMin, max: normalMax }
  }

  /** A way keeps the ranges that held when it was planned. Back into them a joint may always turn. */
  const stopAtRange: Guard = (from, to) => {
    const { min, max } = arm.limits
    const turns = minus(to, from)
    const shares = turns.map((turn, joint) => {
      const limit = (turn > 0 ? max : min)[joint]
      const isBeyond = Math.abs(turn) > NOISE && Math.sign(turn) * (to[joint] - limit) > SLACK
      return isBeyond ? Math.max(0, (limit - from[joint]) / turn) : 1
    })
    const share = Math.min(...shares)
    if (share === 1) return undefined
    arm.protect(AT_LIMIT, shares.indexOf(share) + 1)
    return plus(from, times(turns, share * (1 - NOISE)))
  }

  const toolAt = (joints: Joints) => forwardKinematics(joints, arm.tcpOffset).slice(0, 3)

  arm.power.whenReduced = setRanges
  arm.motion.guards.push(stopAtRange)
  arm.motion.overLimit = (from, to, seconds) => {
    const { jointLimits, robotLimits } = installation.inForce
    const [fastest, robot] = arm.power.isReduced
      ? [jointLimits.speedlimitReduced, robotLimits.reduced]
      : [jointLimits.speedlimitNormal, robotLimits.normal]
    const turns = minus(to, from).map((turn, joint) => Math.abs(turn) / fastest[joint])
    const travel = lengthOf(minus(toolAt(to), toolAt(from))) / robot[TOOL_SPEED]
    return Math.max(travel, ...turns.filter(Number.isFinite)) / seconds
  }

  return { safetyApplied: setRanges }
}
