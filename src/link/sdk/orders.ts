import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { Handled } from '@/shared/waiting/handled'
import type { Code, RobotProxy } from '@/shared/wire/robot'
import type { SdkAnswer, SdkCall } from '@/shared/wire/sdk'
import { MoveTypeEnum, type MoveHeart } from '@/shared/wire/socket'
import { state } from '@/store'
import { isProgramMoving } from '@/store/getters'
import { t } from '@/texts'
import { sdkCarrier } from '../carriers'
import { currentArm } from '../connection/connection'
import { stopBothWays } from '../motion/stop-by-kind'
import { untilConfirmed, type KnownStop } from '../motion/until-confirmed'
import { WAITS } from '../waits'
import { robotBy } from './chains'
import { whileHeard } from './heard'
import { ifRefused } from './refused'
import { mayOrder, noteStop, tellIfLate, untilHeard } from './until-heard'

// An order means now: what can move a machine, open a brake or let a program run leaves the page only while the
// controller is heard. Carried out later, it would meet people who stand at the arm.

interface Order {
  /** Only with this first argument it begins something. With any other it ends that. */
  only?: unknown
  /** With this one it ends nothing either. */
  endsNothing?: unknown
  /** Leads back to what was before, and no further. Not set: the operator reads when it may still come. */
  callOff?: (robot: RobotProxy) => Promise<Code>
  /** The stop that does the same. */
  stop?: KnownStop
  /** What the controller reports shows it. Then its answer may take its time. */
  hasBegun?: () => boolean
  /** ms for the answer while the controller is heard, if it takes longer than others. */
  patience?: number
}

const power = (...modes: RobotModeType[]): Order => ({
  callOff: (robot) => robot.getRobotManage().poweroff(),
  stop: { name: 'power' },
  hasBegun: () => modes.includes(state.data.robotStatusNow),
})
const hasBegun = () => isProgramMoving.value
/** A long script takes a while to send and to read. */
const script: Order = {
  callOff: (robot) => robot.getRuntimeMachine().abort(),
  stop: { name: 'program' },
  hasBegun,
  patience: WAITS.start,
}
/** The program keeps its place. */
const goOn: Order = {
  callOff: (robot) => robot.getRuntimeMachine().pause(),
  stop: { name: 'pause' },
  hasBegun,
}
const moving = (kind: MoveHeart['moveType']): Order => ({
  callOff: (robot) => stopBothWays(robot, kind),
  stop: { name: 'move', move: kind },
})
const joints = moving(MoveTypeEnum.MOVE_JOINT)
const line = moving(MoveTypeEnum.MOVE_LINE)
const axis = moving(MoveTypeEnum.AXIS)
const axisGroup = moving(MoveTypeEnum.SYNC_MOVE)
const atOnce: Order = {}

/** By the name of the call. */
const ORDERS: Record<string, Order> = {
  poweron: power('Booting', 'PowerOn', 'Idle'),
  startup: power('BrakeReleasing', 'Running'),
  setPayload: atOnce,
  setUnlockProtectiveStop: atOnce,
  setSpeedFraction: atOnce,
  handguideMode: {
    callOff: (robot) => robot.getRobotManage().exitHandguideMode(),
    stop: { name: 'guiding' },
  },
  freedrive: {
    only: true,
    callOff: (robot) => robot.getRobotManage().freedrive(false),
    stop: { name: 'guiding' },
  },
  // From then on another machine may start programs.
  setLinkModeEnable: {
    only: true,
    callOff: (robot) => robot.getRobotManage().setLinkModeEnable(false),
  },
  setOperationalMode: {
    only: 'Automatic',
    endsNothing: 'Disabled', // each new link is told so when no password guards the modes
    callOff: (robot) => robot.getRobotManage().setOperationalMode('Manual'),
  },
  // From then on the real arm moves.
  setSim: { only: false, callOff: (robot) => robot.getRobotManage().setSim(true) },

  sendScriptStrByWs: script,
  resume: goOn,
  step: goOn,

  moveJoint: joints,
  resumeMoveJoint: joints,
  moveJointWithAxisGroup: joints,
  speedJoint: joints,
  resumeSpeedJoint: joints,
  movePathBuffer: joints,
  moveExtJoint: axis,
  speedExtJoint: axis,
  axisGroupMoveJoint: axisGroup,
  axisGroupSpeedJoint: axisGroup,
  moveLine: line,
  resumeMoveLine: line,
  moveLineWithAxisGroup: line,
  speedLine: line,
  resumeSpeedLine: line,

  gripperMove: atOnce,
  setDigitalOutput: atOnce,
  setStandardDigitalOutput: atOnce,
  setConfigurableDigitalOutput: atOnce,
  setStandardAnalogOutput: atOnce,
  setToolDigitalOutput: atOnce,
  setBoolOutput: atOnce,
  setInt16Register: atOnce,
  setInt16RegisterBit: atOnce,
  modbusSetOutputSignal: atOnce,
}

/** Calls that end something, beside those of the table. */
const STOPS = ['abort', 'pause', 'poweroff', 'stopJoint', 'stopLine', 'resumeStopJoint', 'resumeStopLine', 'exitHandguideMode'] // prettier-ignore

const entryOf = ({ name }: SdkCall) => (Object.hasOwn(ORDERS, name) ? ORDERS[name] : undefined)

/** Sends a chain of calls. The last one tells whether it is an order. */
export function giveOrder(calls: SdkCall[]): Promise<SdkAnswer> {
  const call = calls.at(-1)!
  const send = (ms: number) => sdkCarrier().call(calls, ms)
  const order = entryOf(call)
  if (!order || (order.only !== undefined && order.only !== call.args[0])) {
    if (order ? call.args[0] !== order.endsNothing : STOPS.includes(call.name)) noteStop()
    return send(WAITS.call)
  }
  // What was called off is still heard when it begins after all.
  const sendOrder = () =>
    insistOnAnswer(call, order, send(order.patience ? WAITS.forgotten : WAITS.call))
  // Nothing that was written later may overtake it.
  return mayOrder() ? sendOrder() : untilHeard().then(sendOrder)
}

/** The last one of each kind. */
const latest = new Map<Order, Promise<SdkAnswer>>()

async function insistOnAnswer({ name }: SdkCall, order: Order, answer: Promise<SdkAnswer>) {
  const { callOff, stop, hasBegun, patience } = order
  if (!callOff) {
    void tellIfLate(answer)
    return answer
  }
  latest.set(order, answer)
  const connection = currentArm()
  // Of an order whose link has ended before the answer nobody knows whether it has arrived.
  const outcome = answer.then(
    () => true,
    () => connection.signal.aborted,
  )
  if ((await whileHeard(outcome, patience)) || hasBegun?.()) return answer

  writeLog(`${name} is called off: no answer`, { level: 'ERROR', module: 'SDK' })
  const isOver = async () =>
    (await callOff(robotBy(giveOrder)).catch(ifRefused)) === 0 || !hasBegun?.()
  const end = () => void untilConfirmed(isOver, connection, stop).catch(() => {}) // another box was chosen
  end()
  // It may be carried out all the same, and only then.
  answer.then(
    (reply) => reply.success && !reply.params && latest.get(order) === answer && end(),
    () => {},
  )
  toast(t('The controller has not answered. Your order is being called off.'), 'error', 5000)
  throw new Handled(`No answer to ${name}`)
}
