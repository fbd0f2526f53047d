import { writeLog } from '@/host/log'
import { Handled } from '@/shared/waiting/handled'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { number, text } from '@/shared/wire/shape'
import { AlertCodeEnum, MoveStatusEnum, MoveTypeEnum } from '@/shared/wire/socket'
import { state } from '@/store'
import { on } from '@/store/bus'
import { has } from '@/store/has'
import { tellRefusal } from '../socket/backend-messages'
import { backendWs } from '../socket/backend-socket'
import { getRobotProxy } from '../sdk/sdk'
import { isPaused } from './stop-by-kind'

const { MOVE_LINE, MOVE_JOINT, AXIS, SYNC_MOVE } = MoveTypeEnum

export const KEEP_ALIVE = 300 // ms: half a second without a word, and the arm brakes by itself

/** How fast the arm is moved by hand: in rad/s and m/s. */
export const teachSpeed = {
  get joint() {
    return state.data.robotDefault.Joint.v_joint_teach || 0.2
  },
  get tool() {
    return state.data.robotDefault.Tool.v_tool_teach ?? 0.05
  },
}

const isTurn = (speeds: number[]) => speeds.slice(0, 3).every((speed) => !speed)

/**
 * What moves the arm and its external axes, by the names of the SDK, which every backend knows. A paused program has
 * commands of its own. `args` come in the SDK's order: m and rad, and their rates.
 */
const commands = {
  speedJoint: {
    kind: MOVE_JOINT,
    whilePaused: 'resumeSpeedJoint',
    args: (speeds: number[]) => [speeds, 1.5, 100],
  },
  /** Along or about an axis of the base. */
  speedLine: {
    kind: MOVE_LINE,
    whilePaused: 'resumeSpeedLine',
    args: (speeds: number[]) => [speeds, isTurn(speeds) ? 0.2 : 1.2, 100],
  },
  moveJoint: {
    kind: MOVE_JOINT,
    whilePaused: 'resumeMoveJoint',
    args: (target: Joints) => [target, 1.5, teachSpeed.joint, 0, 0],
  },
  moveLine: {
    kind: MOVE_LINE,
    whilePaused: 'resumeMoveLine',
    args: (target: Pose) => [target, 1.2, teachSpeed.tool, 0, 0],
  },
  moveJointWithAxisGroup: {
    kind: MOVE_JOINT,
    args: (target: Joints, group: string, axes: number[]) => [
      target,
      1.5,
      teachSpeed.joint,
      0,
      0,
      group,
      axes,
    ],
  },
  moveLineWithAxisGroup: {
    kind: MOVE_LINE,
    args: (target: Pose, group: string, axes: number[]) => [
      target,
      1.2,
      teachSpeed.tool,
      0,
      0,
      group,
      axes,
    ],
  },

  speedExtJoint: { kind: AXIS, args: (speed: number) => [speed, 1.5, 100] },
  moveExtJoint: { kind: AXIS, args: (target: number) => [target, 0.2, 1.5, 0] },
  axisGroupSpeedJoint: {
    kind: SYNC_MOVE,
    args: (group: string, speeds: number[]) => [group, speeds, 1.5, 10000],
  },
  axisGroupMoveJoint: {
    kind: SYNC_MOVE,
    args: (group: string, positions: number[]) => [group, positions, 1.5, 0.2],
  },
} as const

type Commands = typeof commands
type MoveCommand = keyof Commands

export interface MoveOrder {
  command: MoveCommand
  args: unknown[]
  /** The external axis that moves alone. */
  axis?: string
}

/** `moveOrder('moveJoint', home)` */
export function moveOrder<Name extends MoveCommand>(
  command: Name,
  ...target: Parameters<Commands[Name]['args']>
): MoveOrder {
  const args = commands[command].args as (...target: unknown[]) => unknown[]
  return { command, args: args(...target) }
}

export const kindOf = ({ command }: MoveOrder) => commands[command].kind

/** The command and its arguments as they are right now. */
function wording({ command, args }: MoveOrder) {
  const entry = commands[command]
  return 'whilePaused' in entry && isPaused()
    ? { moveType: entry.whilePaused, args: args.toSpliced(3, 1) } // these don't blend into a next move
    : { moveType: command, args }
}

const INVALID = -5 // as the controller would refuse it

/** A place that the control box has told in part would be another place. */
const isWhole = (part: unknown): boolean =>
  Array.isArray(part) ? part.length > 0 && part.every(isWhole) : text(part) || number(part)

/** Moves at once, and not for as long as a button is held. Gives the code of the controller. */
export async function moveNow(order: MoveOrder): Promise<Code> {
  const { moveType, args } = wording(order)
  if (!isWhole(args)) return INVALID
  const kind = kindOf(order)
  const robot = getRobotProxy()
  const control =
    kind === AXIS
      ? robot.getAxisInterface(order.axis!)
      : kind === SYNC_MOVE
        ? robot.getSyncMove()
        : robot.getMotionControl()
  return (control as unknown as Record<string, (...args: unknown[]) => Promise<Code>>)[moveType](
    ...args,
  )
}

/** Begins a move that lasts only while `keepMoving` is called, and until `stopMoving`. */
export function startMoving(order: MoveOrder) {
  const { moveType, args } = wording(order)
  if (!isWhole(args)) {
    tellRefusal(moveType, INVALID)
    throw new Handled(`The target of ${moveType} is not whole`)
  }
  const kind = kindOf(order)
  writeLog(`Send move order, Type:${moveType} ${JSON.stringify(args)}`, { module: 'MOVE' })
  if (kind === AXIS || kind === SYNC_MOVE) {
    const start = { axisName: order.axis, moveType, needStopProgram: true, args }
    backendWs.sendExternalAxisStartMove(start, kind === SYNC_MOVE)
  } else if (has.moveOrders) backendWs.sendStartMove(moveType, true, args)
  else void startByController(order, moveType)
}

/** Acts when a start has reached the box too late, so that nothing moves. The operator is told. */
export const onLateStart = (act: () => void) =>
  on('backendAlert', ({ code }) => void (code === AlertCodeEnum.StartMoveMsgOverdue && act()))

/** An older backend can't start it, so nobody else tells that it was refused. */
async function startByController(order: MoveOrder, moveType: string) {
  try {
    const code = await moveNow(order)
    if (code && state.data.buttonIsPress) tellRefusal(moveType, code) // else it was stopped
  } catch (error) {
    writeLog(`The controller has not begun ${moveType}: ${error}`, {
      level: 'WARN',
      module: 'MOVE',
    })
  }
}

export const keepMoving = (order: MoveOrder) =>
  backendWs.sendMoveMonitor(MoveStatusEnum.MOVE, kindOf(order))
