import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { beginAction } from '@/link/actions'
import { unlessAborted } from '@/link/connection/connection'
import { mayMove, takeOverFromProgram } from '@/link/motion/may-move'
import { moveNow, teachSpeed, type MoveOrder } from '@/link/motion/move-orders'
import { askPlace } from '@/link/motion/place'
import { stopNow } from '@/link/motion/stop-moving'
import { untilHeard } from '@/link/sdk/until-heard'
import { WAITS } from '@/link/waits'
import { stepped, type MoveAxis } from '@/shared/geometry/move-frame'
import { Handled } from '@/shared/waiting/handled'
import { poll } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { resultText } from '@/texts/sdk-errors'
import { frame, frameName, isFrameKnown } from '../frames'
import { stepAcceleration, steps } from '../steps'

const LOOK_EVERY = 50 // ms

/** The joints, the pose of the tool, or the external axes of a group. */
type Place = number[]
type Step = (from: Place) => Place

/** Where the last step leads, until the controller has answered it, and who was asked for the place before. */
let underWay: { read: unknown; target: Place } | undefined
/** Ends when a button moves the arm elsewhere, or another arm is chosen. */
let stay = new AbortController()
watch(
  () => [state.data.buttonIsPress, state.ipConnect.selectRobotArmIndex],
  () => {
    underWay = undefined
    stay.abort(new Handled('The arm is moved by a button, or it is another one'))
    stay = new AbortController()
  },
  { flush: 'sync' },
)

/**
 * One step at a tap, but not while another button moves something. A running program ends first. `orderOf` is asked for
 * the way when the step's turn has come, and its `check` throws once the step isn't wanted any more. `textOf` says what
 * a refusal means. Nobody who stands at the arm expects a step long after his tap: it leaves soon, or not at all. Gives
 * whether it was taken.
 */
export const takeStep = (
  orderOf: (check: () => void) => MoveOrder | undefined | Promise<MoveOrder | undefined>,
  textOf = resultText,
) =>
  beginAction(async ({ signal, done }) => {
    const ends = AbortSignal.any([signal, stay.signal])
    const check = () => ends.throwIfAborted()
    async function prepare() {
      if (state.data.buttonIsPress) throw new Handled('Another button moves the arm')
      if (!mayMove() || !(await takeOverFromProgram('Moved by a step')) || !mayMove()) return
      await untilHeard()
      check()
      return orderOf(check)
    }
    try {
      const order = await unlessAborted({ signal: ends }, prepare())
      if (!order) return false
      check()
      done()
      const code = await moveNow(order)
      if (code) await tellFailure(code, textOf)
      return !code
    } catch (error) {
      writeLog(`No step: ${error}`, { level: 'WARN', module: 'MOVE' })
    }
    return false
  }, WAITS.answer)

const OVERTAKEN = [-2, -3, -4] // by a next step, or by STOP
let isTold = false

async function tellFailure(code: Code, textOf: (code: Code) => string) {
  if (code > 0 || OVERTAKEN.includes(code) || isTold) return
  isTold = true
  await tell(textOf(code), { title: t('Error') })
  isTold = false
}

/**
 * Takes steps from where `read` finds the arm. Each tap counts, however slow the network is: the steps that are tapped
 * until the answer comes are taken together, and a next one goes on from where the last order leads, until that
 * `isReported`.
 */
export function stepsFrom(
  read: () => Promise<Place>,
  take: typeof takeStep,
  isReported: (target: Place) => boolean = () => true,
) {
  let waiting: Step[] | undefined

  return async (step: Step, orderTo: (target: Place) => MoveOrder | undefined) => {
    if (waiting) return void waiting.push(step)
    const mine = (waiting = [step])
    const end = () => void (waiting === mine && (waiting = undefined))
    let own: typeof underWay
    const isTaken = await take(async (check) => {
      const from = underWay?.read === read ? underWay.target : await read()
      check()
      end()
      underWay = own = { read, target: mine.reduce((place, next) => next(place), from) }
      return orderTo(own.target)
    })
    end()
    const isOver = async () => underWay !== own || isReported(own!.target)
    if (isTaken)
      await poll(isOver, LOOK_EVERY, Boolean, AbortSignal.timeout(WAITS.answer)).catch(() => {})
    if (underWay === own) underWay = undefined
  }
}

const jointFailure = (code: Code) => t('Joint movement failure, error code %1.', code)

const stepJoints = stepsFrom(
  async () => (await askPlace()).joints,
  (orderOf) => takeStep(orderOf, jointFailure),
)

export function stepJoint(joint: number, direction: -1 | 1) {
  const size = direction * steps.joint
  return stepJoints(
    (joints) => joints.with(joint, joints[joint] + size),
    (target) => {
      const order: MoveOrder = { command: 'moveJoint', args: [target, 1.5, 0.2, 0, 0] }
      void stopNow(order) // it leaves first
      return order
    },
  )
}

const stepTool = stepsFrom(async () => (await askPlace()).pose, takeStep)

/** Along or about an axis of the chosen frame. */
export async function stepLine(axis: MoveAxis, direction: -1 | 1) {
  if (!isFrameKnown.value) return
  const size = axis < 3 ? steps.position : steps.attitude
  const { a_tool_teach: usual = 1.2 } = state.data.robotDefault.Tool
  const [isOwn, seen] = [frameName.value === 'Tool', frame.value]
  await stepTool(
    (tool) => stepped(isOwn ? tool : seen, tool, axis, direction * size),
    (target) => {
      const args = [target, stepAcceleration(size, usual), teachSpeed.tool, 0, 0]
      return { command: 'moveLine', args }
    },
  )
}
