import { lengthOf, minus } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'
import type { Box } from '../../box'
import type { Hooks } from '../../subject'
import { TOOL_SPEED } from './records'

const LOOK = 10 // ms
const SLACK = 1e-6 // rad: a jog ends right at the limit
const AT_LIMIT = 30010 // the code of its message

/** Keeps the arm within the ranges and speeds that are in force for its mode, normal or reduced. */
export function enforceLimits(box: Box): Partial<Hooks> {
  const { arm, installation, reports } = box

  function setRanges() {
    const { normalMin, normalMax, reducedMin, reducedMax } = installation.inForce.jointLimits
    arm.limits = arm.power.isReduced
      ? { min: reducedMin, max: reducedMax }
      : { min: normalMin, max: normalMax }
  }

  /** A way keeps the ranges that held when it was planned. Back into them a joint may always turn. */
  function stopBeyondRange() {
    const { min, max } = arm.limits
    const joint = arm.joints.findIndex((angle, at) => {
      const speed = arm.motion.speeds[at]
      return (
        (speed > SLACK && angle > max[at] + SLACK) || (speed < -SLACK && angle < min[at] - SLACK)
      )
    })
    if (joint < 0 || arm.power.refusal) return
    arm.power.protectiveStop()
    reports.send(AT_LIMIT, 'ERROR', 'Safety', joint + 1)
  }

  const toolAt = (joints: Joints) => forwardKinematics(joints, arm.tcpOffset).slice(0, 3)

  arm.power.whenReduced = setRanges
  arm.motion.overLimit = (from, to, seconds) => {
    const { jointLimits, robotLimits } = installation.inForce
    const [fastest, robot] = arm.power.isReduced
      ? [jointLimits.speedlimitReduced, robotLimits.reduced]
      : [jointLimits.speedlimitNormal, robotLimits.normal]
    const turns = minus(to, from).map((turn, joint) => Math.abs(turn) / fastest[joint])
    const travel = lengthOf(minus(toolAt(to), toolAt(from))) / robot[TOOL_SPEED]
    return Math.max(travel, ...turns.filter(Number.isFinite)) / seconds
  }

  return { safetyApplied: setRanges, started: () => void box.timers.every(LOOK, stopBeyondRange) }
}
