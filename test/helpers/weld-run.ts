import { lengthOf, minus, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Box } from '../../box/box'
import type { Plan } from '../../box/examples/build'
import { generate } from '../../box/script/generate'
import { openProgram, reaches } from './programs'

export * from '../../box/examples/build-jobs'

/** Starts this job, or the open one. Gives the script's error once it has ended, if there is one. */
export async function runJob(box: Box, job?: Plan) {
  if (job) openProgram(box, job)
  const code = box.program.start(generate(box, box.openProgram.nodes, 'document'))
  if (code) throw new Error(`The job didn't start: ${code}`)
  await reaches(box, 'Stopped')
  return box.reports.unheardError?.data
}

/** Notes each step of the arm while the arc burns, bead by bead: where the tip was, and the current. */
export function watchBeads({ arm, welder }: Box) {
  const beads: { tip: Vector; current: number }[][] = []
  let wasBurning = false
  arm.motion.guards.push((from, to) => {
    const { isBurning, current } = welder.state
    const step = (joints: number[]) => ({ tip: forwardKinematics(joints).slice(0, 3), current })
    if (isBurning && !wasBurning) beads.push([step(from)])
    if (isBurning) beads.at(-1)!.push(step(to))
    wasBurning = isBurning
    return undefined
  })
  return beads
}

/** In mm. */
export const apart = (a: Vector, b: Vector) => 1000 * lengthOf(minus(a.slice(0, 3), b))
