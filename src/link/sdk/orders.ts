import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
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
import { WAITS } from '../waits'
import { isJustHeard, whileHeard, willBeHeard } from './heard'
import { getRobotProxy } from './sdk'

// An order means now: what can move a machine, open a brake or let a program run leaves the page only while the
// controller is heard. Carried out later, it would meet people who stand at the arm.

interface Order {
  /** Leads back to what was before, and no further. Not set: it is done at once, or not at all. */
  callOff?: () => Promise<Code>
  /** What the controller reports shows it. Then its answer may take its time. */
  hasBegun?: () => boolean
  /** ms for the answer while the controller is heard, if it takes longer than others. */
  patience?: number
}

const manage = () => getRobotProxy().getRobotManage()
const machine = () => getRobotProxy().getRuntimeMachine()

const power = (...modes: RobotModeType[]): Order => ({
  callOff: () => manage().poweroff(),
  hasBegun: () => modes.includes(state.data.robotStatusNow),
})
const hasBegun = () => isProgramMoving.value
/** A long script takes a while to send and to read. */
const script: Order = { callOff: () => machine().abort(), hasBegun, patience: WAITS.start }
/** The program keeps its place. */
const goOn: Order = { callOff: () => machine().pause(), hasBegun }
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
const freedrive: Order = { callOff: () => manage().freedrive(false) }

/** Calls that end something. An order that still waits when one of them leaves is out of date. */
const STOPS = ['abort', 'pause', 'poweroff', 'stopJoint', 'stopLine', 'resumeStopJoint', 'resumeStopLine', 'exitHandguideMode'] // prettier-ignore
let stops = 0

function orderOf({ name, args }: SdkCall) {
  if (name === 'freedrive') return args[0] ? freedrive : undefined
  return Object.hasOwn(ORDERS, name) ? ORDERS[name] : undefined
}

const LOOK_EVERY = 20 // ms

/** Rejects, and the operator was told, unless the controller is heard and no stop is on its way to it. */
export async function untilHeard() {
  const stopsBefore = stops
  const deadline = performance.now() + WAITS.answer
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

/** Sends a chain that ends with this call. Its answer may take as long as `send` hears. */
export function giveOrder(call: SdkCall, send: (ms: number) => Promise<SdkAnswer>) {
  const order = orderOf(call)
  if (!order) {
    if (STOPS.includes(call.name) || call.name === 'freedrive') stops++
    return send(WAITS.call)
  }
  // What was called off is still heard when it begins after all.
  const sendOrder = () => send(order.patience ? WAITS.forgotten : WAITS.call)
  // Nothing that was written later may overtake it.
  if (isJustHeard() && !isStopping()) return insistOnAnswer(call, order, sendOrder())
  return untilHeard().then(() => insistOnAnswer(call, order, sendOrder()))
}

/** The last one of each kind. */
const latest = new Map<Order, Promise<SdkAnswer>>()

async function insistOnAnswer({ name }: SdkCall, order: Order, answer: Promise<SdkAnswer>) {
  const { callOff, hasBegun, patience } = order
  if (!callOff) return answer
  latest.set(order, answer)
  const connection = currentConnection()
  // Of an order whose link has ended before the answer nobody knows whether it has arrived.
  const outcome = answer.then(
    () => true,
    () => connection.signal.aborted,
  )
  if ((await whileHeard(outcome, patience)) || hasBegun?.()) return answer

  writeLog(`${name} is called off: no answer`, { level: 'ERROR', module: 'SDK' })
  const isOver = async () => !(await callOff()) || !hasBegun?.()
  function end() {
    const over = new AbortController()
    untilConfirmed(isOver, connection)
      .catch(() => {}) // another control box was chosen
      .finally(() => over.abort())
    void warnOfLateStop(over.signal)
  }
  end()
  // It may be carried out all the same, and only then.
  answer.then(
    (reply) => reply.success && !reply.params && latest.get(order) === answer && end(),
    () => {},
  )
  toast(t('The controller has not answered. Your order is being called off.'), 'error', 5000)
  throw new Handled(`No answer to ${name}`)
}
