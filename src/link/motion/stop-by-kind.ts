import type { Code, RobotProxy } from '@/shared/wire/robot'
import { MoveStatusEnum, MoveTypeEnum, type MoveHeart } from '@/shared/wire/socket'
import { state } from '@/store'
import { backendWs } from '../socket/backend-socket'

type Kind = MoveHeart['moveType']

/** A paused program has commands of its own for what moves the arm. */
export const isPaused = () => ['Paused', 'Pausing'].includes(state.data.runStatusNow)

/** Ends a move of this kind. Gives the code of the controller. */
export function stopKind(robot: RobotProxy, kind: Kind): Promise<Code> {
  const control = robot.getMotionControl()
  const { jointMaxAcc = 20 } = state.data.robotDefaultUpdate
  const tool = state.data.robotDefault.Tool.a_tool_limit || 2
  if (kind === MoveTypeEnum.MOVE_LINE)
    return isPaused() ? control.resumeStopLine(tool, tool) : control.stopLine(tool, tool)
  return isPaused() ? control.resumeStopJoint(jointMaxAcc) : control.stopJoint(jointMaxAcc)
}

/** The controller's answer tells what came of it. */
export function stopBothWays(robot: RobotProxy, kind: Kind) {
  stopByBackend(kind)
  return stopKind(robot, kind)
}

/** A second way: the backend has a link of its own to the controller, but doesn't tell what came of the order. */
export function stopByBackend(kind: Kind) {
  try {
    backendWs.sendMoveMonitor(MoveStatusEnum.STOP, kind)
  } catch {
    // this link is cut as well
  }
}
