import { basename } from 'node:path/posix'
import { stepsOf, unfitness } from '@/nodes/sub-program/body'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { join, nameOf, nameTaken } from '../files'
import { refuseReserved } from '../named-things'
import { takeIn } from '../sub-programs'

export const programFile = (path: string, name: string) => join(path, nameOf('PROGRAM', name))

/** The name and the steps that a file gives a sub-program of the tree. `ownName`: the one that it has so far. */
export function loadSteps(box: Box, file: string, ownName?: string) {
  const { openProgram, named, tree } = box
  if (file === openProgram.file)
    throw new Refusal(400, 'A program cannot be its own sub-program', '程序不能作为自身的子程序')
  const content = openProgram.read(file)
  const reason = unfitness(content.VuroProgram.Nodes)
  if (reason) throw new Refusal(400, tree.world.t(reason))
  const name = basename(file, '.pro')
  refuseReserved('subProgram', name)
  if (name !== ownName && named.has('subProgram', name)) throw nameTaken()
  return { name, steps: stepsOf(takeIn(box, content).VuroProgram.Nodes) }
}
