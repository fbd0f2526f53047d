import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { Handled } from '@/shared/waiting/handled'
import { inTime, pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import type { SdkAnswer, SdkCall } from '@/shared/wire/sdk'
import { state } from '@/store'
import { isProgramMoving } from '@/store/getters'
import { t } from '@/texts'
import { currentConnection } from '../connection/connection'
import { warnOfLateStop } from '../motion/late-stop'
import type { MoveOrder } from '../motion/move-orders'
import { stopBothWays } from '../motion/stop-moving'
import { isStopping, untilConfirmed } from '../motion/until-confirmed'
import { isJustHeard, willBeHeard } from './heard'
import { getRobotProxy } from './sdk'

// An order means now: what can move a machine, open a brake or let a program run leaves the page only while the
// controller is heard. Carried out later, it would meet people who stand at the arm.

interface Order {
  /** Not set: it is done at once, or not at all. */
  callOff?: () => Promise<Code>
  /** What the controller reports shows it. Then its answer may take its time. */
  hasBegun?: () => boolean
  /** A long script takes a while to send and to read. Who starts it says how long that may be. */
  mayTakeTime?: boolean
}

const manage = () => getRobotProxy().getRobotManage()
const machine = () => getRobotProxy().getRuntimeMachine()

const power = (...modes: RobotModeType[]): Order => ({
  callOff: () => manage().poweroff(),
  hasBegun: () => modes.includes(state.data.robotStatusNow),
})
const run: Order = {
  callOff: () => machine().abort(),
  hasBegun: () => isProgramMoving.value,
}
const script: Order = { ...run, mayTakeTime: true }
const moving = (command: MoveOrder['command']): Order => ({
  callOff: () => stopBothWays({ command, args: [] }),
})
const joints = moving('moveJoint')
const line = moving('moveLine')
const axis = moving('moveExtJoint')
const axisGroup = moving('axisGroupMoveJoint')
const atOnce: Order = {}

/** By the name of the call. */
const ORDERS: Record<string, Order> = {
  poweron: power('Booting', 'PowerOn', 'Idle'),
  startup: power('BrakeReleasing', 'Running'),
  setPayload: atOnce,
  setUnlockProtectiveStop: atOnce,
  setSpeedFraction: atOnce,
  handguideMode: { callOff: () => manage().exitHandguideMode() },

  sendScriptStrByWs: script,
  resume: run,
  step: run,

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
const freedrive: Order = { callOff: () => manage().freedrive(false) }

/** Calls that end something. An order that still waits when one of them leaves is out of date. */
const STOPS = ['abort', 'pause', 'poweroff', 'stopJoint', 'stopLine', 'resumeStopJoint', 'resumeStopLine', 'exitHandguideMode'] // prettier-ignore
let stops = 0

function orderOf({ name, args }: SdkCall) {
  if (name === 'freedrive') return args[0] ? freedrive : undefined
  return Object.hasOwn(ORDERS, name) ? ORDERS[name] : undefined
}

const LOOK_EVERY = 20 // ms
const PATIENCE = 1000 // ms

/** Rejects, and the operator was told, unless the controller is heard and no stop is on its way to it. */
export async function untilHeard() {
  const stopsBefore = stops
  const deadline = performance.now() + PATIENCE
  const isHeard = isJustHeard() || (await willBeHeard())
  while (isHeard && isStopping() && performance.now() < deadline) await pause(LOOK_EVERY)
  if (stops !== stopsBefore) throw new Handled('A stop has overtaken the order')
  if (isHeard && !isStopping()) return
  const reason = isHeard
    ? t('The controller has not answered the stop yet. Your order was not carried out.')
    : t('There is no connection to the controller. Your order was not carried out.')
  toast(reason, 'error', 5000)
  throw new Handled(isHeard ? 'A stop is under way' : 'The controller is silent')
}

/** Sends a chain that ends with this call. */
export function giveOrder(call: SdkCall, send: () => Promise<SdkAnswer>) {
  const order = orderOf(call)
  if (!order) {
    if (STOPS.includes(call.name) || call.name === 'freedrive') stops++
    return send()
  }
  // Nothing that was written later may overtake it.
  if (isJustHeard() && !isStopping()) return insistOnAnswer(call, order, send())
  return untilHeard().then(() => insistOnAnswer(call, order, send()))
}

async function insistOnAnswer({ name }: SdkCall, order: Order, answer: Promise<SdkAnswer>) {
  const { callOff, hasBegun, mayTakeTime } = order
  if (!callOff) return answer
  const { signal } = currentConnection()
  // Of an order whose link has ended before the answer nobody knows whether it has arrived.
  const outcome = answer.then(
    () => true,
    () => signal.aborted,
  )
  let isAnswered = await inTime(PATIENCE, outcome)
  while (isAnswered === undefined && mayTakeTime && isJustHeard(PATIENCE))
    isAnswered = await inTime(LOOK_EVERY, outcome)
  if (isAnswered || hasBegun?.()) return answer

  answer.catch(() => {}) // nobody waits for it any longer
  writeLog(`${name} is called off: no answer`, { level: 'ERROR', module: 'SDK' })
  const isOver = async () => !(await callOff()) || !hasBegun?.()
  const calledOff = new AbortController()
  untilConfirmed(isOver, { signal }).then(
    () => calledOff.abort(),
    () => {},
  )
  void warnOfLateStop(AbortSignal.any([signal, calledOff.signal]))
  toast(t('The controller has not answered. Your order is being called off.'), 'error', 5000)
  throw new Handled(`No answer to ${name}`)
}
