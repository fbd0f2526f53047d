/*
 * Turns a tap into one small move of a joint or of the tool. Joint and tool steps each have a
 * queue of their own, which reads the start, applies the steps that wait and has the order built.
 * takeStep then sends it and tells of a refusal. Size and direction are fixed at the tap, though
 * the start may be read later.
 */
import { teachSpeed, type MoveOrder } from '@/link/motion/move-orders'
import { askPlace } from '@/link/motion/place'
import { stopNow } from '@/link/motion/stop-moving'
import { stepped, type MoveAxis } from '@/shared/geometry/move-frame'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { frame, frameName, isFrameKnown } from '../frames'
import { stepAcceleration, steps } from '../steps'
import { stepsFrom } from './steps-from'
import { takeStep } from './take-step'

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
  // The first three axes are distances, the others turns.
  const size = axis < 3 ? steps.position : steps.attitude
  const { a_tool_teach: usual = 1.2 } = state.data.robotDefault.Tool
  // Taken before the wait, so a later change of frame doesn't bend this step. In the Tool frame
  // the axes are those of the pose that the step starts from.
  const [isOwn, seen] = [frameName.value === 'Tool', frame.value]
  await stepTool(
    (tool) => stepped(isOwn ? tool : seen, tool, axis, direction * size),
    (target) => {
      const args = [target, stepAcceleration(size, usual), teachSpeed.tool, 0, 0]
      return { command: 'moveLine', args }
    },
  )
}
