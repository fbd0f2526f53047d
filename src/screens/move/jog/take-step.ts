import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { beginAction } from '@/link/actions'
import { mayMove, takeOverFromProgram } from '@/link/motion/may-move'
import { moveNow, teachSpeed, type MoveOrder } from '@/link/motion/move-orders'
import { stopNow } from '@/link/motion/stop-moving'
import { untilHeard } from '@/link/sdk/orders'
import { getRobotProxy } from '@/link/sdk/sdk'
import { stepped, type MoveAxis } from '@/shared/geometry/move-frame'
import { Handled } from '@/shared/waiting/handled'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { resultText } from '@/texts/sdk-errors'
import { frame, isFrameKnown } from '../frames'
import { stepAcceleration, steps } from '../steps'

const EXPECTED_FOR = 1500 // ms: nobody who stands at the arm still expects a step after that

/**
 * One step at a tap, but not while another button moves something. A running program ends first. `orderOf` is asked for
 * the way when the step's turn has come; its `check` throws once the step isn't wanted any more. `textOf` says what a
 * refusal means.
 */
export const takeStep = (
  orderOf: (check: () => void) => MoveOrder | undefined | Promise<MoveOrder | undefined>,
  textOf = resultText,
) =>
  beginAction(async ({ signal, done }) => {
    const check = () => {
      signal.throwIfAborted()
      if (state.data.buttonIsPress) throw new Handled('Another button moves the arm')
    }
    try {
      check()
      if (!mayMove() || !(await takeOverFromProgram('Moved by a step')) || !mayMove()) return
      const order = await orderOf(check)
      if (!order) return
      await untilHeard()
      check()
      done()
      const code = await moveNow(order)
      if (code) await tellFailure(code, textOf)
    } catch (error) {
      writeLog(`No step: ${error}`, { level: 'WARN', module: 'MOVE' })
    }
  }, EXPECTED_FOR)

const OVERTAKEN = [-2, -3, -4] // by a next step, or by STOP
let isTold = false

async function tellFailure(code: Code, textOf: (code: Code) => string) {
  if (code > 0 || OVERTAKEN.includes(code) || isTold) return
  isTold = true
  await tell(textOf(code), { title: t('Error') })
  isTold = false
}

const jointFailure = (code: Code) => t('Joint movement failure, error code %1.', code)

export const stepJoint = (joint: number, direction: -1 | 1) =>
  takeStep(async (check) => {
    const joints = await getRobotProxy().getRobotState().getJointPositions()
    check()
    const target = joints.with(joint, joints[joint] + direction * steps.joint)
    const order: MoveOrder = { command: 'moveJoint', args: [target, 1.5, 0.2, 0, 0] }
    await stopNow(order)
    return order
  }, jointFailure)

/** Along or about an axis of the chosen frame. */
export const stepLine = (axis: MoveAxis, direction: -1 | 1) =>
  takeStep(() => {
    const tool = [...state.data.CURRENT_TCP_POSE]
    if (tool.length !== 6 || !isFrameKnown.value) return undefined
    const size = axis < 3 ? steps.position : steps.attitude
    const target = stepped(frame.value, tool, axis, direction * size)
    const { a_tool_teach: usual = 1.2 } = state.data.robotDefault.Tool
    const args = [target, stepAcceleration(size, usual), teachSpeed.tool, 0, 0]
    return { command: 'moveLine', args }
  })
