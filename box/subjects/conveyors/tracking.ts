import { clamp } from '@/shared/formats/numbers'
import { dot, times } from '@/shared/geometry/frame'
import { isUsable } from '@/shared/robot/conveyors'
import { pause } from '@/shared/waiting/pause'
import { wordingOf } from '../../backend/wording'
import type { Box } from '../../box'
import type { Offset } from '../../controller/arm-offsets'
import { failure } from '../../controller/failure'
import type { Caller } from '../../controller/lua/run'
import type { ScriptFunctions } from '../../subject'
import { directionOf } from './calibration'
import { conveyorOf } from './records'

const LOOK = 5 // ms
const CATCHING_UP = 0.4 // m/s faster than the belt

/** What becomes of the workpieces from before the run. Not set: the operator is asked. */
export interface AtStart {
  keepsQueue?: boolean
  resumes?: boolean
}

/** What the script of a conveyor node calls. Each takes the conveyor's id. */
export function trackingFunctions(box: Box): ScriptFunctions {
  const { arm, belt, program, workpieceQueues: queues } = box
  /** The conveyors whose workpiece the tool has caught up with. */
  const inStep = new Set<number>()

  /** As it is now, and with the belt where it is now. */
  function usable(id: number) {
    const conveyor = conveyorOf(box, id)
    if (!isUsable(conveyor) || !(conveyor.tickPerMeter > 0))
      throw failure('Conveyor {} is disabled or not calibrated', id + 1)
    belt.catchUp()
    return conveyor
  }

  function isInWorkspace(id: number) {
    const [conveyor, { taken }] = [usable(id), queues.of(id)]
    const progress = taken ? queues.progressOf(taken, conveyor) : -1
    return progress >= 0 && progress < conveyor.workingLength
  }

  async function ask(
    caller: Caller,
    id: number,
    what: 'Retain Workpiece Queue' | 'Resume Unfinished Tracking Action',
  ) {
    const { t } = wordingOf(box.settings.now)
    const question = `${t('Conveyor %1', id + 1)}: ${t(what)}?`
    return !!(await program.functions.askBoolean.call(caller, question as never))
  }

  /** Moves are taught on a workpiece at the start of the workspace, and go with it from there. */
  function travelOffset(id: number): Offset {
    const workpiece = queues.of(id).taken!
    const { startupStartPose, workingEndPose } = usable(id)
    const direction = directionOf(startupStartPose, workingEndPose)
    return {
      tool: arm.tcpOffset,
      next({ now, seconds }) {
        const conveyor = usable(id)
        const wanted = Math.max(
          0,
          Math.min(queues.progressOf(workpiece, conveyor), conveyor.workingLength),
        )
        const gone = dot(now.slice(0, 3), direction)
        const most = (Math.abs(belt.speed) + CATCHING_UP * arm.motion.fraction) * seconds
        if (Math.abs(wanted - gone) <= most) inStep.add(id)
        const step = clamp(wanted - gone, -most, most)
        return [...times(direction, gone + step), 0, 0, 0]
      },
    }
  }

  return {
    /** Only the first node of a run does anything. True: an unfinished tracking goes on. */
    async openQueue(id: number, { keepsQueue, resumes }: AtStart) {
      usable(id)
      const queue = queues.of(id)
      if (queue.run === queues.run) return false
      queue.run = queues.run
      if (!(keepsQueue ?? (await ask(this, id, 'Retain Workpiece Queue')))) {
        queue.waiting = queue.waiting.filter(({ run }) => run === queues.run)
        queue.taken = undefined
      }
      queue.isUnfinished &&=
        isInWorkspace(id) && (resumes ?? (await ask(this, id, 'Resume Unfinished Tracking Action')))
      return !!queue.isUnfinished
    },
    isWorkpieceWaiting: (id: number) => !!queues.next(usable(id)),
    /** False: none is in the start window yet. */
    takeWorkpiece(id: number) {
      const [next, queue] = [queues.next(usable(id)), queues.of(id)]
      if (!next) return false
      queue.waiting = queue.waiting.filter((one) => one !== next)
      queue.taken = next
      return true
    },
    isInWorkspace,
    startTracking(offsetId: number, id: number) {
      const queue = queues.of(id)
      if (!queue.taken) throw failure('Conveyor {} has no previous workpiece', id + 1)
      queue.isUnfinished = true
      inStep.delete(id)
      if (isInWorkspace(id)) return program.offsets.begin(this, offsetId, () => travelOffset(id))
    },
    async reachWorkpiece(id: number) {
      while (!inStep.has(id) && isInWorkspace(id)) await pause(LOOK, this.signal)
    },
    finishTracking(id: number) {
      queues.of(id).isUnfinished = false
    },
  }
}
