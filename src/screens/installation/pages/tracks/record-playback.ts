import { getRobotProxy } from '@/link/sdk/sdk'
import { TRACK_INTERVAL } from '@/shared/program/track'
import { pause, poll } from '@/shared/waiting/pause'
import type { Code, Joints } from '@/shared/wire/robot'
import { state } from '@/store'
import { resultText } from '@/texts/sdk-errors'

const BUFFER_TYPE = 2
const SLICE = 10 // points in one call
const PLANNING_TIME = 2000 // ms

const control = () => getRobotProxy().getMotionControl()

export class OrderRefused extends Error {}

async function obeyed(order: Promise<Code>) {
  const code = await order
  if (code) throw new OrderRefused(resultText(code))
}

/** The controller's path buffer. A refusal rejects with words for the operator; so does a failed call. */
export const RecordPlayback = {
  /** False: the controller has not planned it in time. */
  async loadRecordFile(name: string, points: Joints[], signal: AbortSignal) {
    const { jointMaxAcceleration, jointMaxVelocity } = state.data.robotDefaultOther
    const send = (order: () => Promise<Code>) => (signal.throwIfAborted(), obeyed(order()))

    await control().pathBufferFree(name) // there may be none
    await send(() => control().pathBufferAlloc(name, BUFFER_TYPE, points.length))
    // The last slice is never a full one, so it may be empty.
    for (let sent = 0; sent <= points.length; sent += SLICE)
      await send(() => control().pathBufferAppend(name, points.slice(sent, sent + SLICE)))
    await send(() =>
      control().pathBufferEval(name, jointMaxAcceleration, jointMaxVelocity, TRACK_INTERVAL),
    )

    for (const deadline = performance.now() + PLANNING_TIME; performance.now() < deadline;) {
      await pause(300, signal)
      if (await control().pathBufferValid(name)) return true
    }
    return false
  },

  startMove: (name: string) => obeyed(control().movePathBuffer(name)),

  /** A question that fails is asked again: the arm may still be moving. */
  async untilEnded(signal: AbortSignal) {
    await pause(1000, signal)
    const execId = () => control().getExecId()
    await poll(execId, 500, (id) => id === -1, signal)
  },

  stop: () => obeyed(control().stopJoint(1)),
}
