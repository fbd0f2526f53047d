/*
 * Turns a program file into the parts of a sub-program node: its name, its steps and the waypoints
 * to teach again. The checks run first, because `takeIn` already changes the box's named things
 * and a refusal after it would leave them behind.
 */
import { basename } from 'node:path/posix'
import { thingsOnlyIn, stepsOf, unfitness } from '@/nodes/sub-program/body'
import { isSame } from '@/program/model/fields'
import { keyOf } from '@/program/model/named'
import { thingsOf } from '@/program/model/references'
import { valuesOf } from '@/program/model/values'
import { untaught } from '@/program/model/waypoints'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { join, nameOf, nameTaken } from '../files'
import { refuseReserved } from '../named-things'
import { takeIn } from '../sub-programs'

export const programFile = (path: string, name: string) => join(path, nameOf('PROGRAM', name))

/** The name and the steps that a file gives a sub-program of the tree, in place of those that it may have. */
export function loadSteps(box: Box, file: string, own?: ProgramNode) {
  const { openProgram, named, tree } = box
  if (file === openProgram.file)
    throw new Refusal(400, 'A program cannot be its own sub-program', '程序不能作为自身的子程序')
  const content = openProgram.read(file)
  const reason = unfitness(content.VuroProgram.Nodes)
  if (reason) throw new Refusal(400, tree.world.t(reason))
  const name = basename(file, '.pro')
  refuseReserved('subProgram', name)
  // Loading a file again under the name that the node already has is fine. Without `own`, a name
  // in use is refused.
  if (name !== (own && valuesOf(own).subProg) && named.has('subProgram', name)) throw nameTaken()

  // Things that only the old steps use may be taken over by the new ones under the same names.
  const freed = new Set((own ? thingsOnlyIn(own, tree.nodes) : []).map(keyOf))
  const steps = stepsOf(takeIn(box, content, freed).VuroProgram.Nodes)
  const taught = thingsOf(steps).flatMap((thing) => {
    // `takeIn` leaves the poses of freed waypoints alone, so this is still the old one. The pair
    // goes back to the caller, and a pose that is the same in both gives none.
    const before = freed.has(keyOf(thing)) && named.waypoint(thing.name)
    if (thing.sort !== 'waypoint' || !before) return []
    // A waypoint that the steps name but the file doesn't hold becomes untaught.
    const after = content.waypoints[thing.name] ?? untaught(thing.name)
    return isSame(before, after) ? [] : [{ before, after }]
  })
  return { name, steps, taught }
}
