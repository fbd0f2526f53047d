import { lengthOf, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { pause } from '@/shared/waiting/pause'
import type { Pose } from '@/shared/wire/robot'
import type { Box } from '../../box'
import type { OffsetStep } from '../../controller/arm-offsets'
import type { Caller } from '../../controller/lua/run'
import { leavePlate, touchPlate } from './plate'

const LOOK = 10 // ms between two looks whether it has ended
/** N within which a force counts as reached. */
export const NEARLY = 0.05

/** A stop condition, in s and N. */
export interface Limit {
  time?: number
  force?: number
}

interface ProcessStep extends OffsetStep {
  /** Of the tool, in the base. */
  place: Vector
  /** With which the plate pushes it. */
  felt: Vector
}

/** A hole search or an insertion: it moves the arm as an offset does. */
export interface Process {
  tool: Pose
  /** The offset after this step, or how the process has ended. */
  next(step: ProcessStep): Vector | 'done' | Error
}

/** Gives the number of the stop condition that has ended it, from 1, or else 0. */
export async function runProcess(box: Box, caller: Caller, limits: Limit[], make: () => Process) {
  const { arm, program } = box
  const { stops } = program.moves
  let outcome: number | Error | undefined
  let time = 0

  function next(process: Process, step: OffsetStep) {
    const place = forwardKinematics(arm.joints, process.tool).slice(0, 3)
    const felt = touchPlate(box, place)
    const isMet = ({ time: longest = Infinity, force = Infinity }: Limit) =>
      time >= longest || lengthOf(felt) >= force - NEARLY
    if (caller.signal.aborted || stops !== program.moves.stops) return 0
    if (limits.some(isMet)) return limits.findIndex(isMet) + 1
    time += step.seconds
    const wanted = process.next({ ...step, place, felt })
    return wanted === 'done' ? 0 : wanted
  }

  await program.offsets.begin(caller, caller, () => {
    const process = make()
    return {
      tool: process.tool,
      next(step) {
        const result = outcome ?? next(process, step)
        if (typeof result !== 'number' && !(result instanceof Error)) return result
        outcome = result
        return step.now
      },
      ended: () => leavePlate(box),
    }
  })
  try {
    while (outcome === undefined) await pause(LOOK, caller.signal)
  } finally {
    await program.offsets.end(caller, caller)
  }
  if (outcome instanceof Error) throw outcome
  return outcome
}
